namespace Eightfold;

/// <summary>Requirements that unlock features.</summary>
public sealed class FeatureRequirements : SheetAsset<FeatureRequirements>
{
    public List<FeatureRequirement> Requirements { get; } = [];

    public FeatureRequirement? GetRequirement(FeatureType feature) => Requirements.Find(row => row.Feature == feature);

    /// <summary>Whether an account meets the requirements of a feature. The server enforces them.</summary>
    public bool IsUnlocked(FeatureType feature, IAccount account) => GetRequirement(feature) is not { } requirement
        || account.Info.Level >= requirement.RequiredLevel
            && (requirement.RequiredStageId < 1 || account.Get<PlayerCampaign>().HasClearedStage(requirement.RequiredStageId));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            Requirements.Add(new FeatureRequirement(row.Enum<FeatureType>("feature"), row.Int("level"), row.Int("stage_id", -1)));
    }
}

/// <param name="RequiredLevel">Minimum account level; −1 for none.</param>
/// <param name="RequiredStageId">Full id of the stage that has to be cleared; below 1 for none.</param>
public sealed record FeatureRequirement(FeatureType Feature, int RequiredLevel, int RequiredStageId);
