namespace Eightfold.Server;

/// <summary>
/// Base class for the server side of a feature: its operations, and its parts of the account. All methods are called
/// one at a time, so no locks are needed.
/// </summary>
public abstract class Feature
{
    protected internal GameServer Server { get; internal set; } = null!;

    internal Dictionary<int, Operation> Operations { get; } = [];

    internal Dictionary<PlayerDataType, Action<Request>> AccountParts { get; } = [];

    /// <summary>Initialises a new account. Only needed if the default values of its records aren't enough.</summary>
    protected internal virtual void InitializeAccount(Account account) { }

    /// <summary>Called before the first request of a day, to reset daily limits.</summary>
    protected internal virtual void BeginDay(Account account) { }

    /// <summary>Grants the rewards of past seasons, and resets their records.</summary>
    /// <param name="currentMode">
    /// Mode of the player's current battle; null if there is none. The season of that mode doesn't end yet, since a
    /// battle that began in time counts.
    /// </param>
    protected internal virtual void EndSeasons(Account account, TypeMode? currentMode) { }

    /// <summary>
    /// Called after the player has started the game, but not after a reconnect. Abandons anything that was in progress,
    /// such as a battle.
    /// </summary>
    protected internal virtual void OnGameStarted(Account account) { }

    /// <summary>Called when the player comes online, also after a reconnect.</summary>
    protected internal virtual void OnLoggedIn(Account account) { }

    /// <summary>Called when the player goes offline, for any reason.</summary>
    protected internal virtual void OnLoggedOut(Account account) { }

    /// <summary>Called before an account is deleted, to remove it from the records of others.</summary>
    protected internal virtual void OnAccountDeleting(Account account) { }

    /// <summary>Called for each player action that can count for quests, events or statistics.</summary>
    protected internal virtual void OnAction(Account account, QuestType action, long amount, int target) { }

    /// <summary>Called for a new connection, before its first message.</summary>
    protected internal virtual void OnConnected(Session session) { }

    /// <summary>Registers an operation for logged-in players. The result code is sent before the data that it writes into the answer.</summary>
    protected void On(OpCode opCode, Func<Request, LogicCode> handle) =>
        Operations.Add((int)opCode, new Operation(handle, NeedsLogin: true, HasLogicCode: true));

    /// <summary>Registers an operation that needs no login.</summary>
    protected void OnAnonymous(OpCode opCode, Func<Request, LogicCode> handle) =>
        Operations.Add((int)opCode, new Operation(handle, NeedsLogin: false, HasLogicCode: true));

    /// <summary>Registers a message that belongs to the connection itself and has no result code in its answer.</summary>
    protected void RegisterConnectionMessage(int opCode, Action<Request> handle) =>
        Operations.Add(opCode, new Operation(request =>
        {
            handle(request);
            return LogicCode.SUCCESS;
        }, NeedsLogin: false, HasLogicCode: false));

    /// <summary>Registers a part of the account that is sent exactly as it is stored.</summary>
    protected void RegisterPart<T>(PlayerDataType type) where T : class, new() =>
        RegisterPart(type, request => request.Answer.PutJson(request.Account.Get<T>()));

    /// <summary>Registers a part of the account that is written by a custom method.</summary>
    protected void RegisterPart(PlayerDataType type, Action<Request> write) => AccountParts.Add(type, write);
}

internal sealed record Operation(Func<Request, LogicCode> Handle, bool NeedsLogin, bool HasLogicCode);
