namespace Eightfold.Server.Tests;

/// <summary>Minimal client that speaks the server's protocol, without the game.</summary>
internal sealed class TestClient : IDisposable
{
    private readonly Connector _connector = new();
    private readonly SharedSecrets _secrets;
    private string _sharedSecret = "";
    private (OpCode OpCode, Action<ByteBuf> Handler)? _pendingRequest;

    public TestClient(int port, string folder, string token)
    {
        _secrets = SharedSecrets.LoadOrCreate(folder);
        CreateLogin = (sharedSecret, sessionSecret) => LoginEncryptedOutbound.Of(new LoginKey(token), AuthProvider.DEVICE_INFO, sharedSecret, sessionSecret);
        Assert.True(_connector.Initialize(new ConnectorOptions("127.0.0.1", port)));
        _connector.OnResponse = HandleResponse;
        On(OpCode.SERVER_HANDSHAKE, new HandshakeInbound(), OnHandshake);
        On(OpCode.PLAYER_LOGIN, Login = new LoginInbound(), _ => { });
        On(OpCode.SERVER_DISCONNECT, new DisconnectInbound(), notice => DisconnectReason = notice.Reason);
    }

    public LoginInbound Login { get; }

    public DisconnectReason? DisconnectReason { get; private set; }

    public string Version { get; init; } = UtilityGame.GetVersion();

    /// <summary>Result of the handshake; null until there is one.</summary>
    public LogicCode? HandshakeResult { get; private set; }

    /// <summary>Whether the client continues its session after a lost connection.</summary>
    public bool IsReconnect { get; init; }

    /// <summary>Creates the login message from the shared secret and the session secret.</summary>
    public Func<string, string, LoginEncryptedOutbound> CreateLogin { get; init; }

    /// <summary>The login message, as an eavesdropper could record it.</summary>
    public LoginEncryptedOutbound? SentLogin { get; private set; }

    public bool IsConnected => _connector.IsConnected;

    public void Connect() => _connector.Connect();

    public void On<T>(OpCode opCode, T inbound, Action<T> received) where T : Inbound => _connector.RegisterReceiver(opCode, inbound, received);

    public void Send(OpCode opCode, Outbound request) => _connector.Send(opCode, request);

    /// <summary>Sends a request and passes the response to the callback. Only one request can be pending.</summary>
    public void Ask<T>(OpCode opCode, Outbound request, Action<T> onResponse) where T : ResultInbound, new()
    {
        _pendingRequest = (opCode, body => onResponse(Connector.Read<T>(opCode, body)));
        Send(opCode, request);
    }

    public void DisconnectGracefully() => _connector.CloseGracefully();

    public void Dispose() => _connector.Dispose();

    private bool HandleResponse(OpCode opCode, ByteBuf body)
    {
        if (_pendingRequest is not { } pending || pending.OpCode != opCode) return false;
        _pendingRequest = null;
        pending.Handler(body);
        return true;
    }

    private void OnHandshake(HandshakeInbound message)
    {
        if (message.Phase == HandshakePhase.CHALLENGE)
        {
            _sharedSecret = _secrets.Secrets[message.SecretId];
            Send(OpCode.SERVER_HANDSHAKE, new HandshakeOutbound(
                SessionProof.AnswerChallenge(_sharedSecret, message.ServerTime), message.ServerTime, Version, "test", 0, IsReconnect, "device"));
            return;
        }
        HandshakeResult = message.LogicCode;
        if (message.LogicCode != LogicCode.SUCCESS) return;
        Send(OpCode.PLAYER_LOGIN, SentLogin = CreateLogin(_sharedSecret, message.SessionSecret));
    }
}
