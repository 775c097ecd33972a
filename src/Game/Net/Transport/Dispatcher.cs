using System.Collections.Concurrent;

namespace Eightfold;

/// <summary>
/// Passes the events of a connection's thread to the main thread, once per frame and in a fixed order: connected,
/// messages, sent, disconnected. So the last messages are handled before the disconnect.
/// </summary>
internal sealed class Dispatcher(Connector connector)
{
    private readonly ConcurrentQueue<Message> _messages = new();
    private volatile bool _hasConnected;
    private volatile bool _hasDisconnected;
    private bool _hasSent;

    public void AddConnectionEvent() => _hasConnected = true;

    public void AddDisconnectionEvent() => _hasDisconnected = true;

    public void AddMessage(Message message) => _messages.Enqueue(message);

    /// <summary>Several messages sent in the same frame cause only one event.</summary>
    public void AddSendEvent() => _hasSent = true;

    /// <summary>Raises all pending events. Returns false after the disconnected event, when no more can follow.</summary>
    public bool InvokePending()
    {
        // Read before the queue, so that all messages from before the disconnect are handled.
        var hasDisconnected = _hasDisconnected;
        if (_hasConnected)
        {
            _hasConnected = false;
            Log.Guard(() => connector.OnConnected?.Invoke(), "connected");
        }
        for (var remaining = _messages.Count; remaining > 0 && _messages.TryDequeue(out var message); remaining--)
        {
            connector.Handle(message);
            message.Release();
        }
        if (_hasSent)
        {
            _hasSent = false;
            Log.Guard(() => connector.OnSent?.Invoke(), "sent");
        }
        if (!hasDisconnected) return true;
        Log.Guard(() => connector.OnDisconnected?.Invoke(), "disconnected");
        return false;
    }
}
