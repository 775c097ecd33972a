namespace Eightfold;

/// <summary>What an event gives step by step, each of them on a request of its own.</summary>
public abstract class EventClaim(OpCode opCode, ClaimWire wire)
{
    public OpCode OpCode => opCode;

    public ClaimWire Wire => wire;

    /// <summary>Most is free. What was missed can be there once more, for a video or for money.</summary>
    public PurchaseRoad Road { get; init; }

    /// <summary>Money was paid for it, at least by some: what nobody has fetched when the event is over comes by mail.</summary>
    public virtual bool IsKept { get; init; }

    /// <summary>All that this run has to give; nothing where the tables don't know it.</summary>
    public abstract IReadOnlyList<IEventStep> Steps(EventMoment now);

    public abstract StepState StateOf(object standing, IEventStep step, EventMoment now);

    /// <summary>Whether no other step has to be claimed before.</summary>
    public virtual bool IsInTurn(object standing, IEventStep step) => true;

    public virtual IReadOnlyList<Money> Costs(EventMoment now) => [];

    /// <summary>What waits for this player.</summary>
    public virtual IEnumerable<IEventStep> Ready(object standing, EventMoment now) => Steps(now).Where(step => StateOf(standing, step, now) == StepState.Ready);

    /// <summary>What a claim takes, and what it does to the record: the server settles it, and then the client.</summary>
    public Deal Take(object standing, IEventStep step, EventMoment now) => StateOf(standing, step, now) == StepState.Ready && IsInTurn(standing, step)
        ? new Deal(Costs(now), () => Claim(standing, step, now)) : LogicCode.INVALID_INPUT_DATA;

    /// <summary>It changes with what players do.</summary>
    public virtual bool IsCounting => false;

    /// <summary>The server counts what a player has done.</summary>
    /// <returns>Whether that brought him on, or even to a reward; null for neither.</returns>
    public virtual QuestState? Count(object standing, QuestType done, long amount, int target, EventMoment now) => null;

    /// <summary>Brings a player's record up to the tables, before anything is asked of it.</summary>
    public virtual void Prepare(object standing, EventMoment now) { }

    /// <summary>How the server is asked for it.</summary>
    public virtual UnknownOutbound Ask(IEventStep step) => Wire.Ask(step.Id);

    protected abstract void Claim(object standing, IEventStep step, EventMoment now);
}

public enum StepState { Later, Ready, Missed, Claimed }

/// <summary>Rewards for days, hours, points or levels; the record says which of them the player has reached.</summary>
public sealed class TrackClaim(OpCode opCode, Loader<EventData<RewardTrack>> rewards, ClaimWire wire) : EventClaim(opCode, wire)
{
    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => now.Get(rewards)?.Content.Steps ?? [];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now) => ((IEventTrack)standing).StateOf((RewardStep)step, now) switch
    {
        StepState.Missed when Road != PurchaseRoad.Free => StepState.Ready,
        StepState.Ready when Road != PurchaseRoad.Free => StepState.Later,
        var state => state,
    };

    public override bool IsInTurn(object standing, IEventStep step) => ((IEventTrack)standing).IsInTurn(step.Id);

    public override IReadOnlyList<Money> Costs(EventMoment now) => Road == PurchaseRoad.Money && now.Get(rewards) is { } run ? [run.Cost] : [];

    protected override void Claim(object standing, IEventStep step, EventMoment now) => ((IEventTrack)standing).Claim(step.Id, now);
}

/// <summary>How a player stands on the way of an event's rewards.</summary>
public interface IEventTrack
{
    StepState StateOf(RewardStep step, EventMoment now);

    void Claim(int id, EventMoment now);

    /// <inheritdoc cref="EventClaim.IsInTurn"/>
    bool IsInTurn(int id) => true;
}

/// <summary>Rewards for quests, which the server counts while the event runs.</summary>
public sealed class QuestClaim(OpCode opCode, Loader<EventData<EventQuests>> quests, ClaimWire wire) : EventClaim(opCode, wire)
{
    /// <summary>Where they stand in the player's record, if that has several lists of quests.</summary>
    public Func<object, IEventQuests> List { get; init; } = static standing => (IEventQuests)standing;

    public override bool IsCounting => true;

    public IReadOnlyList<EventQuestData> Quests(EventMoment now) => now.Get(quests)?.Content.AllQuests ?? [];

    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => Quests(now);

    public override StepState StateOf(object standing, IEventStep step, EventMoment now) => List(standing).QuestProgress.Progress(step.Id).State switch
    {
        QuestState.Done => StepState.Ready,
        QuestState.Claimed => StepState.Claimed,
        _ => StepState.Later,
    };

    public override void Prepare(object standing, EventMoment now) => List(standing).Take(Quests(now));

    public override QuestState? Count(object standing, QuestType done, long amount, int target, EventMoment now) =>
        List(standing).QuestProgress.Count(Quests(now), done, amount, target);

    protected override void Claim(object standing, IEventStep step, EventMoment now) => List(standing).QuestProgress.Claim(step.Id);
}

/// <summary>How far the quests of an event have come.</summary>
public interface IEventQuests
{
    Dictionary<int, QuestProgress> QuestProgress { get; }

    /// <summary>Every quest that is asked of the player has its entry: the client counts them.</summary>
    void Take(IReadOnlyList<EventQuestData> quests)
    {
        foreach (var quest in quests) QuestProgress.TryAdd(quest.Id, new QuestProgress());
    }
}

/// <summary>A record that changes with the days on which its player comes.</summary>
public interface IEventDaily
{
    /// <summary>He is there on a day of the event, for the first time.</summary>
    /// <param name="day">Of the event, from 0 on.</param>
    /// <param name="passed">How many days it is after the one on which he came before.</param>
    void BeginDay(int day, int passed);
}
