namespace Eightfold;

/// <summary>Hides a button whose panel has no template yet.</summary>
public sealed class ActiveIfPanelExists : SceneComponent
{
    public PanelType Panel { get; set; }

    protected override void OnCreated() => Object.ActiveSelf = PanelManager.HasTemplate(Panel);
}
