namespace Eightfold;

/// <summary>The tree of talents: which of them open others, which shut others out, and how far each goes.</summary>
public sealed class TalentConfigDataAsset : SheetAsset<TalentConfigDataAsset>
{
    /// <summary>The first one is always open.</summary>
    private const int First = 1;

    /// <summary>In the order of their ids, from 1 on.</summary>
    public List<TalentConfigData> TalentConfig { get; } = [];

    /// <param name="levels">Of the player's talents, by their ids.</param>
    public bool CanRaise(int id, IReadOnlyDictionary<int, int> levels)
    {
        var talent = TalentConfig[id - 1];
        return levels.GetValueOrDefault(id) < talent.LevelMax && levels.GetValueOrDefault(talent.SkillIgnore) == 0
            && (id == First || levels.GetValueOrDefault(talent.SkillRequire1) > 0 || levels.GetValueOrDefault(talent.SkillRequire2) > 0);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var talent in Sheet.Group(rows, "id"))
            TalentConfig.Add(new TalentConfigData(talent[0].Int("required_1"), talent[0].Int("required_2"), talent[0].Int("ignore"), talent[0].Int("level_max")));
    }
}

/// <param name="SkillRequire1">Either of these two opens it; 0 for none.</param>
/// <param name="SkillRequire2"><inheritdoc cref="SkillRequire1"/></param>
/// <param name="SkillIgnore">Who has this one can't have it; 0 for none.</param>
public sealed record TalentConfigData(int SkillRequire1, int SkillRequire2, int SkillIgnore, int LevelMax);
