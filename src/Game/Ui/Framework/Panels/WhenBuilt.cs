namespace Eightfold;

/// <summary>A way to a panel that isn't there until the panel is built.</summary>
public sealed class WhenBuilt : SceneComponent
{
    public MainMenuPanelType Panel { get; set; }

    protected override void OnCreated() => Object.ActiveSelf = PanelUGUIControl.IsBuilt(Panel);
}
