namespace Eightfold.Server.Tests;

/// <summary>A server with one player, who is connected as soon as it is known what he listens to.</summary>
public abstract class PlayerOnServer : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    protected PlayerOnServer(TimeProvider? clock = null)
    {
        Server = new GameServer(_folder.Options(clock));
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

    /// <summary>Waits for the answer.</summary>
    protected T Ask<T>(OpCode opCode, Outbound? request = null) where T : AbstractLogicCode, new()
    {
        T? answer = null;
        Client.Ask<T>(opCode, request ?? new UnknownOutbound(), given => answer = given);
        StepUntil(() => answer is not null);
        return answer!;
    }

    /// <summary>The same where only counts how it went.</summary>
    protected LogicCode Ask(OpCode opCode, Outbound? request = null) => Ask<LogicCodeInBound>(opCode, request).LogicCode;

    /// <summary>A part of the account as the player gets it.</summary>
    protected T Data<T>(PlayerDataType type) => (T)Ask<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(type)).Data[type];

    /// <summary>On the server, as one request.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(Client.Login.PlayerId)!));
}
