namespace Eightfold;

/// <summary>What the player has to reach before a feature opens.</summary>
public sealed class FeatureRequiredConfigAsset : SheetAsset<FeatureRequiredConfigAsset>
{
    public List<FeatureRequiredConfig> FeatureRequireds { get; } = [];

    public FeatureRequiredConfig? GetFeatureConfig(FeatureType feature) => FeatureRequireds.Find(row => row.Feature == feature);

    /// <summary>Whether the server has the feature open; one that it doesn't know is closed.</summary>
    public bool CanPlay(FeatureType feature) =>
        DataAccountPlayer.ServerFeatureManager.GetStateFeature(feature)?.IsOpen() ?? false;

    /// <summary>The server's own word: whether somebody has come so far.</summary>
    public bool IsReached(FeatureType feature, IAccount account) => GetFeatureConfig(feature) is not { } asked
        || account.Info.Level >= asked.LevelRequired && (asked.StageRequired < 1 || account.Get<PlayerCampaign>().IsPassStage(asked.StageRequired));

    /// <summary>The text that says what is missing.</summary>
    public string GetNoticeCantPlay(FeatureType feature) =>
        GetFeatureConfig(feature)?.GetNoticeCantPlay(DataAccountPlayer.ServerFeatureManager.GetStateFeature(feature)?.StageCampaignRequired ?? 0)
        ?? Keys.FEATURE_OPEN.Localize();

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            FeatureRequireds.Add(new FeatureRequiredConfig(row.Enum<FeatureType>("feature"), row.Int("level"), row.Int("stage_id", -1)));
    }
}

/// <param name="LevelRequired">Of the account; -1 when no level opens it.</param>
/// <param name="StageRequired">A full stage id; below 1 when no stage opens it.</param>
public sealed record FeatureRequiredConfig(FeatureType Feature, int LevelRequired, int StageRequired)
{
    public bool CanPlay() => HasLevel && IsPassed(StageRequired);

    private bool HasLevel => DataAccountPlayer.PlayerBasicInfo?.Level >= LevelRequired;

    /// <param name="stageRequired">The stage that the server asks for.</param>
    public string GetNoticeCantPlay(int stageRequired)
    {
        if (!HasLevel) return UtilityGame.Format(Keys.UNLOCKED_AT_LV.Localize(), LevelRequired);
        if (IsPassed(stageRequired)) return Keys.FEATURE_OPEN.Localize();
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(stageRequired);
        return UtilityGame.Format(Keys.PASS_STAGE_UNLOCK_FEATURE.Localize(), map, stage, UtilityGame.GetLocalizeTypeLevelMap(difficulty));
    }

    private static bool IsPassed(int stage) => stage < 1 || DataAccountPlayer.PlayerCampaign?.IsPassStage(stage) == true;
}
