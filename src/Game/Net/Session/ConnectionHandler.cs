namespace Eightfold;

/// <summary>Handshake, server list, login and registration on one connection.</summary>
public sealed class ConnectionHandler
{
    /// <summary>If fewer seconds than this remain before a shutdown, every notice of the server is shown.</summary>
    private const int MaxRepeatedNoticeSeconds = 360;

    /// <summary>If more seconds than this remain before a shutdown, no notice is shown.</summary>
    private const int MaxNoticeSeconds = 959;

    /// <summary>
    /// Whether the player has logged in during this run. A later connection then continues the session, rather than
    /// starting the game.
    /// </summary>
    private static bool _hasLoggedIn;

    private readonly Connector _connector;
    private readonly SharedSecrets _secrets = SharedSecrets.LoadOrCreate(World.Device.Folders.Settings);

    private string _sharedSecret = "";
    private string _sessionSecret = "";
    private bool _isHandshakeDone;
    private bool _isLoggedIn;
    private bool _isReplaced;
    private bool _hasReRegistered;
    private bool _isNotifiedOfMaintenance;

    public ConnectionHandler(Connector connector)
    {
        _connector = connector;
        connector.RegisterReceiver(OpCode.SERVER_HANDSHAKE, new HandshakeInbound(), OnHandshake);
        connector.RegisterReceiver(OpCode.SERVER_GET_LIST, new ServerListInbound(), OnServerList);
        connector.RegisterReceiver(OpCode.PLAYER_LOGIN_ENCRYPTED, new LoginInbound(), OnLogin);
        connector.RegisterReceiver(OpCode.PLAYER_REGISTER_ENCRYPTED, new LoginInbound(), OnRegister);
        connector.RegisterReceiver(OpCode.SERVER_DISCONNECT, new DisconnectInbound(), OnDisconnectNotice);
        connector.RegisterReceiver(OpCode.SERVER_PREPARE_MAINTAIN, new ServerPrepareMaintainInbound(), OnPrepareMaintain);
        connector.RegisterReceiver((OpCode)Connector.PingCode, new EchoInbound(),
            echo => GameManager.CorrectServerTime(echo.ServerTime, World.Time.WallNow - connector.LastPingTime));
        connector.OnDisconnected += () => _isHandshakeDone = _isLoggedIn = false;
        // Keeps the player's identity until the next login succeeds.
        if (_hasLoggedIn && NetworkController.ConnectionHandler is { } previous)
            (PlayerId, ServerId, LinkedProviders) = (previous.PlayerId, previous.ServerId, previous.LinkedProviders);
    }

    /// <summary>
    /// Whether new connections log in automatically. True as soon as a login was sent, until the player logs out or the
    /// server ends the session.
    /// </summary>
    public static bool LogsInAutomatically
    {
        get;
        set => (field, _hasLoggedIn) = (value, value && _hasLoggedIn);
    }

    /// <summary>Whether the handshake is complete, so that the player can log in.</summary>
    public bool IsHandshakeDone => _isHandshakeDone;

    /// <summary>Whether the player is logged in on this connection.</summary>
    public bool IsLoggedIn => _isHandshakeDone && _isLoggedIn;

    public int ServerId { get; private set; }

    public long PlayerId { get; private set; }

    /// <summary>Available servers. The keys are their ids; the values aren't used.</summary>
    public Dictionary<int, int> Servers { get; private set; } = [];

    /// <summary>Authentication providers linked to the account.</summary>
    public List<AuthProvider> LinkedProviders { get; private set; } = [];

    /// <summary>Whether the account is linked to a provider, so that the player can log in to it on any device.</summary>
    public bool IsLinkedToAnyProvider => IsLinkedTo(AuthProvider.FACEBOOK) || IsLinkedTo(AuthProvider.GOOGLE_PLAY_GAME) || IsLinkedTo(AuthProvider.APPLE);

    public bool IsLinkedTo(AuthProvider provider) => LinkedProviders.Contains(provider);

    public void RequestServerList() => _connector.Send(OpCode.SERVER_GET_LIST);

    /// <summary>Logs in or registers, depending on <see cref="PlayerLocalData.NeedsRegistration"/>.</summary>
    public void LogInOrRegister() =>
        SendLogin(PlayerLocalData.Instance.NeedsRegistration ? OpCode.PLAYER_REGISTER_ENCRYPTED : OpCode.PLAYER_LOGIN_ENCRYPTED);

