namespace Eightfold;

/// <summary>Rewards of an event that are claimed step by step, each with its own request.</summary>
public abstract class EventClaim(OpCode opCode, ClaimFormat messageFormat)
{
    public OpCode OpCode => opCode;

    public ClaimFormat MessageFormat => messageFormat;

    /// <summary>
    /// Payment method of a claim. Most claims are free. For some events, missed steps can be claimed later for watching
    /// an ad or for money.
    /// </summary>
    public PaymentMethod PaymentMethod { get; init; }

    /// <summary>Whether unclaimed rewards are sent by mail when the event ends. Applies to rewards that players may have paid for.</summary>
    public virtual bool IsMailedAtEnd { get; init; }

    /// <summary>Returns all steps of the current run; empty if the tables have no content for it.</summary>
    public abstract IReadOnlyList<IEventStep> Steps(EventContext context);

    public abstract StepState StateOf(object progress, IEventStep step, EventContext context);

    /// <summary>Whether all steps that must be claimed before this one have been claimed.</summary>
    public virtual bool ArePreviousStepsClaimed(object progress, IEventStep step) => true;

    public virtual IReadOnlyList<Money> Costs(EventContext context) => [];

    /// <summary>Returns the steps that the player can claim now.</summary>
    public virtual IEnumerable<IEventStep> ReadySteps(object progress, EventContext context) =>
        Steps(context).Where(step => StateOf(progress, step, context) == StepState.Ready);

    /// <summary>
    /// Returns the price and effect of claiming a step, or the reason for a refusal. The server applies the change
    /// first, then the client.
    /// </summary>
    public AccountChange ClaimStep(object progress, IEventStep step, EventContext context) =>
        StateOf(progress, step, context) == StepState.Ready && ArePreviousStepsClaimed(progress, step)
            ? new AccountChange(Costs(context), () => ApplyClaim(progress, step, context)) : LogicCode.INVALID_INPUT_DATA;

    /// <summary>Whether player actions must be reported to <see cref="CountAction"/>.</summary>
    public virtual bool CountsActions => false;

    /// <summary>Counts a player action, on the server.</summary>
    /// <returns><see cref="QuestState.Done"/> if it made a reward available, another state for mere progress, null for neither.</returns>
    public virtual QuestState? CountAction(object progress, QuestType actionType, long amount, int targetId, EventContext context) => null;

    /// <summary>Adapts a player's record to the current tables. Called before any other use of the record.</summary>
    public virtual void Prepare(object progress, EventContext context) { }

    /// <summary>Creates the request that claims a step.</summary>
    public virtual OutboundBuilder CreateRequest(IEventStep step) => MessageFormat.BodyFor(step.Id);

    protected abstract void ApplyClaim(object progress, IEventStep step, EventContext context);
}

/// <summary>State of an event's step. A missed step can only be claimed for an ad or for money, if at all.</summary>
public enum StepState { NotReached, Ready, Missed, Claimed }

/// <summary>Rewards for days, hours, points or levels. The player's record determines which of them are reached.</summary>
public sealed class TrackClaim(OpCode opCode, AssetPath<EventData<RewardTrack>> rewards, ClaimFormat messageFormat) : EventClaim(opCode, messageFormat)
{
    public override IReadOnlyList<IEventStep> Steps(EventContext context) => context.Get(rewards)?.Content.Steps ?? [];

    /// <summary>Returns the text key of this run's own title; null if it has none.</summary>
    public string? GetTitleKey(EventContext context) => context.Get(rewards)?.TitleKey is { Length: > 0 } key ? key : null;

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((IEventTrack)progress).StateOf((RewardStep)step, context) switch
    {
        StepState.Missed when PaymentMethod != PaymentMethod.Free => StepState.Ready,
        StepState.Ready when PaymentMethod != PaymentMethod.Free => StepState.NotReached,
        var state => state,
    };

    public override bool ArePreviousStepsClaimed(object progress, IEventStep step) => ((IEventTrack)progress).ArePreviousStepsClaimed(step.Id);

    public override IReadOnlyList<Money> Costs(EventContext context) =>
        PaymentMethod == PaymentMethod.GameCurrency && context.Get(rewards) is { } run ? [run.Cost] : [];

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => ((IEventTrack)progress).Claim(step.Id, context);
}

/// <summary>Event record with a track of rewards.</summary>
public interface IEventTrack
{
    StepState StateOf(RewardStep step, EventContext context);

    void Claim(int id, EventContext context);

    /// <inheritdoc cref="EventClaim.ArePreviousStepsClaimed"/>
    bool ArePreviousStepsClaimed(int id) => true;
}

/// <summary>Rewards for quests. The server tracks the quests while the event runs.</summary>
public sealed class QuestClaim(OpCode opCode, AssetPath<EventData<EventQuests>> quests, ClaimFormat messageFormat) : EventClaim(opCode, messageFormat)
{
    /// <summary>Selects the list of quests that this claim is for. Some records have several.</summary>
    public Func<object, IEventQuestProgress> SelectQuests { get; init; } = static progress => (IEventQuestProgress)progress;

    public override bool CountsActions => true;

    public IReadOnlyList<EventQuestData> Quests(EventContext context) => context.Get(quests)?.Content.AllQuests ?? [];

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => Quests(context);

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        SelectQuests(progress).QuestProgress.GetProgress(step.Id).State switch
    {
        QuestState.Done => StepState.Ready,
        QuestState.Claimed => StepState.Claimed,
        _ => StepState.NotReached,
    };

    public override void Prepare(object progress, EventContext context) => SelectQuests(progress).UpdateQuests(Quests(context));

    public override QuestState? CountAction(object progress, QuestType actionType, long amount, int targetId, EventContext context) =>
        SelectQuests(progress).QuestProgress.AddProgress(Quests(context), actionType, amount, targetId);

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => SelectQuests(progress).QuestProgress.Claim(step.Id);
}

/// <summary>Progress in the quests of an event.</summary>
public interface IEventQuestProgress
{
    Dictionary<int, QuestProgress> QuestProgress { get; }

    /// <summary>Adds an empty progress entry for each missing quest. The client relies on them.</summary>
    void UpdateQuests(IReadOnlyList<EventQuestData> quests)
    {
        foreach (var quest in quests) QuestProgress.TryAdd(quest.Id, new QuestProgress());
    }
}

/// <summary>Event record that is updated daily.</summary>
public interface IDailyEventProgress
{
    /// <summary>Called for each new day of the event: at the player's first login, or at midnight if the player is online.</summary>
    /// <param name="day">Day of the event, starting at 0.</param>
    /// <param name="daysPassed">Number of days since the player was last online; 1 for consecutive days.</param>
    void BeginDay(int day, int daysPassed);
}
