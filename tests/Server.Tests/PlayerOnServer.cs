namespace Eightfold.Server.Tests;

/// <summary>A server with one player, who has just come.</summary>
public abstract class PlayerOnServer : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    /// <param name="day">He comes at noon.</param>
    protected PlayerOnServer(string day = "2026-07-08")
    {
        Clock = new SetClock(day);
        Server = new GameServer(_folder.Options(Clock));
        Client = new TestClient(Server.Port, _folder.Path, "somebody");
        Client.Connect();
        _world.StepUntil(() => Client.Login.PlayerId > 0);
    }

    protected GameServer Server { get; }

    /// <summary>The server's.</summary>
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

    /// <summary>Waits for the answer.</summary>
    protected T Ask<T>(OpCode opCode, Outbound? request = null) where T : ResultInbound, new()
    {
        T? answer = null;
        Client.Ask<T>(opCode, request ?? new OutboundBuilder(), given => answer = given);
        _world.StepUntil(() => answer is not null);
        return answer!;
    }

    /// <summary>The same where only counts how it went.</summary>
    protected LogicCode Ask(OpCode opCode, Outbound? request = null) => Ask<LogicCodeInBound>(opCode, request).LogicCode;

    /// <summary>A part of the account as the player gets it.</summary>
    protected T Data<T>(PlayerDataType type) => (T)Ask<PlayerDataInbound>(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(type)).Data[type];

    /// <summary>On the server, as one request.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(Client.Login.PlayerId)!));
}