    /// <summary>Links another authentication provider to the account.</summary>
    public static void LinkProvider(AuthProvider provider, string token, Action onBound) => Requests.Ask<PlayBindAccountInbound>(
        OpCode.PLAYER_BIND_ACCOUNT, new ProofOutbound(provider, token), response =>
        {
            var local = PlayerLocalData.Instance;
            (local.AuthProvider, local.AuthToken) = (response.Provider, token);
            local.Save();
            // A login in the meantime may have added it already.
            if (NetworkController.ConnectionHandler is { } session && !session.IsLinkedTo(provider)) session.LinkedProviders.Add(provider);
            onBound();
        });

    /// <summary>Called when a new connection replaces this one. From then on, this one must not show messages to the player.</summary>
    public void Dispose() => _isReplaced = true;

    private void OnHandshake(HandshakeInbound message)
    {
        if (message.Phase == HandshakePhase.CHALLENGE) AnswerChallenge(message);
        else if (message.LogicCode == LogicCode.SUCCESS) EndHandshake(message);
        else if (message.LogicCode == LogicCode.HANDSHAKE_SERVER_MAINTAIN) EndSession(DisconnectReason.ADMINISTRATOR_KICK);
        else
        {
            if (message.LogicCode == LogicCode.HANDSHAKE_SHARED_SECRET_INVALID)
                Log.Error($"the server has other shared secrets: copy its secrets.json to {World.Device.Folders.Settings}");
            SessionSignals.HandshakeAnswered.Post(message.LogicCode);
        }
    }

    private void AnswerChallenge(HandshakeInbound challenge)
    {
        // Only the challenge proves that the server is there. A tunnel accepts connections even if the server behind it is down.
        SessionSignals.ServerResponded.Post();
        _isHandshakeDone = false;
        if (!_secrets.Secrets.TryGetValue(challenge.SecretId, out var secret))
        {
            Log.Error($"the server asks for shared secret {challenge.SecretId}, which isn't in this device's secrets.json");
            _connector.Disconnect();
            return;
        }
        _sharedSecret = secret;
        var time = challenge.ServerTime > 0 ? challenge.ServerTime : TimeManager.GetLocalTimeSeconds();
        _connector.Send(OpCode.SERVER_HANDSHAKE, new HandshakeOutbound(
            SessionProof.AnswerChallenge(secret, time), time, UtilityGame.GetVersion(), Edition.GetConfig().PackageName,
            (int)GameApp.GetDeviceOs(), _hasLoggedIn, Edition.SupportCode));
    }

    private void EndHandshake(HandshakeInbound message)
    {
        GameManager.SetServerTime(message.ServerTime);
        _sessionSecret = message.SessionSecret;
        _isHandshakeDone = true;
        if (LogsInAutomatically) LogInOrRegister();
        else SessionSignals.HandshakeAnswered.Post(LogicCode.SUCCESS);
    }

    private void SendLogin(OpCode opCode)
    {
        LogsInAutomatically = true;
        var local = PlayerLocalData.Instance;
        var login = Sign(local.AuthProvider, local.AuthToken);
        (login.ServerId, login.AdvertisingId, login.AppsflyerId) = ((short)local.ServerId, GameApp.GetAdvertisingId(), GameApp.GetInstallId());
        var cipher = new DataEncryption(_sessionSecret, _secrets.Salt);
        _connector.Send(opCode, new OutboundBuilder().PutLongString(cipher.Encrypt(Json.Write(login))));
    }

    private LoginEncryptedOutbound Sign(AuthProvider provider, string token) =>
        LoginEncryptedOutbound.Of(new LoginKey(token), provider, _sharedSecret, _sessionSecret);

    private void OnLogin(LoginInbound response)
    {
        // If the server doesn't know the guest account that this device has stored, for example after a reset of the
        // server's data, a new account is registered.
        if (response.LogicCode == LogicCode.PLAYER_NOT_FOUND && !_hasReRegistered && !_hasLoggedIn
            && PlayerLocalData.Instance.AuthProvider == AuthProvider.DEVICE_INFO)
        {
            _hasReRegistered = true;
            SendLogin(OpCode.PLAYER_REGISTER_ENCRYPTED);
            return;
        }
        if (response.IsSuccess)
        {
            PlayerLocalData.Instance.OnLoginSucceeded();
            StoreAccount(response);
        }
        HandleRefusal(response);
        SessionSignals.LoginAnswered.Post(response.LogicCode);
    }

