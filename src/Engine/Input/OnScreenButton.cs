namespace Eightfold.Engine;

/// <summary>On-screen button that triggers an action while it's pressed. While the button is hidden, the action's keys don't work either.</summary>
public sealed class OnScreenButton : SceneComponent, IPressTarget
{
    private OnScreenInput _input = null!;

    /// <summary>Name of the action.</summary>
    public string Action { get; set; } = "";

    public void OnPress(Pointer pointer) => _input.Value = 1;

    public void OnRelease(Pointer pointer, bool inside) => _input.Value = 0;

    protected internal override void OnCreated() => Lifetime.Add(_input = World.Input[Action].AddControl());

    protected internal override void OnActivated() => _input.IsAvailable = true;

    protected internal override void OnDeactivated() => _input.IsAvailable = false;
}
