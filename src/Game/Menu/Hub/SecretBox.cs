namespace Eightfold;

/// <summary>The box that stands beside the hero while its event runs, on the home screen and on the map of the world.</summary>
public sealed class SecretBox : SceneComponent
{
    [FromTemplate] private Button ButtonSecretBox { get; set; } = null!;

    /// <summary>Seen until today's box was opened.</summary>
    [FromTemplate] private SceneObject Closed { get; set; } = null!;

    protected override void OnCreated()
    {
        ButtonSecretBox.Clicked.Add(_ => MainMenuCanvas.Instance?.ControllerPanel.OpenPopupAndKeepParent(MainMenuPanelType.EventSecretBoxScreen));
        this.RegisterListener(EventID.EventSecretBoxOpen, (_, _) => Closed.ActiveSelf = false);
    }

    protected override void OnActivated()
    {
        ButtonSecretBox.Object.ActiveSelf = false;
        // The panel that shows the hero is about to become the current one.
        After(Wait.NextFrame, () => ButtonSecretBox.Object.ActiveSelf =
            DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_SECRET_BOX)
            && MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow is MainMenuPanelType.MainScreen or MainMenuPanelType.WorldMapScreen);
    }
}
