namespace Eightfold;

/// <summary>Lines of a bingo board by id, each as a list of cells.</summary>
public sealed class BingoLines : SheetAsset<BingoLines>
{
    public const int CellCount = 9;

    private readonly Dictionary<int, List<int>> _lines = [];

    /// <summary>Cells of a line; null for an unknown line.</summary>
    public IReadOnlyList<int>? this[int id] => _lines.GetValueOrDefault(id);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            _lines[row.Int("id")] = [.. Enumerable.Range(1, CellCount).Select(number => row.Int($"required_{number}", -1)).Where(cell => cell >= 0)];
    }
}
