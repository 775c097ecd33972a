namespace Eightfold;

/// <summary>Secret box beside the hero on the home screen, visible while its event runs.</summary>
public sealed class SecretBox : SceneComponent
{
    [FromTemplate] private Button BoxButton { get; set; } = null!;

    /// <summary>Shown while today's box can still be opened.</summary>
    [FromTemplate] private SceneObject ClosedBox { get; set; } = null!;

    [FromTemplate] private SceneObject OpenedBox { get; set; } = null!;

    private static bool IsEventRunning => DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_SECRET_BOX);

    protected override void OnCreated()
    {
        BoxButton.Clicked.Add(_ => MainMenuCanvas.Open(PanelType.EventSecretBoxScreen));
        LiveEventSignals.SecretBoxOpened.Listen(this, ShowStatus);
        // The player's progress in the event may arrive after the home screen was opened.
        LiveEventSignals.ProgressReceived.Listen(this, ShowStatus);
    }

    protected override void OnActivated()
    {
        ShowStatus();
        // The event may end while the home screen is open.
        Every(1, ShowStatus);
    }

    private void ShowStatus()
    {
        OpenedBox.ActiveSelf = LiveEvents.SecretBox.TypedProgress is { IsClaimed: true };
        ClosedBox.ActiveSelf = !OpenedBox.ActiveSelf;
        BoxButton.Object.ActiveSelf = IsEventRunning;
    }
}
