namespace Eightfold;

/// <summary>Ranks of the arena and their rewards, from the lowest rank to the highest.</summary>
public sealed class ArenaRanks : SheetAsset<ArenaRanks>
{
    /// <summary>Maximum Elo of the first rank.</summary>
    private const int MaxFirstRankElo = 1039;

    /// <summary>Minimum Elo of the last rank. Its rewards depend on the player's position in the leaderboard.</summary>
    private const int MinChampionElo = 3300;

    public List<ArenaRank> Ranks { get; private set; } = [];

    /// <summary>Returns the rank for an Elo; null if the Elo is between two ranks.</summary>
    public ArenaRank? GetArenaRank(long elo) =>
        elo <= MaxFirstRankElo ? Ranks[0] : elo >= MinChampionElo ? Ranks[^1] : Ranks.Find(rank => rank.MinElo <= elo && elo <= rank.MaxElo);

    /// <summary>Returns the number of the rank for an Elo; -1 if the Elo is outside of all ranks in the table.</summary>
    public int GetRankNumber(long elo) => Ranks.Find(rank => rank.MinElo <= elo && elo <= rank.MaxElo)?.Number ?? -1;

    protected override void LoadData(List<SheetRow> rows) => Ranks = Sheet.Group(rows, "rank_type").ConvertAll(rank => new ArenaRank(rank));
}

public sealed class ArenaRank(List<SheetRow> rows)
{
    public int Number { get; } = rows[0].Int("rank_type");

    public int MinElo { get; } = rows[0].Int("elo_min");

    public int MaxElo { get; } = rows[0].Int("elo_max");

    /// <summary>
    /// Reward tiers. The last rank has three: first place, the top ten, and all others (see <see cref="ArenaBadges"/>).
    /// Other ranks have one.
    /// </summary>
    public List<ArenaRewardTier> RewardTiers { get; } = Sheet.Group(rows, "reward_top").ConvertAll(tier => new ArenaRewardTier(tier));
}

public sealed class ArenaRewardTier(List<SheetRow> rows)
{
    /// <summary>Name of the badge's sprite.</summary>
    public string IconName { get; } = rows[0].String("icon_name");

    /// <summary>Text key for the positions that the tier includes.</summary>
    public string PositionsTextKey { get; } = rows[0].String("rank_range_key_localize");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];
}

/// <summary>One-time rewards for reaching a rank.</summary>
public sealed class AchievementArenaData : SheetAsset<AchievementArenaData>
{
    public List<ArenaAchievement> Achievements { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) =>
        Achievements = Sheet.Group(rows, "id").ConvertAll(achievement => new ArenaAchievement(achievement));
}

public sealed class ArenaAchievement(List<SheetRow> rows) : BaseQuestData(rows)
{
    /// <summary>Minimum Elo.</summary>
    public int MinElo { get; } = rows[0].Int("elo_min");
}

/// <summary>Category and colour of each rank.</summary>
public sealed class ArenaRankDefinitionData : SheetAsset<ArenaRankDefinitionData>
{
    private readonly List<(int RankType, RankCategory Category, Color Color)> _definitions = [];

    public RankCategory GetRankCategory(int rankNumber) => _definitions.Find(definition => definition.RankType == rankNumber).Category;

    public Color GetColor(int rankNumber) => _definitions.Find(definition => definition.RankType == rankNumber).Color;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _definitions.Add((row.Int("rank_type"), row.Enum<RankCategory>("rank_category"), Color.Hex(row.String("color"))));
    }
}

public enum RankCategory { Bronze, Silver, Gold, Platinum, Diamond, Elite, Master, Champion }
