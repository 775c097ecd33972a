namespace Eightfold;

/// <summary>Another way to fight: what it gives, or what opens it, and how long it still runs.</summary>
public sealed class ChallengeElement : SceneComponent
{
    private static readonly Color Open = Color.Hex("#C9CFDF"), Closed = Color.Hex("#FFB98A");

    public FeatureType FeatureType { get; set; } = FeatureType.CAMPAIGN;

    /// <summary>It is there for a while, or runs in seasons.</summary>
    public GameEventType? Season { get; set; }

    [TextKey] public string Gives { get; set; } = "";

    [FromTemplate] private Text ConditionTxt { get; set; } = null!;

    [FromTemplate] private UIModuleTimeDisplay TimeRemain { get; set; } = null!;

    public void Show()
    {
        var rules = Loaders.FeatureRequiredConfigAsset.Get()!;
        var canPlay = rules.CanPlay(FeatureType);
        ConditionTxt.Content = canPlay ? Gives.Localize() : rules.GetNoticeCantPlay(FeatureType);
        ConditionTxt.Color = canPlay ? Open : Closed;
        var run = Season is { } season ? DataAccountPlayer.PlayerEventTimes.GetEventTime(season) : null;
        TimeRemain.Object.ActiveSelf = canPlay && run?.IsInTime() == true;
        if (TimeRemain.Object.ActiveSelf) TimeRemain.Init((int)(run!.EndTime - GameManager.GetCurrentTime()));
    }
}
