namespace Eightfold;

/// <summary>Passive skills of pets: stat bonuses for the hero that the pet accompanies.</summary>
public sealed class PetPassiveSkills : SheetAsset<PetPassiveSkills>
{
    private readonly Dictionary<int, PetPassiveSkill> _skills = [];

    public PetPassiveSkill? GetSkill(int id) => _skills.GetValueOrDefault(id);

    /// <summary>Returns the stat bonuses of a skill; empty for an unknown skill.</summary>
    public IReadOnlyList<ModifierStat> GetModifierStats(int id) => GetSkill(id)?.ModifierStats ?? [];

    /// <summary>Returns the id of a random skill. All skills have the same probability.</summary>
    public int Draw(Random random) => _skills.Keys.ElementAt(random.Next(_skills.Count));

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "id"))
            _skills[group[0].Int("id")] = new PetPassiveSkill(group[0].String("title"), group.ConvertAll(Read));
    }

    private static ModifierStat Read(SheetRow row)
    {
        var stat = row.Enum<StatType>("stat_id");
        return new ModifierStat(stat, StatFormatter.IsFraction(stat) ? CalculationType.Raw : row.Enum<CalculationType>("calculation"), row.Float("value"));
    }
}

/// <param name="TitleKey">A text key.</param>
public sealed record PetPassiveSkill(string TitleKey, IReadOnlyList<ModifierStat> ModifierStats);
