namespace Eightfold;

/// <summary>Battle mode on the world map: its rewards or how to unlock it, and the time left.</summary>
public sealed class ChallengeElement : SceneComponent
{
    private static readonly Color UnlockedColor = Color.Hex("#C9CFDF"), LockedColor = Color.Hex("#FFB98A");

    public FeatureType FeatureType { get; set; } = FeatureType.CAMPAIGN;

    /// <summary>Event or season in which the mode is available; null if it always is.</summary>
    public GameEventType? Season { get; set; }

    [TextKey] public string RewardsKey { get; set; } = "";

    [FromTemplate] private Text ConditionTxt { get; set; } = null!;

    [FromTemplate] private UIModuleTimeDisplay TimeRemain { get; set; } = null!;

    public void Show()
    {
        var rules = Loaders.FeatureRequiredConfigAsset.Get()!;
        var canPlay = rules.CanPlay(FeatureType);
        ConditionTxt.Content = canPlay ? RewardsKey.Localize() : rules.GetNoticeCantPlay(FeatureType);
        ConditionTxt.Color = canPlay ? UnlockedColor : LockedColor;
        var eventTime = Season is { } season ? DataAccountPlayer.PlayerEventTimes.GetEventTime(season) : null;
        TimeRemain.Object.ActiveSelf = canPlay && eventTime?.IsInTime() == true;
        if (TimeRemain.Object.ActiveSelf) TimeRemain.Init((int)(eventTime!.EndTime - GameManager.GetCurrentTime()));
    }
}
