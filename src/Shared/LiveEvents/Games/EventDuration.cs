namespace Eightfold;

/// <summary>How long an event lasts that begins for each player at a time of his own.</summary>
public sealed class EventDuration : SheetAsset<EventDuration>
{
    public long Seconds { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => Seconds = rows[0].Long("duration");
}
