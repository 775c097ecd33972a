using System.Net.Sockets;

namespace Eightfold.Server;

/// <summary>
/// Accepts connections, and limits those that haven't logged in, so that strangers can't block the server. Unverified
/// connections have a timeout and a maximum number. When that number is exceeded, or the system can't open more
/// connections, the one that has been idle for longest is closed. Verified clients that haven't logged in yet have no
/// timeout, but are closed when no unverified connection is left.
/// </summary>
internal sealed class ConnectionLimiter : IDisposable
{
    private const int MaxUnverifiedConnections = 200;

    /// <summary>File handles reserved for the program itself. Without them, it would crash when it has to load another assembly.</summary>
    private const int ReservedFiles = 100;

    private const long IdleTimeoutMilliseconds = 10_000;

    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(0.1);

    /// <summary>Unverified connections, the one idle for longest first.</summary>
    private readonly LinkedList<ClientConnection> _unverified = [];

    /// <summary>Verified clients that haven't logged in yet, such as those at the title screen. They reconnect automatically.</summary>
    private readonly LinkedList<ClientConnection> _verified = [];
    private readonly Lock _lock = new();
    private readonly PeriodicTimer _timer = new(TimeSpan.FromSeconds(1));
    private readonly int _maxConnections = Math.Max(1, OpenFiles.AvailableCount - ReservedFiles);
    private readonly int _initialMaxUnverified;
    private int _maxUnverified;
    private int _connectionCount;

    public ConnectionLimiter()
    {
        _maxUnverified = _initialMaxUnverified = Math.Min(_maxConnections, MaxUnverifiedConnections);
        _ = CloseIdleConnections();
    }

    /// <summary>Accepts connections until the listener is closed.</summary>
    public async Task Accept(TcpListener listener, Func<ClientConnection, Task> handle)
    {
        while (true)
        {
            try
            {
                _ = Handle(new ClientConnection(await listener.AcceptSocketAsync(), this), handle);
            }
            catch (Exception error) when (error is ObjectDisposedException or InvalidOperationException
                or SocketException { SocketErrorCode: SocketError.OperationAborted })
            {
                return;
            }
            catch (Exception error)
            {
                // The usual reason is that the process has reached its limit of open files.
                HalveUnverifiedConnections();
                Log.Warning($"can't accept connections: {error.Message}");
                await Task.Delay(RetryDelay);
            }
        }
    }

    public void Dispose()
    {
        _timer.Dispose();
        while (TryFreeConnection()) { }
    }

    /// <summary>Makes a connection unverified, and restarts its timeout.</summary>
    internal void RestartTimeout(ClientConnection connection)
    {
        if (MoveTo(connection, _unverified) > _maxUnverified) CloseFirst(_unverified);
    }

    /// <summary>Marks a connection as a verified client that hasn't logged in yet.</summary>
    internal void MarkVerified(ClientConnection connection) => MoveTo(connection, _verified);

    /// <summary>Removes the limits of a connection that has logged in or was closed.</summary>
    internal void Exempt(ClientConnection connection)
    {
        lock (_lock) RemoveFromList(connection);
    }

    private void RemoveFromList(ClientConnection connection)
    {
        if (connection.ListEntry is { } entry) entry.List!.Remove(entry);
        connection.ListEntry = null;
    }

    /// <returns>The number of connections in the list.</returns>
    private int MoveTo(ClientConnection connection, LinkedList<ClientConnection> list)
    {
        lock (_lock)
        {
            RemoveFromList(connection);
            connection.IdleSince = Environment.TickCount64;
            // The server may process a request after its client has left.
            if (!connection.IsClosed) connection.ListEntry = list.AddLast(connection);
            return list.Count;
        }
    }

    /// <summary>Closes half of the unverified connections, and limits their number to the other half for now.</summary>
    private void HalveUnverifiedConnections()
    {
        int excess;
        lock (_lock)
        {
            _maxUnverified = Math.Max(1, _unverified.Count / 2);
            excess = _unverified.Count - _maxUnverified;
        }
        for (; excess > 0; excess--) CloseFirst(_unverified);
    }

    private async Task Handle(ClientConnection connection, Func<ClientConnection, Task> handle)
    {
        using (connection)
        {
            try
            {
                // Logged-in players are never disconnected to make room. If there is no other connection to close, the new one is refused.
                if (Interlocked.Increment(ref _connectionCount) > _maxConnections && !TryFreeConnection()) return;
                Configure(connection.Socket);
                connection.RestartTimeout();
                await handle(connection);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // The client has disconnected, or was disconnected.
            }
            catch (Exception error)
            {
                Log.Error($"unverified connection: {error}");
            }
            finally
            {
                Interlocked.Decrement(ref _connectionCount);
            }
        }
    }

    /// <summary>Sends answers without delay, and detects lost connections after two minutes.</summary>
    private static void Configure(Socket socket)
    {
        socket.NoDelay = true;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 60);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 10);
        // Windows always sends ten probes, and not all versions allow another number.
        if (!OperatingSystem.IsWindows()) socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, 6);
    }

    private async Task CloseIdleConnections()
    {
        while (await _timer.WaitForNextTickAsync())
        {
            while (CloseFirst(_unverified, Environment.TickCount64 - IdleTimeoutMilliseconds)) { }
            // The limit is raised again step by step, in case more files can be opened again.
            _maxUnverified = Math.Min(_initialMaxUnverified, _maxUnverified * 2);
        }
    }

    private bool TryFreeConnection() => CloseFirst(_unverified) || CloseFirst(_verified);

    private bool CloseFirst(LinkedList<ClientConnection> list, long? idleSince = null)
    {
        ClientConnection first;
        lock (_lock)
        {
            if (list.First is not { } entry || entry.Value.IdleSince > idleSince) return false;
            first = entry.Value;
            RemoveFromList(first);
        }
        first.Dispose();
        return true;
    }
}
