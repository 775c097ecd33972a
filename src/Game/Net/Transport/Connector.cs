namespace Eightfold;

/// <summary>
/// Connection to the server on the level of messages: sends them, and passes received ones either to
/// <see cref="OnResponse"/> or to the handler registered for their code. All methods and callbacks run on the main
/// thread.
/// </summary>
public sealed class Connector : IDisposable
{
    internal const int PingCode = 0;

    /// <summary>Shared by all instances, because messages are only written on the main thread.</summary>
    private static readonly ByteBuf SendBuffer = new();

    private readonly Dictionary<int, (Inbound Inbound, Action<Inbound>? Received)> _receivers = [];
    private readonly LatencyMeter _latencyMeter = new();
    private readonly ByteBuf _receiveBuffer = new(0);
    private readonly Dispatcher _dispatcher;
    private ConnectorOptions? _options;
    private MessagePacker? _packer;
    private AbstractConnection? _connection;

    public Connector() => _dispatcher = new Dispatcher(this);

    public Action? OnConnected { get; set; }

    public Action? OnDisconnected { get; set; }

    public Action? OnSent { get; set; }

    /// <summary>Called first for each message. Returns true if the message was the response to a pending request.</summary>
    public Func<OpCode, ByteBuf, bool>? OnResponse { get; set; }

    public bool IsConnected => _connection?.State == ConnectionState.CONNECTED;

    public ConnectionState State => _connection?.State ?? ConnectionState.DISCONNECTED;

    public string Address => _options?.Address ?? "";

    /// <summary>Whether nothing was received since the last ping.</summary>
    public bool IsPingUnanswered { get; private set; }

    /// <summary>Time of the last ping, from <see cref="Clock.WallNow"/>.</summary>
    public double LastPingTime { get; private set; }

    /// <summary>Latency of the latest ping, in milliseconds; 0 before the first response.</summary>
    public double LatestLatency => _latencyMeter.LatestLatency;

    public double AverageLatency => _latencyMeter.AverageLatency;

    /// <summary>Returns false if the protocol isn't supported.</summary>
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

        // Datagrams need no length prefix.
        _packer = options.Protocol == ConnectionProtocol.TCP_SOCKET ? new MessagePacker(options.HeaderSize) : null;
        _connection.OnConnected = _dispatcher.AddConnectionEvent;
        _connection.OnDisconnected = _dispatcher.AddDisconnectionEvent;
        _connection.OnDataReceived = Receive;
        return true;
    }

    public void Connect()
    {
        if (_connection is null) return;
        World.MainThread.PollEveryFrame(_dispatcher.InvokePending);
        _connection.Connect();
    }

    public void Disconnect() => _connection?.Disconnect();

    /// <inheritdoc cref="AbstractConnection.CloseGracefully"/>
    public bool CloseGracefully() => _connection?.CloseGracefully() == true;

    public void Dispose() => Disconnect();

    /// <summary>Registers the handler for a code. There is one per code. The same message object is reused for each call.</summary>
    public void RegisterReceiver<T>(OpCode opCode, T inbound, Action<T>? onReceived) where T : Inbound =>
        _receivers.Add((int)opCode, (inbound, onReceived is null ? null : response => onReceived((T)response)));

    public void Send(OpCode opCode) => Send((int)opCode, null);

    public void Send(OpCode opCode, Outbound outbound) => Send((int)opCode, outbound);

    public void Ping()
    {
        if (!IsConnected) return;
        (IsPingUnanswered, LastPingTime) = (true, World.Time.WallNow);
        Send(PingCode, new PingOutbound(_latencyMeter.RecordPing()));
    }

    private void Send(int opCode, Outbound? outbound)
    {
        if (!IsConnected) return;
        try
        {
            Write(opCode, outbound);
            _connection!.Send(SendBuffer.Written);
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
            SendBuffer.Reset();
            SendBuffer.PutShort((short)opCode);
            outbound?.Serialize(SendBuffer);
        }
        else
        {
            _packer.BeginFrame(SendBuffer, opCode);
            outbound?.Serialize(SendBuffer);
            _packer.EndFrame(SendBuffer);
        }
        if (SendBuffer.HasOverflowed) throw new InvalidDataException("a text, a list or the whole message is too long");
    }

    /// <summary>Runs on the connection's thread: splits the received data into messages.</summary>
    private void Receive(ReadOnlySpan<byte> data)
    {
        IsPingUnanswered = false;
        if (_packer is not null) _packer.Receive(data, OnMessage);
        else OnMessage(Message.Copy(data));
    }

    private void OnMessage(Message message)
    {
        // The latency is measured here, because it shouldn't include the wait for the next frame.
        if (message.OpCode == PingCode) _latencyMeter.RecordPong(message.FirstByte);
        _dispatcher.AddMessage(message);
    }

    /// <summary>Reads a message and calls its handler.</summary>
    internal void Handle(Message message)
    {
        var opCode = (OpCode)message.OpCode;
        message.ReadBody(_receiveBuffer);
        try
        {
            if (OnResponse?.Invoke(opCode, _receiveBuffer) == true || !_receivers.TryGetValue(message.OpCode, out var receiver)) return;
            if (TryRead(opCode, receiver.Inbound, _receiveBuffer)) receiver.Received?.Invoke(receiver.Inbound);
        }
        catch (Exception error)
        {
            Log.Error($"answer {opCode}: {error}");
        }
    }

    /// <summary>Reads a response.</summary>
    internal static T Read<T>(OpCode opCode, ByteBuf body) where T : ResultInbound, new()
    {
        var response = new T();
        TryRead(opCode, response, body);
        return response;
    }

    /// <summary>
    /// Reads a message. If that fails, responses get the code <see cref="LogicCode.UNREADABLE_ANSWER"/>, so that their
    /// handlers are still called.
    /// </summary>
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
            if (inbound is not ResultInbound response) return false;
            response.LogicCode = LogicCode.UNREADABLE_ANSWER;
            return true;
        }
    }

    private sealed class PingOutbound(byte id) : Outbound
    {
        public void Serialize(ByteBuf buffer) => buffer.PutByte(id);
    }
}
