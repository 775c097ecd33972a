namespace Eightfold;

/// <summary>The box that stands beside the hero while its event runs, on the home screen and on the map of the world.</summary>
public sealed class SecretBox : SceneComponent
{
    [FromTemplate] private Button ButtonSecretBox { get; set; } = null!;

    /// <summary>Today's box can still be opened.</summary>
    [FromTemplate] private SceneObject Waiting { get; set; } = null!;

    [FromTemplate] private SceneObject Claimed { get; set; } = null!;

    private static bool IsInTime => DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_SECRET_BOX);

    protected override void OnCreated()
    {
        ButtonSecretBox.Clicked.Add(_ => MainMenuCanvas.Open(MainMenuPanelType.EventSecretBoxScreen));
        LiveEventSignals.EventSecretBoxOpen.Listen(this, ShowStatus);
        // How the player stands in an event may be told only after he came.
        LiveEventSignals.GetDataEvent.Listen(this, ShowStatus);
    }

    protected override void OnActivated()
    {
        ShowStatus();
        ButtonSecretBox.Object.ActiveSelf = false;
        // The panel that shows the hero is about to become the current one.
        After(Wait.NextFrame, () => ButtonSecretBox.Object.ActiveSelf =
            IsInTime && MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow is MainMenuPanelType.MainScreen or MainMenuPanelType.WorldMapScreen);
    }

    private void ShowStatus()
    {
        Claimed.ActiveSelf = LiveEvents.SecretBox.Player is { IsClaimed: true };
        Waiting.ActiveSelf = !Claimed.ActiveSelf;
        if (!IsInTime) ButtonSecretBox.Object.ActiveSelf = false;
    }
}
