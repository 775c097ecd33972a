namespace Eightfold;

/// <summary>With how many points at most each rank begins the next season.</summary>
public sealed class ArenaEloResetConfigData : SheetAsset<ArenaEloResetConfigData>
{
    private readonly Dictionary<int, int> _elos = [];

    public int Apply(RewardArenaData ranks, int elo) => Math.Min(elo, _elos[ranks.GetArenaRank(elo)!.RankType]);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _elos[row.Int("rank_type")] = row.Int("elo");
    }
}
