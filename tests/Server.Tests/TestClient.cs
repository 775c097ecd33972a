namespace Eightfold.Server.Tests;

/// <summary>Minimal client that speaks the server's protocol, without the game.</summary>
internal sealed class TestClient : IDisposable
{
    private readonly Connector _connector = new();
    private readonly SharedSecrets _secrets;
    private string _shared = "";
    private (OpCode OpCode, Action<ByteBuf> Handler)? _question;

    public TestClient(int port, string folder, string token)
    {
        _secrets = SharedSecrets.LoadOrCreate(folder);
        SignIn = (shared, session) => LoginEncryptedOutbound.Of(new LoginKey(token), AuthProvider.DEVICE_INFO, shared, session);
        Assert.True(_connector.Initialize(new ConnectorOptions("127.0.0.1", port)));
        _connector.OnResponse = Answer;
        On(OpCode.SERVER_HANDSHAKE, new HandshakeInbound(), OnHandshake);
        On(OpCode.PLAYER_LOGIN, Login = new LoginInbound(), _ => { });
        On(OpCode.SERVER_DISCONNECT, new DisconnectInbound(), notice => Kicked = notice.Reason);
    }

    public LoginInbound Login { get; }

    public DisconnectReason? Kicked { get; private set; }

    public string Version { get; init; } = UtilityGame.GetVersion();

    /// <summary>Result of the handshake; null until there is one.</summary>
    public LogicCode? Greeting { get; private set; }

    /// <summary>Whether the client continues its session after a lost connection.</summary>
    public bool IsReconnect { get; init; }

    /// <summary>Creates the login message from the shared secret and the session secret.</summary>
    public Func<string, string, LoginEncryptedOutbound> SignIn { get; init; }

    /// <summary>The login message, as an eavesdropper could record it.</summary>
    public LoginEncryptedOutbound? Sent { get; private set; }

    public bool IsConnected => _connector.IsConnected;

    public void Connect() => _connector.Connect();

    public void On<T>(OpCode opCode, T inbound, Action<T> received) where T : Inbound => _connector.RegisterReceiver(opCode, inbound, received);

    public void Send(OpCode opCode, Outbound request) => _connector.Send(opCode, request);

    /// <summary>Sends a request and passes the response to the callback. Only one request can be pending.</summary>
    public void Ask<T>(OpCode opCode, Outbound request, Action<T> answered) where T : ResultInbound, new()
    {
        _question = (opCode, body => answered(Connector.Read<T>(opCode, body)));
        Send(opCode, request);
    }

    public void Leave() => _connector.CloseGracefully();

    public void Dispose() => _connector.Dispose();

    private bool Answer(OpCode opCode, ByteBuf body)
    {
        if (_question is not { } question || question.OpCode != opCode) return false;
        _question = null;
        question.Handler(body);
        return true;
    }

    private void OnHandshake(HandshakeInbound message)
    {
        if (message.Phase == HandshakePhase.CHALLENGE)
        {
            _shared = _secrets.Secrets[message.SecretId];
            Send(OpCode.SERVER_HANDSHAKE, new HandshakeOutbound(
                SessionProof.AnswerChallenge(_shared, message.ServerTime), message.ServerTime, Version, "test", 0, IsReconnect, "device"));
            return;
        }
        Greeting = message.LogicCode;
        if (message.LogicCode != LogicCode.SUCCESS) return;
        Send(OpCode.PLAYER_LOGIN, Sent = SignIn(_shared, message.SessionSecret));
    }
}