    private void OnRegister(LoginInbound response)
    {
        if (response.IsSuccess)
        {
            PlayerLocalData.Instance.NeedsRegistration = false;
            StoreAccount(response);
        }
        HandleRefusal(response);
        // A registration in place of a failed login counts as the login.
        (_hasReRegistered ? SessionSignals.LoginAnswered : SessionSignals.RegistrationAnswered).Post(response.LogicCode);
    }

    /// <summary>
    /// Stores the account data after a login or registration. A guest who registers again on the same device gets the
    /// existing account.
    /// </summary>
    private void StoreAccount(LoginInbound response)
    {
        PlayerId = response.PlayerId;
        ServerId = response.ServerId;
        LinkedProviders = [.. response.LinkedProviders];
        _isLoggedIn = _hasLoggedIn = true;
        var (local, requests) = (PlayerLocalData.Instance, NetworkController.Instance.Requests);
        requests.Restore(local.UnconfirmedRequests.Where(request => request.Player == PlayerId));
        local.UnconfirmedRequests.RemoveAll(request => request.Player == PlayerId && !Requests.IsBattleEnd(request));
        local.LastLoginServerId = response.ServerId;
        local.Save();
        requests.SendPending(_connector);
    }

    /// <summary>
    /// Handles a refused login. If the account has moved to another host, the next connection goes there without an
    /// error message. If the account no longer exists, the game returns to the title screen.
    /// </summary>
    private void HandleRefusal(LoginInbound response)
    {
        if (response.LogicCode == LogicCode.AUTH_ACCOUNT_LOCATION_ABUSED)
        {
            NetworkController.Instance.NetworkConfig.HostName = response.Host;
            _connector.Disconnect();
        }
        else if (response.LogicCode == LogicCode.PLAYER_NOT_FOUND)
        {
            // The player may just have deleted the account.
            if (!NetworkController.Instance.Requests.CompleteAsSuccess(OpCode.DELETE_ACCOUNT))
                SessionSignals.RequestRefused.Post(new(response.LogicCode, SceneHelper.ReturnToTitle));
        }
        else if (!response.IsSuccess) SessionSignals.RequestRefused.Post(new(response.LogicCode));
    }

    private void OnServerList(ServerListInbound response)
    {
        if (response.IsSuccess)
        {
            Servers = response.ServerList;
            var local = PlayerLocalData.Instance;
            if (local.ServerId < 0) local.ServerId = response.DefaultServerId;
        }
        SessionSignals.ServerListReceived.Post(response.LogicCode);
    }

    private void OnDisconnectNotice(DisconnectInbound notice)
    {
        // For all other reasons, reconnecting is enough.
        if (notice.Reason is DisconnectReason.INCOMPATIBLE_VERSION or DisconnectReason.ANOTHER_DEVICE_LOGIN
            or DisconnectReason.ADMINISTRATOR_KICK or DisconnectReason.BLOCKED_USER or DisconnectReason.MAINTAINANCE)
            EndSession(notice.Reason);
    }

    private void EndSession(DisconnectReason reason)
    {
        if (_isReplaced) return;
        LogsInAutomatically = false;
        NetworkController.Instance.ReconnectController.StopReconnect();
        SessionSignals.DisconnectedByServer.Post(reason);
    }

    /// <summary>Announces a shutdown of the server: only once while it is some minutes away, and at each notice when it is close.</summary>
    private void OnPrepareMaintain(ServerPrepareMaintainInbound notice)
    {
        var seconds = notice.SecondsUntilShutdown;
        var isDue = seconds < MaxRepeatedNoticeSeconds || (seconds <= MaxNoticeSeconds && !_isNotifiedOfMaintenance);
        if (seconds < 1 || !isDue) return;
        // Delayed to the full minute. The timer doesn't depend on the scene, so the notice also appears during a battle.
        NetworkController.Instance.After(Wait.RealSeconds(seconds % 60), () =>
        {
            _isNotifiedOfMaintenance = true;
            SessionSignals.MaintenanceAnnounced.Post(seconds / 60);
        });
    }

    /// <summary>
    /// Proof of identity for linking a provider. Signed when it is sent, because the signature depends on the
    /// connection's session secret.
    /// </summary>
    private sealed class ProofOutbound(AuthProvider provider, string token) : Outbound
    {
        public void Serialize(ByteBuf buffer) => NetworkController.ConnectionHandler!.Sign(provider, token).Serialize(buffer);
    }
}
