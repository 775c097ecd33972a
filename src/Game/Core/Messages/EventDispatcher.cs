namespace Eightfold;

/// <param name="sender">The component that posted, if it was one.</param>
/// <param name="param">What the event is about; its type belongs to the event.</param>
public delegate void EventListener(SceneComponent? sender, object? param);

/// <summary>
/// The bus over which features hear of each other. A post calls the listeners at once, in the order in which they
/// registered; when it returns, all have heard.
/// </summary>
public sealed class EventDispatcher : SingletonMonoDontDestroy<EventDispatcher>
{
    private readonly Dictionary<EventID, ListenerList> _listeners = [];

    /// <summary>How many events have a listener.</summary>
    public int ListenerCount => _listeners.Count(entry => !entry.Value.IsEmpty);

    /// <summary>Registered twice, it is called twice.</summary>
    public void RegisterListener(EventID eventID, EventListener callback)
    {
        if (!_listeners.TryGetValue(eventID, out var list)) _listeners[eventID] = list = new ListenerList(eventID);
        list.Add(callback);
    }

    public void RemoveListener(EventID eventID, EventListener callback)
    {
        if (_listeners.TryGetValue(eventID, out var list) && !list.IsEmpty) list.Remove(callback);
        else Log.Warning($"EVENT_DISPATCHER: RemoveListener, event: {eventID}, no listener found");
    }

    public void PostEvent(EventID eventID, SceneComponent? sender = null, object? param = null)
    {
        if (_listeners.TryGetValue(eventID, out var list)) list.Post(sender, param);
    }

    public void ClearAllListener() => _listeners.Clear();

    /// <summary>Drops the listeners whose object is destroyed.</summary>
    public void RemoveRedundancies()
    {
        foreach (var list in _listeners.Values) list.RemoveDead();
    }
}
