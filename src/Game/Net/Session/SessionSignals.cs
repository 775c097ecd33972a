namespace Eightfold;

/// <summary>The way from the start of the program to an account, and back after a lost connection.</summary>
public static class SessionSignals
{
    /// <summary>The environment that players are meant to use.</summary>
    public static readonly Signal<RemoteServerType> GetDefaultServerType = new();
    public static readonly Signal ChangeServer = new();
    public static readonly Signal FindServer = new();
    public static readonly Signal ConnectToServer = new();

    /// <summary>Connected, see <see cref="RemoteConfigHandler.CurrentServer"/>.</summary>
    public static readonly Signal GetRemoteDataWithCurrentServer = new();

    /// <summary>The connection that was lost is back.</summary>
    public static readonly Signal ConnectedSuccess = new();
    public static readonly Signal<LogicCode> OnHandshakeResult = new();
    public static readonly Signal<LogicCode> GetServerList = new();
    public static readonly Signal<LogicCode> Login = new();
    public static readonly Signal<LogicCode> Register = new();
    public static readonly Signal LogOut = new();

    /// <summary>The player waits for an answer; or, false, for none any more.</summary>
    public static readonly Signal<bool> Await = new();

    /// <summary>The server doesn't do what the player has asked for.</summary>
    public static readonly Signal<Refusal> Refused = new();

    /// <summary>The server may have done what was asked, but what came of it can't be read: only the account tells.</summary>
    public static readonly Signal Unread = new();

    /// <summary>It doesn't go on by itself.</summary>
    public static readonly Signal<Trouble> Stuck = new();

    /// <summary>The page of this address is to be read, and no program here shows it.</summary>
    public static readonly Signal<string> NoBrowser = new();

    /// <summary>A new connection is being made.</summary>
    public static readonly Signal ConnectionLost = new();

    /// <summary>The server has ended it, and doesn't want the player back now.</summary>
    public static readonly Signal<DisconnectReason> SentAway = new();

    /// <summary>In so many minutes nobody can play.</summary>
    public static readonly Signal<int> MaintenanceNears = new();

    /// <summary>Something has changed on the server's side.</summary>
    public static readonly Signal<ServerNoticeInbound> Notice = new();

    /// <summary>Somebody has said something.</summary>
    public static readonly Signal<ChatInbound> Chat = new();
}

/// <param name="Read">Called once the player knows it.</param>
/// <param name="AskAgain">Nothing was done, and perhaps it will be later: he may choose this instead.</param>
public readonly record struct Refusal(LogicCode Reason, Action? Read = null, Action? AskAgain = null);

/// <param name="Text">As the player reads it.</param>
/// <param name="Answer">What he can do about it.</param>
public readonly record struct Trouble(string Text, Action? Answer = null);
