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
}
