namespace Eightfold;

/// <summary>Talent tree: prerequisites, mutually exclusive talents, and maximum levels.</summary>
public sealed class SurvivalTalentTree : SheetAsset<SurvivalTalentTree>
{
    /// <summary>Talents in the order of their ids, which start at 1.</summary>
    public List<SurvivalTalent> Talents { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var talent in Sheet.Group(rows, "id"))
            Talents.Add(new SurvivalTalent(talent[0].Int("required_1"), talent[0].Int("required_2"),
                talent[0].Int("ignore"), talent[0].Int("level_max")));
    }
}

/// <param name="RequiredTalentId">Required talent; 0 for none. Either of the two required talents is enough.</param>
/// <param name="AlternativeRequiredTalentId">Alternative to the first required talent; 0 for none.</param>
/// <param name="ExcludingTalentId">Talent that excludes this one; 0 for none.</param>
public sealed record SurvivalTalent(int RequiredTalentId, int AlternativeRequiredTalentId, int ExcludingTalentId, int MaxLevel);
