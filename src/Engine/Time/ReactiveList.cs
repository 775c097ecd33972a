using System.Collections.ObjectModel;
using R3;

namespace Eightfold.Engine;

/// <summary>A list that tells of its changes.</summary>
public sealed class ReactiveList<T> : Collection<T>
{
    private readonly Subject<ListChange<T>> _changes = new();

    /// <summary>Every change from now on, once it is done.</summary>
    public Observable<ListChange<T>> Changes => _changes;

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        _changes.OnNext(new(Change.Added, index, item));
    }

    protected override void RemoveItem(int index)
    {
        var item = this[index];
        base.RemoveItem(index);
        _changes.OnNext(new(Change.Removed, index, item));
    }

    protected override void SetItem(int index, T item)
    {
        var old = this[index];
        base.SetItem(index, item);
        _changes.OnNext(new(Change.Replaced, index, item, old));
    }

    protected override void ClearItems()
    {
        if (Count == 0) return;
        base.ClearItems();
        _changes.OnNext(new(Change.Cleared, -1));
    }
}

/// <param name="Item">What came or went; nothing when the list was cleared.</param>
/// <param name="Old">What stood there before, when it was replaced.</param>
public readonly record struct ListChange<T>(Change Kind, int Index, T? Item = default, T? Old = default);

public enum Change : byte { Added, Removed, Replaced, Cleared }
