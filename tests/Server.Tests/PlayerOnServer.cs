namespace Eightfold.Server.Tests;

/// <summary>A server with one player, who is connected as soon as it is known what he listens to.</summary>
public abstract class PlayerOnServer : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    protected PlayerOnServer(TimeProvider? clock = null)
    {
        Server = new GameServer(new ServerOptions(_folder.Path, TestWorld.ContentFolder) { Clock = clock ?? TimeProvider.System });
        Client = new TestClient(Server.Port, _folder.Path, "somebody");
    }

    protected GameServer Server { get; }

    private protected TestClient Client { get; }

    protected List<string> Complaints => _world.Complaints;

    public void Dispose()
    {
        Client.Dispose();
        Server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    protected void Connect()
    {
        Client.Connect();
        StepUntil(() => Client.Login.PlayerId > 0);
    }

    protected void StepUntil(Func<bool> isThere) => _world.StepUntil(isThere);

    /// <summary>On the server, as one request.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(Client.Login.PlayerId)!));
}
