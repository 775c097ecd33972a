namespace Eightfold;

/// <summary>
/// What an event offers: rewards, packs or quests. It comes again with other ones, so there is a collection for each data
/// id that the server can name.
/// </summary>
public sealed class EventData<T> : SheetAsset<EventData<T>> where T : SheetAsset<T>, new()
{
    private readonly List<EventCollection<T>> _collections = [];

    public IReadOnlyList<EventCollection<T>> Collections => _collections;

    public EventCollection<T>? GetEventCollection(int dataId) => _collections.Find(collection => collection.DataId == dataId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var collection in Sheet.Group(rows, "data_id")) _collections.Add(new EventCollection<T>(collection[0], SheetAsset<T>.Of(collection)));
    }
}

/// <summary>One run of an event.</summary>
public sealed class EventCollection<T>(SheetRow row, T content)
{
    public int DataId { get; } = row.Int("data_id");

    /// <summary>A text key; empty where the event has its own.</summary>
    public string Title { get; } = row.String("title");

    /// <summary>What it costs to claim a missed day, or to get other quests.</summary>
    public Money Cost { get; } = row.Cost("event_");

    public T Content { get; } = content;
}
