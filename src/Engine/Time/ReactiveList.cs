using System.Collections.ObjectModel;
using R3;

namespace Eightfold.Engine;

/// <summary>Observable list.</summary>
public sealed class ReactiveList<T> : Collection<T>
{
    private readonly Subject<ListChange<T>> _changes = new();

    /// <summary>Emits every change, after it was made.</summary>
    public Observable<ListChange<T>> Changes => _changes;

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        _changes.OnNext(new(ChangeKind.Added, index, item));
    }

    protected override void RemoveItem(int index)
    {
        var item = this[index];
        base.RemoveItem(index);
        _changes.OnNext(new(ChangeKind.Removed, index, item));
    }

    protected override void SetItem(int index, T item)
    {
        var old = this[index];
        base.SetItem(index, item);
        _changes.OnNext(new(ChangeKind.Replaced, index, item, old));
    }

    protected override void ClearItems()
    {
        if (Count == 0) return;
        base.ClearItems();
        _changes.OnNext(new(ChangeKind.Cleared, -1));
    }
}

/// <param name="Item">The added, removed or new item; default after a clear.</param>
/// <param name="OldItem">The previous item; only for a replacement.</param>
public readonly record struct ListChange<T>(ChangeKind Kind, int Index, T? Item = default, T? OldItem = default);

public enum ChangeKind : byte { Added, Removed, Replaced, Cleared }
