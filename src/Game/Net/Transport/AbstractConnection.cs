using System.Net.Sockets;

namespace Eightfold;

/// <summary>
/// One socket to a server, for one connect: a thread of its own connects and then reads. Whatever happens, it tells
/// at most once that it is connected and exactly once that it no longer is.
/// </summary>
public abstract class AbstractConnection(ConnectorOptions options) : IDisposable
{
    /// <summary>A datagram may be empty; a stream that gives nothing again and again has ended.</summary>
    private const int MostEmptyReads = 5;

    /// <summary>So long the other side has for what it was told last.</summary>
    private static readonly TimeSpan Farewell = TimeSpan.FromSeconds(2);

    private readonly Lock _gate = new();
    private readonly CancellationTokenSource _end = new();
    private Thread? _thread;
    private Socket? _socket;

    /// <summary>The other side had nothing more to say, and said so.</summary>
    private volatile bool _hasEnded;

    /// <summary>All of these are told on the connection's thread.</summary>
    public Action? OnConnected { get; set; }

    public Action? OnDisconnected { get; set; }

    public OnDataReceived? OnDataReceived { get; set; }

    public ConnectionState State { get; private set; } = ConnectionState.DISCONNECTED;

    protected ConnectorOptions Options => options;

    public void Connect()
    {
        State = ConnectionState.CONNECTING;
        _thread = new Thread(Run) { IsBackground = true, Name = $"connection to {options.Address}" };
        _thread.Start();
    }

    /// <summary>Ends it when the other side has read all that was sent: cut off, it would lose what it hasn't read yet.</summary>
    /// <returns>False where it may not have.</returns>
    public bool Leave()
    {
        var isRead = State == ConnectionState.CONNECTED;
        try
        {
            if (isRead) _socket!.Shutdown(SocketShutdown.Send);
            else Disconnect();
            _thread?.Join(Farewell);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // It has ended by itself.
            isRead = false;
        }
        Disconnect();
        return isRead && _hasEnded;
    }

    /// <summary>Ends it, also while it is still connecting.</summary>
    public void Disconnect()
    {
        if (State != ConnectionState.DISCONNECTED) State = ConnectionState.DISCONNECTING;
        lock (_gate)
        {
            _end.Cancel();
            _socket?.Dispose();
        }
    }

    public void Dispose() => Disconnect();

    /// <summary>Sends a whole frame; the caller may use the bytes again at once. A frame that can't go out whole ends the connection.</summary>
    public void Send(ReadOnlySpan<byte> frame)
    {
        if (State != ConnectionState.CONNECTED) return;
        try
        {
            _socket!.Send(frame);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            Log.Warning($"send to {options.Address}: {error.Message}");
            Disconnect();
        }
    }

    /// <summary>A socket of the kind that this connection uses, not connected yet.</summary>
    protected abstract Socket Open(AddressFamily family);

    private void Run()
    {
        try
        {
            var socket = Keep(Dialer.Connect(options.Host, options.Port, Open, _end.Token).GetAwaiter().GetResult());
            OnConnected?.Invoke();
            Read(socket);
            _hasEnded = true;
        }
        // A port or a name that can't be is no reason to end the game.
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidDataException or ArgumentException
            or OperationCanceledException)
        {
            if (!_end.IsCancellationRequested) Log.Warning($"connection to {options.Address}: {error.Message}");
        }
        finally
        {
            Disconnect();
            OnDisconnected?.Invoke();
            State = ConnectionState.DISCONNECTED;
        }
    }

    /// <summary>From now on a disconnect closes this socket.</summary>
    private Socket Keep(Socket socket)
    {
        lock (_gate)
        {
            if (_end.IsCancellationRequested)
            {
                socket.Dispose();
                throw new ObjectDisposedException(nameof(AbstractConnection));
            }
            State = ConnectionState.CONNECTED;
            return _socket = socket;
        }
    }

    private void Read(Socket socket)
    {
        var buffer = new byte[ConnectorOptions.BufferSize];
        for (var emptyInARow = 0; emptyInARow < MostEmptyReads;)
        {
            var read = socket.Receive(buffer);
            emptyInARow = read == 0 ? emptyInARow + 1 : 0;
            if (read > 0) OnDataReceived?.Invoke(buffer.AsSpan(0, read));
        }
    }
}

public delegate void OnDataReceived(ReadOnlySpan<byte> data);

public enum ConnectionState { CONNECTED, CONNECTING, DISCONNECTED, DISCONNECTING }
