using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>
/// Components that override a callback, in the order of their activation. The list may change while it runs: removed
/// components are skipped immediately, added ones wait for the next run.
/// </summary>
internal sealed class CallbackList(Callbacks callback, int slot)
{
    private SceneComponent?[] _items = new SceneComponent?[64];
    private int _count;
    private bool _hasGaps;
    private bool _isRunning;

    public void Add(SceneComponent component)
    {
        if ((component.Overridden & callback) == 0) return;
        if (_count == _items.Length) Grow();
        _items[_count++] = component;
        component.Slots[slot] = _count;
    }

    public void Remove(SceneComponent component)
    {
        var index = component.Slots[slot];
        if (index == 0) return;
        _items[index - 1] = null;
        component.Slots[slot] = 0;
        _hasGaps = true;
    }

    public void Run()
    {
        _isRunning = true;
        var end = _count;
        for (var i = 0; i < end; i++)
            // Components get no other callback before their first frame.
            if (_items[i] is { HadFirstFrame: true } component)
                component.RunCallback(callback);
        _isRunning = false;
        if (_hasGaps) Compact();
    }

    private void Grow()
    {
        if (_hasGaps && !_isRunning) Compact();
        if (_count > _items.Length / 2) Array.Resize(ref _items, _items.Length * 2);
    }

    private void Compact()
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
        _hasGaps = false;
    }
}

/// <summary>Position of a component in each <see cref="CallbackList"/>, counted from 1; 0 if it isn't in the list.</summary>
[InlineArray(3)]
internal struct CallbackSlots
{
    private int _first;
}
