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
        var requirements = AssetPaths.FeatureRequirements.Get()!;
        var canPlay = requirements.IsActivated(FeatureType);
        DescriptionText.Content = canPlay ? RewardsKey.Localize() : requirements.GetLockedMessage(FeatureType);
        DescriptionText.Color = canPlay ? UnlockedColor : LockedColor;
        var eventRun = Season is { } season ? DataAccountPlayer.PlayerEventTimes.GetRun(season) : null;
        TimeLeft.Object.ActiveSelf = canPlay && eventRun?.IsRunning() == true;
        if (TimeLeft.Object.ActiveSelf) TimeLeft.Init((int)(eventRun!.EndTime - GameManager.GetCurrentTime()));
    }
}
