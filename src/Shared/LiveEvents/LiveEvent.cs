namespace Eightfold;

/// <summary>
/// A live event: how a player stands in it, what it gives, draws and sells, and by which news it is noticed.
/// Client and server read the same row of <see cref="LiveEvents"/>.
/// </summary>
public abstract class LiveEvent(GameEventType type)
{
    public GameEventType Type => type;

    /// <summary>So are its text, its page and its videos called.</summary>
    public string Name { get; } = type.ToString().ToLowerInvariant();

    /// <summary>Where its page is seen, if it has one: the great feasts have screens of their own.</summary>
    public MainMenuPanelType Screen { get; init; } = EventSeasons.ScreenOf(type);

    /// <summary>Most have one; their templates are called so.</summary>
    public string[] Pages { get; init; } = [type.ToString().ToLowerInvariant()];

    /// <summary>Whether a page has something to offer these days; without one, each has.</summary>
    public Func<string, Buyer, bool>? HasPage { get; init; }

    public EventClaim[] Claims { get; init; } = [];

    /// <summary>What takes several of its claims at once.</summary>
    public AllClaim[] AllClaims { get; init; } = [];

    /// <summary>The levels of a pass.</summary>
    public PassLadder? Ladder { get; init; }

    public EventDraw? Draw { get; init; }

    /// <summary>Boxes that lie about in the campaign while it runs.</summary>
    public Loader<EventData<BoxDrops>>? Drops { get; init; }

    /// <summary>Whether its game has a move for the player that costs only what the event gave him.</summary>
    public Func<object, EventMoment, Buyer, bool>? HasMove { get; init; }

    /// <summary>When it begins and ends for a player, where each has a time of his own. For all others the calendar says it.</summary>
    public Func<IAccount, RuleBook, (long Start, long End)>? OwnTime { get; init; }

    /// <summary>Each of its pages is news until the player has looked at it.</summary>
    public bool IsAnnounced { get; init; }

    /// <summary>What its record adds up.</summary>
    public EventDeed[] Counts { get; init; } = [];

    /// <summary>How much of it each deed is.</summary>
    public Loader<EventData<DeedPoints>>? Worth { get; init; }

    /// <summary>What it sells.</summary>
    public PurchaseFamily? Shop { get => Shops.FirstOrDefault(); init => Shops = value is null ? [] : [value]; }

    /// <summary>The same where that lies on several shelves.</summary>
    public PurchaseFamily[] Shops { get; init; } = [];

    /// <summary>A currency that is good for nothing else: whoever can buy something for it is told.</summary>
    public MoneyType Money { get; init; } = MoneyType.None;

    /// <summary>The server says by it that the player has come further.</summary>
    public NotificationType? Moved { get; init; }

    /// <summary>The same once something can be claimed.</summary>
    public NotificationType? Complete { get; init; }

    /// <summary>News upon which the client asks at once how the player stands.</summary>
    public NotificationType[] Renewing { get; init; } = [];

    /// <summary>How somebody stands who has just joined.</summary>
    public abstract object Begin();

    internal abstract object Read(string text);

    /// <summary>The player has done something: client and server add it up alike.</summary>
    /// <returns>Whether the event asks for it.</returns>
    public bool Count(object standing, QuestType done, long amount, int target, EventMoment now)
    {
        var isMeant = false;
        foreach (var deed in Counts)
        {
            if (!deed.IsMeant(done, target)) continue;
            isMeant = true;
            ((IEventCounter)standing).Count(deed, deed.Points is { } name ? amount * (now.Get(Worth!)?.Content[name] ?? 0) : amount);
        }
        return isMeant;
    }
}

/// <typeparam name="T">How a player stands in it.</typeparam>
public sealed class LiveEvent<T>(GameEventType type) : LiveEvent(type) where T : class, new()
{
    public override object Begin() => new T();

    internal override object Read(string text) => ByteBuf.Unpack<T>(text);
}

/// <summary>A moment in the run of an event, and the tables that count.</summary>
public readonly record struct EventMoment(EventTime Run, long Now, AssetStore Tables)
{
    /// <summary>From 0 on.</summary>
    public int Day => (int)((Now - Run.StartTime) / TimeHelper.SecondsInDay);

    /// <summary>What a table has for this run; null where it doesn't know it.</summary>
    public EventCollection<T>? Get<T>(Loader<EventData<T>> table) where T : SheetAsset<T>, new() =>
        Tables.Get<EventData<T>>(table.Path)!.GetEventCollection(Run.DataId);
}
