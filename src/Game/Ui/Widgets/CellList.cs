namespace Eightfold;

/// <summary>Cells for the entries of a list. Cells are created when first needed, reused, and hidden while there are fewer entries.</summary>
/// <param name="onCreated">Called once for each new cell, for example to add listeners.</param>
public sealed class CellList<T>(Template template, Transform parent, Action<T>? onCreated = null) where T : SceneComponent
{
    private readonly List<T> _cells = [];

    /// <summary>All cells created so far, including hidden ones.</summary>
    public IReadOnlyList<T> Cells => _cells;

    public void Show<TEntry>(IReadOnlyList<TEntry> entries, Action<T, TEntry> fill)
    {
        for (var i = 0; i < entries.Count; i++) fill(ActivateCell(i), entries[i]);
        for (var i = entries.Count; i < _cells.Count; i++) _cells[i].Object.ActiveSelf = false;
    }

    /// <summary>Activates the cell at this index and returns it.</summary>
    public T ActivateCell(int index)
    {
        while (_cells.Count <= index) _cells.Add(Create());
        _cells[index].Object.ActiveSelf = true;
        return _cells[index];
    }

    public void HideAll()
    {
        foreach (var cell in _cells) cell.Object.ActiveSelf = false;
    }

    private T Create()
    {
        var cell = template.CreateInactive(parent).Get<T>()!;
        onCreated?.Invoke(cell);
        return cell;
    }
}
