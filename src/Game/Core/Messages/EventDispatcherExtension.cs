/*
 * Forwards calls from components to EventDispatcher.Instance, and skips them while it is null.
 * Registering also attaches a disposable to the sender, which takes the callback off the bus again
 * when it is disposed.
 */
using R3;

namespace Eightfold;

/// <summary>The bus as components use it.</summary>
public static class EventDispatcherExtension
{
    /// <summary>Listens until the sender's object is destroyed; a switched-off one still hears.</summary>
    public static void RegisterListener(this SceneComponent sender, EventID eventID, EventListener callback)
    {
        if (EventDispatcher.Instance == null) return;
        EventDispatcher.Instance.RegisterListener(eventID, callback);
        Disposable.Create(() =>
        {
            // Looks the instance up again, because this runs later, when the dispatcher may
            // already be gone.
            if (EventDispatcher.Instance != null) EventDispatcher.Instance.RemoveListener(eventID, callback);
        }).AddTo(sender);
    }

    public static void RemoveListener(this SceneComponent sender, EventID eventID, EventListener callback)
    {
        if (EventDispatcher.Instance != null) EventDispatcher.Instance.RemoveListener(eventID, callback);
    }

    public static void PostEvent(this SceneComponent sender, EventID eventID, object? param = null)
    {
        if (EventDispatcher.Instance != null) EventDispatcher.Instance.PostEvent(eventID, sender, param);
    }
}
