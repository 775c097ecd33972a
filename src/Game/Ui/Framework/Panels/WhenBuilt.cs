namespace Eightfold;

/// <summary>Hides a button whose panel has no template yet.</summary>
public sealed class WhenBuilt : SceneComponent
{
    public MainMenuPanelType Panel { get; set; }

    protected override void OnCreated() => Object.ActiveSelf = PanelUGUIControl.IsBuilt(Panel);
}
