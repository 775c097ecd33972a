namespace Eightfold;

/// <summary>
/// The session with the game server, for the whole run. With every connection come new handlers: reach them through
/// the static properties each time.
/// </summary>
public sealed partial class NetworkController : SingletonMonoDontDestroy<NetworkController>
{
    public ReconnectController ReconnectController { get; private set; } = null!;

    /// <summary>The current connection, or null.</summary>
    public Connector? Connector { get; private set; }

    /// <summary>Connects; <paramref name="alreadyConnected"/> is told when that has happened or begun before.</summary>
    public void Connect(Action? alreadyConnected = null) => throw new NotImplementedException();

    public void Disconnect() => throw new NotImplementedException();

    /// <summary>
    /// Sends a request of a logged-in player and covers the screen until its answer is there. Without a connection it
    /// waits for the next login; when nothing comes, the player is asked to retry or quit.
    /// </summary>
    public void TryResend(OpCode opCode, Outbound outbound) => throw new NotImplementedException();
}
