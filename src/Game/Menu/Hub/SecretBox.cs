namespace Eightfold;

/// <summary>Secret box beside the hero on the home screen, visible while its event runs.</summary>
public sealed class SecretBox : SceneComponent
{
    [FromTemplate] private Button ButtonSecretBox { get; set; } = null!;

    /// <summary>Shown while today's box can still be opened.</summary>
    [FromTemplate] private SceneObject Waiting { get; set; } = null!;

    [FromTemplate] private SceneObject Claimed { get; set; } = null!;

    private static bool IsInTime => DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_SECRET_BOX);

    protected override void OnCreated()
    {
        ButtonSecretBox.Clicked.Add(_ => MainMenuCanvas.Open(MainMenuPanelType.EventSecretBoxScreen));
        LiveEventSignals.EventSecretBoxOpen.Listen(this, ShowStatus);
        // The player's progress in the event may arrive after the home screen was opened.
        LiveEventSignals.GetDataEvent.Listen(this, ShowStatus);
    }

    protected override void OnActivated() => ShowStatus();

    private void ShowStatus()
    {
        Claimed.ActiveSelf = LiveEvents.SecretBox.Player is { IsClaimed: true };
        Waiting.ActiveSelf = !Claimed.ActiveSelf;
        ButtonSecretBox.Object.ActiveSelf = IsInTime;
    }
}
