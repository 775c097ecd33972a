using System.Collections.Concurrent;

namespace Eightfold;

/// <summary>
/// Carries what a connection's thread saw to the main thread, once a frame and always in this order: connected,
/// answers, sent, disconnected. So handlers see the last answers before they learn of the end.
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

    /// <summary>However many frames go out in one frame of the game, they are told once.</summary>
    public void AddSendEvent() => _hasSent = true;

    /// <summary>Tells all that is due; false once the connection has ended and there is nothing more to tell.</summary>
    public bool InvokePending()
    {
        // Read first: what arrived before the end is then surely in the queue.
        var ends = _hasDisconnected;
        if (_hasConnected)
        {
            _hasConnected = false;
            Log.Guard(() => connector.OnConnected?.Invoke(), "connected");
        }
        for (var left = _messages.Count; left > 0 && _messages.TryDequeue(out var message); left--)
        {
            connector.Answer(message);
            message.Release();
        }
        if (_hasSent)
        {
            _hasSent = false;
            Log.Guard(() => connector.OnBufferSend?.Invoke(), "sent");
        }
        if (!ends) return true;
        Log.Guard(() => connector.OnDisconnected?.Invoke(), "disconnected");
        return false;
    }
}
