namespace Eightfold;

/// <summary>Rewards of an event that are claimed step by step, each with its own request.</summary>
public abstract class EventClaim(OpCode opCode, ClaimWire wire)
{
    public OpCode OpCode => opCode;

    public ClaimWire Wire => wire;

    /// <summary>Price of a claim. Most are free. Missed steps may be available again for a video or money.</summary>
    public PaymentMethod PaymentMethod { get; init; }

    /// <summary>Whether unclaimed rewards come by mail when the event is over, because at least some players have paid for them.</summary>
    public virtual bool IsMailedAtEnd { get; init; }

    /// <summary>All steps of this run; empty if the tables don't know it.</summary>
    public abstract IReadOnlyList<IEventStep> Steps(EventContext context);

    public abstract StepState StateOf(object progress, IEventStep step, EventContext context);

    /// <summary>Whether no other step has to be claimed first.</summary>
    public virtual bool IsInTurn(object progress, IEventStep step) => true;

    public virtual IReadOnlyList<Money> Costs(EventContext context) => [];

    /// <summary>Steps that the player can claim now.</summary>
    public virtual IEnumerable<IEventStep> ReadySteps(object progress, EventContext context) =>
        Steps(context).Where(step => StateOf(progress, step, context) == StepState.Ready);

    /// <summary>Price and effect of a claim. The server applies it first, then the client.</summary>
    public AccountChange Take(object progress, IEventStep step, EventContext context) =>
        StateOf(progress, step, context) == StepState.Ready && IsInTurn(progress, step)
            ? new AccountChange(Costs(context), () => Claim(progress, step, context)) : LogicCode.INVALID_INPUT_DATA;

    /// <summary>Whether player actions change the progress.</summary>
    public virtual bool IsCounting => false;

    /// <summary>Counts a player action, on the server.</summary>
    /// <returns><see cref="QuestState.Done"/> if it made a reward available, another state for mere progress, null for neither.</returns>
    public virtual QuestState? Count(object progress, QuestType done, long amount, int target, EventContext context) => null;

    /// <summary>Adapts a player's record to the current tables. Called before anything else uses it.</summary>
    public virtual void Prepare(object progress, EventContext context) { }

    /// <summary>Creates the request that claims a step.</summary>
    public virtual UnknownOutbound CreateRequest(IEventStep step) => Wire.BodyFor(step.Id);

    protected abstract void Claim(object progress, IEventStep step, EventContext context);
}

public enum StepState { NotReached, Ready, Missed, Claimed }

/// <summary>Rewards for days, hours, points or levels. The player's record says which of them are reached.</summary>
public sealed class TrackClaim(OpCode opCode, Loader<EventData<RewardTrack>> rewards, ClaimWire wire) : EventClaim(opCode, wire)
{
    public override IReadOnlyList<IEventStep> Steps(EventContext context) => context.Get(rewards)?.Content.Steps ?? [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((IEventTrack)progress).StateOf((RewardStep)step, context) switch
    {
        StepState.Missed when PaymentMethod != PaymentMethod.Free => StepState.Ready,
        StepState.Ready when PaymentMethod != PaymentMethod.Free => StepState.NotReached,
        var state => state,
    };

    public override bool IsInTurn(object progress, IEventStep step) => ((IEventTrack)progress).IsInTurn(step.Id);

    public override IReadOnlyList<Money> Costs(EventContext context) =>
        PaymentMethod == PaymentMethod.Money && context.Get(rewards) is { } run ? [run.Cost] : [];

    protected override void Claim(object progress, IEventStep step, EventContext context) => ((IEventTrack)progress).Claim(step.Id, context);
}

/// <summary>Event record with a track of rewards.</summary>
public interface IEventTrack
{
    StepState StateOf(RewardStep step, EventContext context);

    void Claim(int id, EventContext context);

    /// <inheritdoc cref="EventClaim.IsInTurn"/>
    bool IsInTurn(int id) => true;
}

/// <summary>Rewards for quests. The server counts their progress while the event runs.</summary>
public sealed class QuestClaim(OpCode opCode, Loader<EventData<EventQuests>> quests, ClaimWire wire) : EventClaim(opCode, wire)
{
    /// <summary>Selects the quests in a record that has several lists of them.</summary>
    public Func<object, IEventQuests> List { get; init; } = static progress => (IEventQuests)progress;

    public override bool IsCounting => true;

    public IReadOnlyList<EventQuestData> Quests(EventContext context) => context.Get(quests)?.Content.AllQuests ?? [];

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => Quests(context);

    public override StepState StateOf(object progress, IEventStep step, EventContext context) => List(progress).QuestProgress.Progress(step.Id).State switch
    {
        QuestState.Done => StepState.Ready,
        QuestState.Claimed => StepState.Claimed,
        _ => StepState.NotReached,
    };

    public override void Prepare(object progress, EventContext context) => List(progress).UpdateQuests(Quests(context));

    public override QuestState? Count(object progress, QuestType done, long amount, int target, EventContext context) =>
        List(progress).QuestProgress.Count(Quests(context), done, amount, target);

    protected override void Claim(object progress, IEventStep step, EventContext context) => List(progress).QuestProgress.Claim(step.Id);
}

/// <summary>Progress in the quests of an event.</summary>
public interface IEventQuests
{
    Dictionary<int, QuestProgress> QuestProgress { get; }

    /// <summary>Adds an entry for each quest that has none: the client relies on all of them being there.</summary>
    void UpdateQuests(IReadOnlyList<EventQuestData> quests)
    {
        foreach (var quest in quests) QuestProgress.TryAdd(quest.Id, new QuestProgress());
    }
}

/// <summary>Event record that changes with each day on which the player logs in.</summary>
public interface IEventDaily
{
    /// <summary>Called when the player is there for the first time on a day of the event.</summary>
    /// <param name="day">Day of the event, from 0 on.</param>
    /// <param name="daysPassed">Days since the last one on which the player was there.</param>
    void BeginDay(int day, int daysPassed);
}
