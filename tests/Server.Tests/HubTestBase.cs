namespace Eightfold.Server.Tests;

/// <summary>Base of tests with the game's client and a local server. The player is logged in, and hub screens can be opened.</summary>
public abstract class HubTestBase : ClientServerTestBase
{
    protected HubTestBase()
    {
        Server = StartServer();
        LogIn();
        CreateMenuCanvas();
    }

    protected GameServer Server { get; }

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>Changes the player's account on the server.</summary>
    protected void ChangeAccount(Action<Account> change) =>
        Server.Accounts.RunAndSave(() => change(Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
}
