namespace Eightfold.Server.Tests;

/// <summary>Base of tests with a server and one new player, connected by a <see cref="TestClient"/>.</summary>
public abstract class PlayerOnServer : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    /// <param name="day">Date of the login, which is at noon.</param>
    protected PlayerOnServer(string day = "2026-07-08")
    {
        Clock = new SetClock(day);
        Server = new GameServer(_folder.Options(Clock));
        Client = new TestClient(Server.Port, _folder.Path, "somebody");
        Client.Connect();
        _world.StepUntil(() => Client.Login.PlayerId > 0);
    }

    protected GameServer Server { get; }

    /// <summary>Clock of the server.</summary>
    private protected SetClock Clock { get; }

    private protected TestClient Client { get; }

    protected List<string> Complaints => _world.Complaints;

    public void Dispose()
    {
        Client.Dispose();
        Server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    /// <summary>Sends a request and waits for the response.</summary>
    protected T Ask<T>(OpCode opCode, Outbound? request = null) where T : ResultInbound, new()
    {
        T? answer = null;
        Client.Ask<T>(opCode, request ?? new OutboundBuilder(), given => answer = given);
        _world.StepUntil(() => answer is not null);
        return answer!;
    }

    /// <summary>Sends a request and waits for its result code.</summary>
    protected LogicCode Ask(OpCode opCode, Outbound? request = null) => Ask<LogicCodeInBound>(opCode, request).LogicCode;

    /// <summary>Loads a part of the player's account from the server.</summary>
    protected T Data<T>(PlayerDataType type) => (T)Ask<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(type)).Data[type];

    /// <summary>Changes the player's account on the server, in one transaction.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(Client.Login.PlayerId)!));
}
