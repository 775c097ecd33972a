namespace Eightfold;

/// <summary>
/// Definition of a live event: the type of the player's record, rewards, packs and notifications. Client and server
/// share the same definitions, see <see cref="LiveEvents"/>.
/// </summary>
public abstract class LiveEvent(GameEventType type)
{
    public GameEventType Type => type;

    /// <summary>Key of the event's texts, page template and ad placements.</summary>
    public string Name { get; } = type.ToString().ToLowerInvariant();

    /// <summary>Screen that shows the event.</summary>
    public PanelType Screen { get; init; } = EventGroups.ScreenOf(type);

    /// <summary>Names of the page templates. Most events have one page.</summary>
    public string[] Pages { get; init; } = [type.ToString().ToLowerInvariant()];

    /// <summary>Returns whether a page is currently shown to the player. Null if all pages always are.</summary>
    public Func<string, PlayerContext, bool>? IsPageShown { get; init; }

    public EventClaim[] Claims { get; init; } = [];

    public BulkClaim[] BulkClaims { get; init; } = [];

    /// <summary>Levels and their experience, if the event is a pass; null otherwise.</summary>
    public PassLeveling? Leveling { get; init; }

    public PrizeWheel? PrizeWheel { get; init; }

    /// <summary>Boxes that drop in the campaign while the event runs.</summary>
    public AssetPath<EventData<BoxDrops>>? BoxDropTable { get; init; }

    /// <summary>
    /// Returns whether the player can do something in the event now, such as a minigame move that costs only the
    /// event's own currency. The event then has a badge. Null if there are no such actions.
    /// </summary>
    public Func<object, EventContext, PlayerContext, bool>? HasAvailableAction { get; init; }

    /// <summary>Returns the start and end of an event that begins individually for each player. Null for events that follow the calendar.</summary>
    public Func<IAccount, RuleBook, (long Start, long End)>? PersonalPeriod { get; init; }

    /// <summary>Whether each page is marked as new until the player has opened it.</summary>
    public bool MarksNewPages { get; init; }

    /// <summary>Player actions that earn progress.</summary>
    public ScoredAction[] ScoredActions { get; init; } = [];

    /// <summary>Table with the points for the <see cref="ScoredActions"/>; null if the plain amount of each action counts.</summary>
    public AssetPath<EventData<PointValues>>? PointValues { get; init; }

    /// <summary>The first of the <see cref="Shops"/>, or null.</summary>
    public PackFamily? Shop { get => Shops.FirstOrDefault(); init => Shops = value is null ? [] : [value]; }

    /// <summary>Packs that the event sells.</summary>
    public PackFamily[] Shops { get; init; } = [];

    /// <summary>Currency that is only used in this event. The event has a badge if the player can afford an offer with it.</summary>
    public MoneyType EventCurrency { get; init; } = MoneyType.None;

    /// <summary>Notification that the server sends when the player has made progress.</summary>
    public NotificationType? ProgressNotification { get; init; }

    /// <summary>Notification that the server sends when the player can claim something.</summary>
    public NotificationType? ClaimableNotification { get; init; }

    /// <summary>Notifications after which the client immediately requests the player's record.</summary>
    public NotificationType[] RefreshNotifications { get; init; } = [];

    /// <summary>Creates an empty record, for a player who is new to the event.</summary>
    public abstract object CreateRecord();

    internal abstract object ReadRecord(string text);

    /// <summary>Adds a player action to the record. Client and server both call it.</summary>
    /// <returns>Whether the action counts in this event.</returns>
    public bool CountAction(object progress, QuestType actionType, long amount, int targetId, EventContext context)
    {
        var isCounted = false;
        foreach (var action in ScoredActions)
        {
            if (!action.Matches(actionType, targetId)) continue;
            isCounted = true;
            ((IEventCounter)progress).CountAction(action, action.PointsColumn is { } name ? amount * (context.Get(PointValues!)?.Content[name] ?? 0) : amount);
        }
        return isCounted;
    }
}

/// <typeparam name="T">The player's record.</typeparam>
public sealed class LiveEvent<T>(GameEventType type) : LiveEvent(type) where T : class, new()
{
    public override object CreateRecord() => new T();

    internal override object ReadRecord(string text) => ByteBuf.ReadCompressed<T>(text);
}

/// <summary>Run of an event, with the current time and the game's tables.</summary>
public readonly record struct EventContext(EventRun Run, long Now, AssetStore Tables)
{
    /// <summary>Day of the event, starting at 0.</summary>
    public int Day => (int)((Now - Run.StartTime) / TimeHelper.SecondsInDay);

    /// <summary>Returns the content of a table for this run; null if there is none.</summary>
    public EventCollection<T>? Get<T>(AssetPath<EventData<T>> table) where T : SheetAsset<T>, new() =>
        Tables.Get<EventData<T>>(table.Path)!.GetEventCollection(Run.DataId);
}
