namespace Eightfold;

/// <summary>Maximum Elo that a player of each rank keeps at the beginning of a new season.</summary>
public sealed class ArenaEloResetConfigData : SheetAsset<ArenaEloResetConfigData>
{
    private readonly Dictionary<int, int> _maxElos = [];

    public int LimitElo(ArenaRanks ranks, int elo) => Math.Min(elo, _maxElos[ranks.GetArenaRank(elo)!.Number]);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _maxElos[row.Int("rank_type")] = row.Int("elo");
    }
}
