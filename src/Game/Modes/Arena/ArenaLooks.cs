namespace Eightfold;

/// <summary>How a rank of the arena is shown.</summary>
public static class ArenaLooks
{
    /// <summary>Null between two ranks.</summary>
    public static ArenaRank? RankOf(long elo) => Loaders.RewardArenaData.Get()!.GetArenaRank(elo);

    public static Sprite? Badge(long elo) => RankOf(elo)?.GetBadge();

    extension(ArenaRank rank)
    {
        public Sprite? GetBadge() => World.Assets.Sprite($"arena/rank_{(int)Loaders.ArenaRankDefinitionData.Get()!.GetRankCategory(rank.RankType)}");

        public Color GetColor() => Loaders.ArenaRankDefinitionData.Get()!.GetColor(rank.RankType);

        /// <summary>The last rank has a name for each place.</summary>
        /// <param name="place">0 for the first, 1 for the first ten, 2 for all others.</param>
        public string GetName(int place = 2) => rank.RewardTops[Math.Min(place, rank.RewardTops.Count - 1)].RankRangeKeyLocalize.Localize();
    }
}
