namespace Eightfold;

/// <summary>Passive skills of pets: stat bonuses for the hero that the pet accompanies.</summary>
public sealed class PetPassiveSkillDataAsset : SheetAsset<PetPassiveSkillDataAsset>
{
    private readonly Dictionary<int, PetPassiveSkillData> _skills = [];

    public PetPassiveSkillData? GetPassiveSkillData(int id) => _skills.GetValueOrDefault(id);

    /// <summary>Returns the stat bonuses of a skill; empty for an unknown skill.</summary>
    public IReadOnlyList<ModifierStat> GetModifierStats(int id) => GetPassiveSkillData(id)?.ModifierStats ?? [];

    /// <summary>Returns the id of a random skill. All skills have the same probability.</summary>
    public int Draw(Random random) => _skills.Keys.ElementAt(random.Next(_skills.Count));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id"))
            _skills[group[0].Int("id")] = new PetPassiveSkillData(group[0].String("title"), group.ConvertAll(Read));
    }

    private static ModifierStat Read(SheetRow row)
    {
        var stat = row.Enum<StatType>("stat_id");
        return new ModifierStat(stat, OptHelper.IsPercent(stat) ? CalculationType.Raw : row.Enum<CalculationType>("calculation"), row.Float("value"));
    }
}

/// <param name="TitleKey">A text key.</param>
public sealed record PetPassiveSkillData(string TitleKey, IReadOnlyList<ModifierStat> ModifierStats);
