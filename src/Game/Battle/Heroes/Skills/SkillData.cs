namespace Eightfold;

/// <summary>
/// A skill, a step of a combo or a passive of a hero: a sheet whose first row says what it is, with a row, or a few, for
/// each level.
/// </summary>
public sealed class SkillData : SheetAsset<SkillData>
{
    /// <summary>What their levels do is balanced for each group of servers on its own.</summary>
    private static readonly int[] Balanced = [1, 4, 7, 10];

    private SkillLevels _own = null!;
    private SkillLevels _levels = null!;
    private int? _cluster;
    private string _nameKey = "";
    private string _descriptionKey = "";

    public int Id { get; private set; }

    public int HeroId { get; private set; }

    public string Name => _nameKey.Localize();

    public string Description => _descriptionKey.Localize();

    public string IconName { get; private set; } = "";

    /// <summary>Its icon while the hero wears a legendary costume.</summary>
    public string IconLegendaryName { get; private set; } = "";

    /// <summary>The button it sits on; none for what isn't used by itself.</summary>
    public SkillActiveSlot ActiveSlot { get; private set; }

    public bool IsAttackInAir { get; private set; }

    /// <summary>Seconds that what it throws lasts.</summary>
    public float LifeTime { get; private set; }

    public int NumberObject { get; private set; }

    /// <summary>Parts of the skill whose hits have numbers of their own, by their id.</summary>
    public Dictionary<int, SkillChildData> Parts { get; } = [];

    public int LevelMax => Levels.Count;

    private SkillLevels Levels
    {
        get
        {
            if (!Balanced.Contains(Id) || DataAccountPlayer.Own.Info.Server is var cluster && cluster == _cluster) return _levels;
            (_cluster, _levels) = (cluster, LevelSkillConfig.Of(cluster, HeroId, Id).DataLevel);
            return _levels;
        }
    }

    /// <summary>The first one for a level that it doesn't have.</summary>
    public DataSkillLevel GetDataLevel(int level) => Levels.Get(level);

    /// <inheritdoc cref="SkillLevels.GetAttributeLevel"/>
    public List<SkillAttributeRow> GetAttributeLevel(int level) => _own.GetAttributeLevel(level);

    protected override void LoadData(List<SheetRow> rows)
    {
        var first = rows[0];
        (Id, HeroId) = (first.Int("id"), first.Int("hero_id"));
        (_nameKey, _descriptionKey) = (first.String("name").ToLowerInvariant(), first.String("description").ToLowerInvariant());
        (IconName, IconLegendaryName) = (first.String("icon"), first.String("icon_legend"));
        (ActiveSlot, IsAttackInAir) = (first.Enum<SkillActiveSlot>("active_type"), first.Bool("can_in_air"));
        (LifeTime, NumberObject) = (first.Float("life_time"), first.Int("number_object"));
        foreach (var row in rows)
            if (row.Int("child", -1) is var part and >= 0 && World.Assets.Get<SkillChildData>($"conf/player/skill/Char_{HeroId}/part_{part}") is { } child)
                Parts[part] = child;
        _own = _levels = new SkillLevels(rows);
    }
}
