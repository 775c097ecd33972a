namespace Eightfold;

/// <summary>The lines of a bingo board by their ids: the cells whose quests they need.</summary>
public sealed class BingoLines : SheetAsset<BingoLines>
{
    public const int CellCount = 9;

    private readonly Dictionary<int, List<int>> _lines = [];

    /// <summary>Null for a line that the board doesn't have.</summary>
    public IReadOnlyList<int>? this[int id] => _lines.GetValueOrDefault(id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            _lines[row.Int("id")] = [.. Enumerable.Range(1, CellCount).Select(place => row.Int($"required_{place}", -1)).Where(cell => cell >= 0)];
    }
}
