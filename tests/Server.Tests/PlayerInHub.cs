namespace Eightfold.Server.Tests;

/// <summary>The game's own session on a server of its own, where screens can be opened.</summary>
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

    /// <summary>The account, where it is kept.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
}
