namespace Eightfold.Engine;

/// <summary>Does an action while it is pressed. Without it on screen, the action's keys do nothing either.</summary>
public sealed class OnScreenButton : SceneComponent, IPressTarget
{
    private ControlFeed _feed = null!;

    /// <summary>The name of the action.</summary>
    public string Action { get; set; } = "";

    public void OnPress(Pointer pointer) => _feed.Value = 1;

    public void OnRelease(Pointer pointer, bool inside) => _feed.Value = 0;

    protected internal override void OnCreated() => Lifetime.Add(_feed = World.Input[Action].AddControl());

    protected internal override void OnActivated() => _feed.IsOn = true;

    protected internal override void OnDeactivated() => _feed.IsOn = false;
}
