namespace Eightfold;

/// <summary>
/// The client's end of the conversation with the server: sends messages, and hands each that comes to who asked for it, or
/// else to who registered for its code. All of it on the main thread, all callbacks too.
/// </summary>
public sealed class Connector : IDisposable
{
    internal const int PingCode = 0;

    /// <summary>All requests are written on the main thread, one after the other.</summary>
    private static readonly ByteBuf Outgoing = new();

    private readonly Dictionary<int, (Inbound Inbound, Action<Inbound>? Received)> _receivers = [];
    private readonly PingHistoryManager _pings = new();
    private readonly ByteBuf _incoming = new(0);
    private readonly Dispatcher _dispatcher;
    private ConnectorOptions? _options;
    private MessagePacker? _packer;
    private AbstractConnection? _connection;

    public Connector() => _dispatcher = new Dispatcher(this);

    public Action? OnConnected { get; set; }

    public Action? OnDisconnected { get; set; }

    public Action? OnBufferSend { get; set; }

    /// <summary>Shown each message first; true for an answer that somebody waited for.</summary>
    public Func<OpCode, ByteBuf, bool>? OnAnswer { get; set; }

    public bool IsConnected => _connection?.State == ConnectionState.CONNECTED;

    public ConnectionState State => _connection?.State ?? ConnectionState.DISCONNECTED;

    public string Address => _options?.Address ?? "";

    /// <summary>Nothing has come since the last ping.</summary>
    public bool IsSilent { get; private set; }

    /// <summary>By <see cref="Clock.WallNow"/>.</summary>
    public double PingedAt { get; private set; }

    /// <summary>In milliseconds.</summary>
    public double LatestLatency => _pings.LatestLatency;

    public double AverageLatency => _pings.AverageLatency;

    /// <summary>False when there is no connection of that kind.</summary>
    public bool Initialize(ConnectorOptions options)
    {
        _options = options;
        _connection = options.Protocol switch
        {
            ConnectionProtocol.TCP_SOCKET => new TCPSocketConnection(options),
            ConnectionProtocol.UDP_SOCKET => new UDPSocketConnection(options),
            _ => null,
        };
        if (_connection is null) return false;

        // Datagrams carry no length.
        _packer = options.Protocol == ConnectionProtocol.TCP_SOCKET ? new MessagePacker(options.HeaderSize) : null;
        _connection.OnConnected = _dispatcher.AddConnectionEvent;
        _connection.OnDisconnected = _dispatcher.AddDisconnectionEvent;
        _connection.OnDataReceived = Receive;
        return true;
    }

    public void Connect()
    {
        if (_connection is null) return;
        World.Mailbox.Poll(_dispatcher.InvokePending);
        _connection.Connect();
    }

    /// <summary>Ends the connection, or the attempt to make one.</summary>
    public void Disconnect() => _connection?.Disconnect();

    /// <inheritdoc cref="AbstractConnection.Leave"/>
    public bool Leave() => _connection?.Leave() == true;

    public void Dispose() => Disconnect();

    /// <summary>Each code has one receiver, which gets the same object with every answer.</summary>
    public void RegisterReceiver<T>(OpCode opCode, T inbound, Action<T>? onReceived) where T : Inbound =>
        _receivers.Add((int)opCode, (inbound, onReceived is null ? null : answer => onReceived((T)answer)));

    public void Send(OpCode opCode) => Send((int)opCode, null);

    public void Send(OpCode opCode, Outbound outbound) => Send((int)opCode, outbound);

    /// <summary>Asks the server for an echo.</summary>
    public void Ping()
    {
        if (!IsConnected) return;
        (IsSilent, PingedAt) = (true, World.Time.WallNow);
        Send(PingCode, new PingOutbound(_pings.RecordPing()));
    }

    private void Send(int opCode, Outbound? outbound)
    {
        if (!IsConnected) return;
        try
        {
            Write(opCode, outbound);
            _connection!.Send(Outgoing.Written);
            _dispatcher.AddSendEvent();
        }
        catch (Exception error)
        {
            Log.Error($"request {(OpCode)opCode} wasn't sent: {error}");
        }
    }

    private void Write(int opCode, Outbound? outbound)
    {
        if (_packer is null)
        {
            Outgoing.Reset();
            Outgoing.PutShort((short)opCode);
            outbound?.Serialize(Outgoing);
        }
        else
        {
            _packer.Begin(Outgoing, opCode);
            outbound?.Serialize(Outgoing);
            _packer.End(Outgoing);
        }
        if (Outgoing.HasOverflowed) throw new InvalidDataException("a text, a list or the whole message is too long");
    }

    /// <summary>On the connection's thread: only cuts the stream into messages.</summary>
    private void Receive(ReadOnlySpan<byte> data)
    {
        IsSilent = false;
        if (_packer is not null) _packer.Receive(data, Take);
        else Take(Message.Copy(data));
    }

    private void Take(Message message)
    {
        // Its way ends here: what it waits for the next frame isn't the server's doing.
        if (message.OpCode == PingCode) _pings.RecordPong(message.FirstByte);
        _dispatcher.AddMessage(message);
    }

    /// <summary>Decodes a message and calls whoever registered for it.</summary>
    internal void Answer(Message message)
    {
        var opCode = (OpCode)message.OpCode;
        message.ReadBody(_incoming);
        try
        {
            if (OnAnswer?.Invoke(opCode, _incoming) == true || !_receivers.TryGetValue(message.OpCode, out var receiver)) return;
            if (TryRead(opCode, receiver.Inbound, _incoming)) receiver.Received?.Invoke(receiver.Inbound);
        }
        catch (Exception error)
        {
            Log.Error($"answer {opCode}: {error}");
        }
    }

    /// <summary>An answer as its class.</summary>
    internal static T Read<T>(OpCode opCode, ByteBuf body) where T : AbstractLogicCode, new()
    {
        var answer = new T();
        TryRead(opCode, answer, body);
        return answer;
    }

    /// <summary>Whoever waits is told of a body that can't be read.</summary>
    private static bool TryRead(OpCode opCode, Inbound inbound, ByteBuf body)
    {
        try
        {
            inbound.Deserialize(body);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"the answer {opCode} can't be read: {error}");
            if (inbound is not AbstractLogicCode answer) return false;
            answer.LogicCode = LogicCode.UNREADABLE_ANSWER;
            return true;
        }
    }

    private sealed class PingOutbound(byte id) : Outbound
    {
        public void Serialize(ByteBuf buffer) => buffer.PutByte(id);
    }
}
