namespace Eightfold;

/// <summary>What an event gives step by step, each of them on a request of its own.</summary>
public abstract class EventClaim(OpCode opCode, IdWidth width)
{
    public OpCode OpCode => opCode;

    public IdWidth Width => width;

    /// <summary>All that this run has to give; nothing where the tables don't know it.</summary>
    public abstract IReadOnlyList<IEventStep> Steps(EventMoment now);

    /// <summary>The same of what this player can claim now.</summary>
    public IEnumerable<IEventStep> Ready(object standing, EventMoment now) => Steps(now).Where(step => CanClaim(standing, step, now));

    public abstract void Claim(object standing, int id);

    /// <summary>Brings a player's record up to the tables, before anything is asked of it.</summary>
    public virtual void Prepare(object standing, EventMoment now) { }

    protected abstract bool CanClaim(object standing, IEventStep step, EventMoment now);
}

/// <summary>Something that an event gives once.</summary>
public interface IEventStep
{
    int Id { get; }

    List<Resource> Rewards { get; }
}

/// <summary>Rewards for days, hours, points or levels; the record says which of them the player has reached.</summary>
public sealed class TrackClaim(OpCode opCode, Loader<EventData<RewardTrack>> rewards, IdWidth width = IdWidth.Byte) : EventClaim(opCode, width)
{
    public override IReadOnlyList<IEventStep> Steps(EventMoment now) =>
        now.Tables.Get<EventData<RewardTrack>>(rewards.Path)!.GetEventCollection(now.Run.DataId)?.Content.Steps ?? [];

    public override void Claim(object standing, int id) => ((IEventTrack)standing).Claim(id);

    protected override bool CanClaim(object standing, IEventStep step, EventMoment now) => ((IEventTrack)standing).CanClaim((RewardStep)step, now);
}

/// <summary>How a player stands on the way of an event's rewards.</summary>
public interface IEventTrack
{
    bool CanClaim(RewardStep step, EventMoment now);

    void Claim(int id);

    /// <summary>The player is there on a day of the event, for the first time.</summary>
    void BeginDay(int day) { }
}

/// <summary>Rewards for quests, which the server counts while the event runs.</summary>
public sealed class QuestClaim(OpCode opCode, Loader<EventData<EventQuests>> quests, IdWidth width = IdWidth.Short) : EventClaim(opCode, width)
{
    public IReadOnlyList<EventQuestData> Quests(EventMoment now) =>
        now.Tables.Get<EventData<EventQuests>>(quests.Path)!.GetEventCollection(now.Run.DataId)?.Content.AllQuests ?? [];

    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => Quests(now);

    public override void Claim(object standing, int id) => ((IEventQuests)standing).QuestProgress.Claim(id);

    /// <summary>Every quest has its entry: the client counts them.</summary>
    public override void Prepare(object standing, EventMoment now)
    {
        foreach (var quest in Steps(now))
            if (!((IEventQuests)standing).QuestProgress.ContainsKey(quest.Id))
                ((IEventQuests)standing).QuestProgress[quest.Id] = new QuestProgress();
    }

    protected override bool CanClaim(object standing, IEventStep step, EventMoment now) =>
        ((IEventQuests)standing).QuestProgress.Progress(step.Id).State == QuestState.Done;
}

/// <summary>How far the quests of an event have come.</summary>
public interface IEventQuests
{
    Dictionary<int, QuestProgress> QuestProgress { get; }
}
