namespace Eightfold;

/// <summary>Skill, combo step or passive of a hero. The first row of the sheet has the general data, and each level has one or more rows.</summary>
public sealed class SkillData : SheetAsset<SkillData>
{
    /// <summary>Ids of the skills whose levels are balanced separately for each server cluster.</summary>
    private static readonly int[] ClusterBalancedIds = [1, 4, 7, 10];

    private SkillLevels _defaultLevels = null!;
    private SkillLevels _currentLevels = null!;
    private int? _loadedCluster;
    private string _nameKey = "";
    private string _descriptionKey = "";

    public int Id { get; private set; }

    public int HeroId { get; private set; }

    public string Name => _nameKey.Localize();

    public string Description => _descriptionKey.Localize();

    public string IconName { get; private set; } = "";

    /// <summary>Icon while the hero wears a legendary costume.</summary>
    public string LegendaryIconName { get; private set; } = "";

    /// <summary>Button that the skill is assigned to; none for combo steps and passives.</summary>
    public SkillSlot ActiveSlot { get; private set; }

    /// <summary>Whether the skill can be used in the air.</summary>
    public bool CanUseInAir { get; private set; }

    /// <summary>Lifetime of the skill's projectiles, in seconds.</summary>
    public float ProjectileSeconds { get; private set; }

    /// <summary>Number of objects that the skill spawns.</summary>
    public int SpawnCount { get; private set; }

    /// <summary>Parts of the skill with their own damage and effects, by id.</summary>
    public Dictionary<int, SkillPartData> Parts { get; } = [];

    public int MaxLevel => Levels.Count;

    private SkillLevels Levels
    {
        get
        {
            if (!ClusterBalancedIds.Contains(Id) || DataAccountPlayer.Account.Info.ServerId is var cluster && cluster == _loadedCluster) return _currentLevels;
            (_loadedCluster, _currentLevels) = (cluster, ClusterSkillLevels.Of(cluster, HeroId, Id).Levels);
            return _currentLevels;
        }
    }

    /// <summary>Returns the data of a level, or of the first level if this one doesn't exist.</summary>
    public SkillLevelData GetLevelData(int level) => Levels.Get(level);

    /// <inheritdoc cref="SkillLevels.GetDescriptionRows"/>
    public List<SkillDescriptionRow> GetDescriptionRows(int level) =>
        _defaultLevels.GetDescriptionRows(level, countsMagic: GetLevelData(level).Damages.Exists(damage => damage.StatType == StatType.MagicalDamage));

    protected override void LoadData(List<SheetRow> rows)
    {
        var firstRow = rows[0];
        (Id, HeroId) = (firstRow.Int("id"), firstRow.Int("hero_id"));
        (_nameKey, _descriptionKey) = (firstRow.String("name").ToLowerInvariant(), firstRow.String("description").ToLowerInvariant());
        (IconName, LegendaryIconName) = (firstRow.String("icon"), firstRow.String("icon_legend"));
        (ActiveSlot, CanUseInAir) = (firstRow.Enum<SkillSlot>("active_type"), firstRow.Bool("can_in_air"));
        (ProjectileSeconds, SpawnCount) = (firstRow.Float("life_time"), firstRow.Int("number_object"));
        foreach (var row in rows)
            if (row.Int("child", -1) is var partId and >= 0
                && World.Assets.Get<SkillPartData>($"conf/player/skill/Char_{HeroId}/part_{partId}") is { } partData)
                Parts[partId] = partData;
        _defaultLevels = _currentLevels = new SkillLevels(rows);
    }
}
