using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>
/// The components that want one callback, in the order in which they were activated. They may come and go
/// while the list runs: who leaves is skipped at once, who comes waits for the next run.
/// </summary>
internal sealed class CallbackList(Callbacks callback, int slot)
{
    private SceneComponent?[] _items = new SceneComponent?[64];
    private int _count;
    private bool _hasHoles;
    private bool _running;

    public void Add(SceneComponent component)
    {
        if ((component.Overridden & callback) == 0) return;
        if (_count == _items.Length) Array.Resize(ref _items, _count * 2);
        component.Slots[slot] = _count;
        _items[_count++] = component;
    }

    public void Remove(SceneComponent component)
    {
        if ((component.Overridden & callback) == 0) return;
        _items[component.Slots[slot]] = null;
        _hasHoles = true;
    }

    public void Run()
    {
        _running = true;
        var end = _count;
        for (var i = 0; i < end; i++)
            // Before its first frame a component gets nothing else.
            if (_items[i] is { HadFirstFrame: true } component)
                component.Guard(callback);
        _running = false;
        if (_hasHoles) Close();
    }

    public void Clear()
    {
        Array.Clear(_items, 0, _count);
        _count = 0;
        _hasHoles = false;
    }

    private void Close()
    {
        if (_running) return;
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_items[i] is not { } component) continue;
            component.Slots[slot] = kept;
            _items[kept++] = component;
        }
        Array.Clear(_items, kept, _count - kept);
        _count = kept;
        _hasHoles = false;
    }
}

/// <summary>Where a component stands in each <see cref="CallbackList"/>.</summary>
[InlineArray(3)]
internal struct CallbackSlots
{
    private int _first;
}
