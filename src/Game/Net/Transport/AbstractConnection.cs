using System.Net.Sockets;

namespace Eightfold;

/// <summary>
/// Socket connection to a server, used for a single connect. It has its own thread, which connects, then reads, and
/// raises all events. The connected event is raised at most once, the disconnected event exactly once.
/// </summary>
public abstract class AbstractConnection(ConnectorOptions options) : IDisposable
{
    /// <summary>
    /// Empty reads in a row after which the connection counts as closed. A datagram may be empty, but a stream that
    /// returns nothing has ended.
    /// </summary>
    private const int MaxEmptyReads = 5;

    /// <summary>Maximum time to wait until the server has read the last messages.</summary>
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(2);

    private readonly Lock _lock = new();
    private readonly CancellationTokenSource _cancellation = new();
    private Thread? _thread;
    private Socket? _socket;

    /// <summary>Whether the server has closed the connection properly.</summary>
    private volatile bool _isClosedByServer;

    /// <summary>Called before any data is received.</summary>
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

    /// <summary>Closes the connection after the server has read all sent data, which a sudden disconnect could lose.</summary>
    /// <returns>False if it is uncertain whether the server has read everything.</returns>
    public bool CloseGracefully()
    {
        var isConfirmed = State == ConnectionState.CONNECTED;
        try
        {
            if (isConfirmed) _socket!.Shutdown(SocketShutdown.Send);
            else Disconnect();
            _thread?.Join(CloseTimeout);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The connection was closed in the meantime.
            isConfirmed = false;
        }
        Disconnect();
        return isConfirmed && _isClosedByServer;
    }

    /// <summary>Closes the connection or cancels the attempt to connect.</summary>
    public void Disconnect()
    {
        if (State != ConnectionState.DISCONNECTED) State = ConnectionState.DISCONNECTING;
        lock (_lock)
        {
            _cancellation.Cancel();
            _socket?.Dispose();
        }
    }

    public void Dispose() => Disconnect();

    /// <summary>Sends a message. The buffer can be reused afterwards. If the message can't be sent completely, the connection is closed.</summary>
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

    /// <summary>Creates a socket of the required type, without connecting it.</summary>
    protected abstract Socket CreateSocket(AddressFamily family);

    private void Run()
    {
        try
        {
            var socket = StoreSocket(Dialer.Connect(options.Host, options.Port, CreateSocket, _cancellation.Token).GetAwaiter().GetResult());
            OnConnected?.Invoke();
            Read(socket);
            _isClosedByServer = true;
        }
        // Invalid addresses are handled like failed connections.
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidDataException or ArgumentException
            or OperationCanceledException)
        {
            if (!_cancellation.IsCancellationRequested) Log.Warning($"connection to {options.Address}: {error.Message}");
        }
        finally
        {
            Disconnect();
            OnDisconnected?.Invoke();
            State = ConnectionState.DISCONNECTED;
        }
    }

    /// <summary>Stores the connected socket, so that <see cref="Disconnect"/> closes it.</summary>
    private Socket StoreSocket(Socket socket)
    {
        lock (_lock)
        {
            if (_cancellation.IsCancellationRequested)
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
        for (var emptyInARow = 0; emptyInARow < MaxEmptyReads;)
        {
            var read = socket.Receive(buffer);
            emptyInARow = read == 0 ? emptyInARow + 1 : 0;
            if (read > 0) OnDataReceived?.Invoke(buffer.AsSpan(0, read));
        }
    }
}

public delegate void OnDataReceived(ReadOnlySpan<byte> data);

public enum ConnectionState { CONNECTED, CONNECTING, DISCONNECTED, DISCONNECTING }
