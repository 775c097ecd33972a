namespace Eightfold;

/// <summary>What the player has to reach before a feature opens.</summary>
public sealed class FeatureRequiredConfigAsset : SheetAsset<FeatureRequiredConfigAsset>
{
    public List<FeatureRequiredConfig> FeatureRequireds { get; } = [];

    public FeatureRequiredConfig? GetFeatureConfig(FeatureType feature) => FeatureRequireds.Find(row => row.Feature == feature);

    /// <summary>The server's own word: whether somebody has come so far.</summary>
    public bool IsReached(FeatureType feature, IAccount account) => GetFeatureConfig(feature) is not { } asked
        || account.Info.Level >= asked.LevelRequired && (asked.StageRequired < 1 || account.Get<PlayerCampaign>().IsPassStage(asked.StageRequired));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            FeatureRequireds.Add(new FeatureRequiredConfig(row.Enum<FeatureType>("feature"), row.Int("level"), row.Int("stage_id", -1)));
    }
}

/// <param name="LevelRequired">Of the account; -1 when no level opens it.</param>
/// <param name="StageRequired">A full stage id; below 1 when no stage opens it.</param>
public sealed record FeatureRequiredConfig(FeatureType Feature, int LevelRequired, int StageRequired);
