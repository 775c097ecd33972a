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
        if (_count == _items.Length) MakeRoom();
        _items[_count++] = component;
        component.Slots[slot] = _count;
    }

    public void Remove(SceneComponent component)
    {
        var place = component.Slots[slot];
        if (place == 0) return;
        _items[place - 1] = null;
        component.Slots[slot] = 0;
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

    private void MakeRoom()
    {
        if (_hasHoles && !_running) Close();
        if (_count > _items.Length / 2) Array.Resize(ref _items, _items.Length * 2);
    }

    private void Close()
    {
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_items[i] is not { } component) continue;
            _items[kept++] = component;
            component.Slots[slot] = kept;
        }
        Array.Clear(_items, kept, _count - kept);
        _count = kept;
        _hasHoles = false;
    }
}

/// <summary>Where a component stands in each <see cref="CallbackList"/>, counted from 1; 0 for nowhere.</summary>
[InlineArray(3)]
internal struct CallbackSlots
{
    private int _first;
}
