namespace Eightfold;

/// <summary>
/// A live event: how a player stands in it, what can be claimed there, and by which news and red dot it is noticed. Client
/// and server read the same row of <see cref="LiveEvents"/>.
/// </summary>
public abstract class LiveEvent(GameEventType type)
{
    public GameEventType Type => type;

    public EventClaim[] Claims { get; init; } = [];

    /// <summary>What it sells.</summary>
    public PurchaseFamily? Shop { get; init; }

    /// <summary>Its packs can be had anew every day, not only in every run.</summary>
    public bool IsStockedDaily { get; init; }

    /// <summary>The server says by it that the player has come further.</summary>
    public NotificationType? Moved { get; init; }

    /// <summary>The same once something can be claimed.</summary>
    public NotificationType? Complete { get; init; }

    /// <summary>News upon which the client asks at once how the player stands.</summary>
    public NotificationType[] Renewing { get; init; } = [];

    /// <summary>The red dot that shows while something can be claimed.</summary>
    public NotificationType? Dot { get; init; }

    /// <summary>Null until the server has told.</summary>
    public object? Standing => DataAccountPlayer.PlayerEvents.GetValueOrDefault(type);

    /// <summary>Somebody claimed a step: its id.</summary>
    public Signal<int> Claimed { get; } = new(type.ToString());

    /// <summary>Whether something waits for the player.</summary>
    public bool IsAnythingToClaim => Standing is EventWithNews { IsComplete: true } || Standing is { } standing && DataAccountPlayer.PlayerEventTimes.GetEventTime(type) is { } run && run.IsInTime()
        && new EventMoment(run, GameManager.GetCurrentTime(), World.Assets) is var now && Claims.Any(claim => claim.Ready(standing, now).Any());

    /// <summary>How somebody stands who has just joined.</summary>
    public abstract object Begin();

    internal abstract object Read(string text);

    /// <summary>There is news, of it or of something else.</summary>
    internal void Hear(NotificationType news)
    {
        if (Standing is EventWithNews standing)
        {
            standing.IsUpdate |= news == Moved;
            standing.IsComplete |= news == Complete;
        }
        if (Renewing.Contains(news)) GameEventHandler.GetPlayerEventData(type);
    }
}

/// <typeparam name="T">How a player stands in it.</typeparam>
public sealed class LiveEvent<T>(GameEventType type) : LiveEvent(type) where T : class, new()
{
    /// <inheritdoc cref="LiveEvent.Standing"/>
    public T? Player
    {
        get => (T?)Standing;
        set => DataAccountPlayer.PlayerEvents[Type] = value!;
    }

    public override object Begin() => new T();

    internal override object Read(string text) => ByteBuf.Unpack<T>(text);
}

/// <summary>A moment in the run of an event, and the tables that count.</summary>
public readonly record struct EventMoment(EventTime Run, long Now, AssetStore Tables)
{
    /// <summary>From 0 on.</summary>
    public int Day => (int)((Now - Run.StartTime) / TimeHelper.SecondsInDay);
}
