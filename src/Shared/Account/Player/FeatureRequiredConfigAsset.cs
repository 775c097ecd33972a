namespace Eightfold;

/// <summary>Requirements that unlock features.</summary>
public sealed class FeatureRequiredConfigAsset : SheetAsset<FeatureRequiredConfigAsset>
{
    public List<FeatureRequiredConfig> Requirements { get; } = [];

    public FeatureRequiredConfig? GetFeatureConfig(FeatureType feature) => Requirements.Find(row => row.Feature == feature);

    /// <summary>Whether an account meets the requirements of a feature. The server enforces them.</summary>
    public bool IsUnlocked(FeatureType feature, IAccount account) => GetFeatureConfig(feature) is not { } rule
        || account.Info.Level >= rule.LevelRequired && (rule.StageRequired < 1 || account.Get<PlayerCampaign>().IsPassStage(rule.StageRequired));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            Requirements.Add(new FeatureRequiredConfig(row.Enum<FeatureType>("feature"), row.Int("level"), row.Int("stage_id", -1)));
    }
}

/// <param name="LevelRequired">Minimum account level; −1 for none.</param>
/// <param name="StageRequired">Full id of the stage that has to be cleared; below 1 for none.</param>
public sealed record FeatureRequiredConfig(FeatureType Feature, int LevelRequired, int StageRequired);
