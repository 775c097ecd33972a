namespace Eightfold.Server.Tests;

/// <summary>Base of tests with a server and one new player, connected by a <see cref="TestClient"/>.</summary>
public abstract class ServerTestBase : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    /// <param name="day">Date of the login, which is at noon.</param>
    protected ServerTestBase(string day = "2026-07-08")
    {
        Clock = new ManualClock(day);
        Server = new GameServer(_folder.Options(Clock));
        Client = new TestClient(Server.GamePort, _folder.Path, "somebody");
        Client.Connect();
        _world.StepUntil(() => Client.Login.PlayerId > 0);
    }

    protected GameServer Server { get; }

    /// <summary>Clock of the server.</summary>
    private protected ManualClock Clock { get; }

    private protected TestClient Client { get; }

    protected List<string> Complaints => _world.LoggedProblems;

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
        T? result = null;
        Client.Ask<T>(opCode, request ?? new OutboundBuilder(), response => result = response);
        _world.StepUntil(() => result is not null);
        return result!;
    }

    /// <summary>Sends a request and waits for its result code.</summary>
    protected LogicCode Ask(OpCode opCode, Outbound? request = null) => Ask<LogicCodeInBound>(opCode, request).LogicCode;

    /// <summary>Loads a part of the player's account from the server.</summary>
    protected T FetchData<T>(PlayerDataType type) => (T)Ask<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(type)).Data[type];

    /// <summary>Changes the player's account on the server, in one transaction.</summary>
    protected void ChangeAccount(Action<Account> change) => Server.Accounts.RunAndSave(() => change(Server.Accounts.Open(Client.Login.PlayerId)!));
}
