namespace Eightfold;

/// <summary>As many cells as there are entries: made once, shown again, hidden when there are fewer.</summary>
/// <param name="made">Called once for each cell: for its listeners.</param>
public sealed class CellList<T>(Template template, Transform parent, Action<T>? made = null) where T : SceneComponent
{
    private readonly List<T> _cells = [];

    /// <summary>Those that were made so far, the hidden ones included.</summary>
    public IReadOnlyList<T> Cells => _cells;

    public void Show<TEntry>(IReadOnlyList<TEntry> entries, Action<T, TEntry> fill)
    {
        for (var i = 0; i < entries.Count; i++) fill(Show(i), entries[i]);
        for (var i = entries.Count; i < _cells.Count; i++) _cells[i].Object.ActiveSelf = false;
    }

    /// <summary>The cell at that place, switched on.</summary>
    public T Show(int index)
    {
        while (_cells.Count <= index) _cells.Add(Make());
        _cells[index].Object.ActiveSelf = true;
        return _cells[index];
    }

    public void HideAll()
    {
        foreach (var cell in _cells) cell.Object.ActiveSelf = false;
    }

    private T Make()
    {
        var cell = template.CreateInactive(parent).Get<T>()!;
        made?.Invoke(cell);
        return cell;
    }
}
