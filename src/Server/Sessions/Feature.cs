namespace Eightfold.Server;

/// <summary>
/// The server's side of one feature: its operations and its parts of the account. All of it runs in one place, one
/// after the other.
/// </summary>
public abstract class Feature
{
    protected internal GameServer Server { get; internal set; } = null!;

    internal Dictionary<int, Operation> Operations { get; } = [];

    internal Dictionary<PlayerDataType, Action<Request>> Blocks { get; } = [];

    /// <summary>Gives a new account what its records don't begin with.</summary>
    protected internal virtual void Prepare(Account account) { }

    /// <summary>The first request of a day: what is counted by the day begins anew.</summary>
    protected internal virtual void BeginDay(Account account) { }

    /// <summary>Seasons that are over are paid, and their records begin anew.</summary>
    /// <param name="fighting">Where he still fights: that season waits for him, since what was begun in time counts. Null in peace.</param>
    protected internal virtual void EndSeasons(Account account, TypeMode? fighting) { }

    /// <summary>Somebody has started the game: whatever he was in the middle of, he has left. Who only lost the connection goes on.</summary>
    protected internal virtual void Start(Account account) { }

    /// <summary>He is there from now on, also after the connection was lost.</summary>
    protected internal virtual void Enter(Account account) { }

    /// <summary>He is gone, for whatever reason.</summary>
    protected internal virtual void Leave(Account account) { }

    /// <summary>His account is being deleted: nobody else keeps a place for him.</summary>
    protected internal virtual void Vanish(Account account) { }

    /// <summary>A player has done something that quests ask for.</summary>
    protected internal virtual void Count(Account account, QuestType done, long amount, int target) { }

    /// <summary>Somebody connected and has said nothing yet.</summary>
    protected internal virtual void Greet(Session session) { }

    /// <summary>An operation of logged-in players; its result code goes before what it wrote into the answer.</summary>
    protected void On(OpCode opCode, Func<Request, LogicCode> handle) =>
        Operations.Add((int)opCode, new Operation(handle, NeedsLogin: true, HasLogicCode: true));

    /// <summary>The same before the login.</summary>
    protected void OnAnybody(OpCode opCode, Func<Request, LogicCode> handle) =>
        Operations.Add((int)opCode, new Operation(handle, NeedsLogin: false, HasLogicCode: true));

    /// <summary>The few messages of the connection itself, which carry no result code.</summary>
    protected void OnConnection(int opCode, Action<Request> handle) =>
        Operations.Add(opCode, new Operation(request =>
        {
            handle(request);
            return LogicCode.SUCCESS;
        }, NeedsLogin: false, HasLogicCode: false));

    /// <summary>A part of the account that the client keeps as the same record.</summary>
    protected void Sends<T>(PlayerDataType type) where T : class, new() =>
        Sends(type, request => request.Answer.PutJson(request.Account.Get<T>()));

    /// <summary>A part that is put together when it is asked for.</summary>
    protected void Sends(PlayerDataType type, Action<Request> write) => Blocks.Add(type, write);
}

internal sealed record Operation(Func<Request, LogicCode> Handle, bool NeedsLogin, bool HasLogicCode);
