/*
 * Keeps callbacks in registration order and tolerates changes while Post walks them. During a
 * post, a removal only nulls its slot, so that running loops keep valid indexes, and the outermost
 * Post drops the gaps at its end. _count tracks the live entries, as the list's length also
 * includes gaps.
 */
namespace Eightfold;

/// <summary>
/// The listeners of one event. They may register and remove while it is posted: who comes is called from the next
/// post on, who leaves no more.
/// </summary>
internal sealed class ListenerList(EventID eventID)
{
    private readonly List<EventListener?> _listeners = [];
    private int _posting;
    private int _count;
    private bool _hasGaps;

    public bool IsEmpty => _count == 0;

    public void Add(EventListener listener)
    {
        _listeners.Add(listener);
        _count++;
    }

    public void Remove(EventListener listener)
    {
        var index = _listeners.IndexOf(listener);
        if (index >= 0) RemoveAt(index);
    }

    public void RemoveDead()
    {
        // Goes backwards, as RemoveAt shifts the later entries down when no post is running.
        for (var i = _listeners.Count - 1; i >= 0; i--)
            if (_listeners[i] is { Target: EngineObject target } && target == null)
                RemoveAt(i);
    }

    public void Post(SceneComponent? sender, object? param)
    {
        _posting++;
        var end = _listeners.Count;
        for (var i = 0; i < end; i++)
        {
            if (_listeners[i] is not { } listener) continue;
            try
            {
                listener(sender, param);
            }
            catch (Exception error)
            {
                Log.Error($"EVENT_DISPATCHER: Remove listener at {eventID} that cause the exception, message: {error}");
                // A listener may remove itself and then throw. Its slot is null by then, and a
                // second RemoveAt would lower _count twice.
                if (_listeners[i] == listener) RemoveAt(i);
            }
        }
        if (--_posting > 0 || !_hasGaps) return;
        _listeners.RemoveAll(static listener => listener is null);
        _hasGaps = false;
    }

    private void RemoveAt(int index)
    {
        _count--;
        if (_posting == 0)
        {
            _listeners.RemoveAt(index);
            return;
        }
        _listeners[index] = null;
        _hasGaps = true;
    }
}
