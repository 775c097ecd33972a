namespace Eightfold;

/// <summary>Duration of an event that starts individually for each player.</summary>
public sealed class EventDuration : SheetAsset<EventDuration>
{
    public long Seconds { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => Seconds = rows[0].Long("duration");
}
