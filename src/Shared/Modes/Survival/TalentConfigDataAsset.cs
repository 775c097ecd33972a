namespace Eightfold;

/// <summary>The tree of talents: which of them open others, which shut others out, and how far each goes.</summary>
public sealed class TalentConfigDataAsset : SheetAsset<TalentConfigDataAsset>
{
    /// <summary>In the order of their ids, from 1 on.</summary>
    public List<TalentConfigData> TalentConfig { get; } = [];

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var talent in Sheet.Group(rows, "id"))
            TalentConfig.Add(new TalentConfigData(talent[0].Int("required_1"), talent[0].Int("required_2"),
                talent[0].Int("ignore"), talent[0].Int("level_max")));
    }
}

/// <param name="SkillRequire1">Either of these two opens it; 0 for none, as for the first, which is always open.</param>
/// <param name="SkillRequire2"><inheritdoc cref="SkillRequire1"/></param>
/// <param name="SkillIgnore">Who has this one can't have it; 0 for none.</param>
public sealed record TalentConfigData(int SkillRequire1, int SkillRequire2, int SkillIgnore, int LevelMax);
