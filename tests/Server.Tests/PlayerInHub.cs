namespace Eightfold.Server.Tests;

/// <summary>Base of tests with the game's client and a local server. The player is logged in, and hub screens can be opened.</summary>
public abstract class PlayerInHub : RealClient
{
    protected PlayerInHub()
    {
        Server = Serve();
        Begin();
        OpenCanvas();
    }

    protected GameServer Server { get; }

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>Changes the player's account on the server.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
}
