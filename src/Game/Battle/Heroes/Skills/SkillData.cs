namespace Eightfold;

/// <summary>A skill, a step of a combo or a passive of a hero: a sheet with a row, or a few, for each level.</summary>
public sealed class SkillData : SheetAsset<SkillData>
{
    private readonly List<DataSkillLevel> _levels = [];

    public int Id { get; private set; }

    public int HeroId { get; private set; }

    /// <summary>The keys of its texts.</summary>
    public string NameKey { get; private set; } = "";

    /// <inheritdoc cref="NameKey"/>
    public string DescriptionKey { get; private set; } = "";

    public string IconName { get; private set; } = "";

    /// <summary>Its icon while the hero wears a legendary costume.</summary>
    public string IconLegendaryName { get; private set; } = "";

    /// <summary>The button it sits on; none for what isn't used by itself.</summary>
    public SkillActiveSlot ActiveSlot { get; private set; }

    public bool IsAttackInAir { get; private set; }

    /// <summary>Seconds that what it throws lasts.</summary>
    public float LifeTime { get; private set; }

    public int NumberObject { get; private set; }

    public int LevelMax => _levels.Count;

    /// <summary>The first one for a level that it doesn't have.</summary>
    public DataSkillLevel GetDataLevel(int level) => _levels[level >= 1 && level <= LevelMax ? level - 1 : 0];

    protected override void LoadData(List<SheetRow> rows)
    {
        var first = rows[0];
        (Id, HeroId) = (first.Int("id"), first.Int("hero_id"));
        (NameKey, DescriptionKey) = (first.String("name").ToLowerInvariant(), first.String("description").ToLowerInvariant());
        (IconName, IconLegendaryName) = (first.String("icon"), first.String("icon_legend"));
        (ActiveSlot, IsAttackInAir) = (first.Enum<SkillActiveSlot>("active_type"), first.Bool("can_in_air"));
        (LifeTime, NumberObject) = (first.Float("life_time"), first.Int("number_object"));
        foreach (var group in Sheet.Group(rows, "level")) _levels.Add(new DataSkillLevel(group[0], rows));
    }
}
