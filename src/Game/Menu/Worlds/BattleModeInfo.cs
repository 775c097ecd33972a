namespace Eightfold;

/// <summary>Battle mode on the world map: its rewards or how to unlock it, and the time left.</summary>
public sealed class BattleModeInfo : SceneComponent
{
    private static readonly Color UnlockedColor = Color.Hex("#C9CFDF"), LockedColor = Color.Hex("#FFB98A");

    public FeatureType FeatureType { get; set; } = FeatureType.CAMPAIGN;

    /// <summary>Event or season in which the mode is available; null if it always is.</summary>
    public GameEventType? Season { get; set; }

    [TextKey] public string RewardsKey { get; set; } = "";

    [FromTemplate] private Text DescriptionText { get; set; } = null!;

    [FromTemplate] private CountdownText TimeLeft { get; set; } = null!;

    public void Show()
    {
        var rules = Loaders.FeatureRequirements.Get()!;
        var canPlay = rules.CanPlay(FeatureType);
        DescriptionText.Content = canPlay ? RewardsKey.Localize() : rules.GetLockedMessage(FeatureType);
        DescriptionText.Color = canPlay ? UnlockedColor : LockedColor;
        var eventTime = Season is { } season ? DataAccountPlayer.PlayerEventTimes.GetRun(season) : null;
        TimeLeft.Object.ActiveSelf = canPlay && eventTime?.IsRunning() == true;
        if (TimeLeft.Object.ActiveSelf) TimeLeft.Init((int)(eventTime!.EndTime - GameManager.GetCurrentTime()));
    }
}
