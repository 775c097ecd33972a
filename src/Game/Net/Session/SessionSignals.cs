namespace Eightfold;

/// <summary>Events of connecting, logging in, and losing the connection.</summary>
public static class SessionSignals
{
    /// <summary>The list of server environments was loaded. Passes the default one.</summary>
    public static readonly Signal<EnvironmentType> EnvironmentsLoaded = new();
    public static readonly Signal EnvironmentChanging = new();
    public static readonly Signal SearchingHost = new();
    public static readonly Signal Connecting = new();

    /// <summary>A game server of the environment <see cref="RemoteConfigHandler.CurrentEnvironment"/> has responded, so the connection works.</summary>
    public static readonly Signal ServerResponded = new();

    /// <summary>A lost connection was restored.</summary>
    public static readonly Signal Reconnected = new();
    public static readonly Signal<LogicCode> HandshakeAnswered = new();
    public static readonly Signal<LogicCode> ServerListReceived = new();
    public static readonly Signal<LogicCode> LoginAnswered = new();
    public static readonly Signal<LogicCode> RegistrationAnswered = new();

    /// <summary>The login screen has to be shown, because the player has logged out or is connected already.</summary>
    public static readonly Signal LoginRequired = new();

    /// <summary>True if input should be blocked until the server responds, and false when it no longer should.</summary>
    public static readonly Signal<bool> InputBlocked = new();

    /// <summary>The server has refused a request of the player.</summary>
    public static readonly Signal<RequestRefusal> RequestRefused = new();

    /// <summary>A response can't be read. The request may have succeeded, so the account has to be reloaded.</summary>
    public static readonly Signal ResponseUnreadable = new();

    /// <summary>Connecting or loading has failed, and the player has to decide what to do.</summary>
    public static readonly Signal<ConnectionProblem> ConnectionFailed = new();

    /// <summary>A web page can't be opened, because the device has no browser. Passes the address.</summary>
    public static readonly Signal<string> BrowserMissing = new();

    /// <summary>The connection was lost, and the game tries to reconnect.</summary>
    public static readonly Signal ConnectionLost = new();

    /// <summary>The server has ended the connection, and the client must not reconnect automatically.</summary>
    public static readonly Signal<DisconnectReason> DisconnectedByServer = new();

    /// <summary>The server will shut down for maintenance. Passes the remaining minutes.</summary>
    public static readonly Signal<int> MaintenanceAnnounced = new();

    /// <summary>The server has announced that some of its data has changed.</summary>
    public static readonly Signal<ServerNoticeInbound> ServerNotified = new();

    /// <summary>A chat message has arrived.</summary>
    public static readonly Signal<ChatInbound> ChatReceived = new();
}

/// <summary>Request that the server has refused.</summary>
/// <param name="OnClosed">Called after the player has closed the error message.</param>
/// <param name="Retry">Sends the request again, if that can help. The player can choose this instead of closing the message.</param>
public readonly record struct RequestRefusal(LogicCode Reason, Action? OnClosed = null, Action? Retry = null);

/// <summary>Error that keeps the game from connecting or loading.</summary>
/// <param name="Text">Localized error message.</param>
/// <param name="OnConfirmed">Action when the player confirms the message, such as a retry; null for none.</param>
public readonly record struct ConnectionProblem(string Text, Action? OnConfirmed = null);
