namespace Eightfold;

/// <summary>The ranks of the arena, the lowest first: by their points, and what each brings.</summary>
public sealed class RewardArenaData : SheetAsset<RewardArenaData>
{
    /// <summary>Up to here everybody has the first rank.</summary>
    private const int ELO_MIN_CONFIG = 1039;

    /// <summary>From here on everybody has the last one, where the place on the board counts.</summary>
    private const int ELO_MAX_TO_SET_CHAMPION = 3300;

    public List<ArenaRank> Ranks { get; private set; } = [];

    /// <summary>Null between two ranks.</summary>
    public ArenaRank? GetArenaRank(long elo) =>
        elo <= ELO_MIN_CONFIG ? Ranks[0] : elo >= ELO_MAX_TO_SET_CHAMPION ? Ranks[^1] : Ranks.Find(rank => rank.EloMin <= elo && elo <= rank.EloMax);

    /// <summary>The number of the rank, or -1.</summary>
    public int CalculateIndexCurrentRank(long elo) => Ranks.Find(rank => rank.EloMin <= elo && elo <= rank.EloMax)?.RankType ?? -1;

    protected override void LoadData(List<SheetRow> rows) => Ranks = Sheet.Group(rows, "rank_type").ConvertAll(rank => new ArenaRank(rank));
}

public sealed class ArenaRank(List<SheetRow> rows)
{
    public int RankType { get; } = rows[0].Int("rank_type");

    public int EloMin { get; } = rows[0].Int("elo_min");

    public int EloMax { get; } = rows[0].Int("elo_max");

    /// <summary>One; of the last rank those for the first place, the first ten, and all others. See <see cref="ArenaBadges"/>.</summary>
    public List<RewardTop> RewardTops { get; } = Sheet.Group(rows, "reward_top").ConvertAll(top => new RewardTop(top));
}

public sealed class RewardTop(List<SheetRow> rows)
{
    /// <summary>The badge, a picture of the arena.</summary>
    public string IconName { get; } = rows[0].String("icon_name");

    /// <summary>A text key.</summary>
    public string RankRangeKeyLocalize { get; } = rows[0].String("rank_range_key_localize");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];
}

/// <summary>What reaching a rank brings, once.</summary>
public sealed class AchievementArenaData : SheetAsset<AchievementArenaData>
{
    public List<ArenaAchievement> Achievements { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) =>
        Achievements = Sheet.Group(rows, "id").ConvertAll(achievement => new ArenaAchievement(achievement));
}

public sealed class ArenaAchievement(List<SheetRow> rows) : BaseQuestData(rows)
{
    /// <summary>From how many points on it is reached.</summary>
    public int EloMin { get; } = rows[0].Int("elo_min");
}

/// <summary>Under which of eight names ranks stand together, and in which colour.</summary>
public sealed class ArenaRankDefinitionData : SheetAsset<ArenaRankDefinitionData>
{
    private readonly List<(int RankType, RankCategory Category, Color Color)> _definitions = [];

    public RankCategory GetRankCategory(int rankType) => _definitions.Find(definition => definition.RankType == rankType).Category;

    public Color GetColor(int rankType) => _definitions.Find(definition => definition.RankType == rankType).Color;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _definitions.Add((row.Int("rank_type"), row.Enum<RankCategory>("rank_category"), Color.Hex(row.String("color"))));
    }
}

public enum RankCategory { Bronze, Silver, Gold, Platinum, Diamond, Elite, Master, Champion }
