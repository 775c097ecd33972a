namespace Eightfold;

/// <summary>
/// Content of an event, such as rewards, packs or quests. It can differ between the event's runs: the schedule assigns
/// a data id to each run, which selects one of the collections.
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

/// <summary>Content of an event for the runs with a certain data id.</summary>
public sealed class EventCollection<T>(SheetRow row, T content)
{
    public int DataId { get; } = row.Int("data_id");

    /// <summary>Text key; empty to show the event's own title.</summary>
    public string TitleKey { get; } = row.String("title");

    /// <summary>Price of claiming a missed day, of new quests or of a spin, depending on the event.</summary>
    public Money Cost { get; } = row.Cost("event_");

    public T Content { get; } = content;
}
