namespace Eightfold;

/// <summary>Something that brings the player of an event further.</summary>
/// <param name="Target">Which hero, enemy or currency it must be about; any without.</param>
/// <param name="Points">The column of <see cref="LiveEvent.Worth"/> that says what it is worth. Without one it counts as often as it was done.</param>
public sealed record EventDeed(QuestType Done, int Target = BaseQuestData.AnyTarget, string? Points = null)
{
    public bool IsMeant(QuestType done, int target) => done == Done && (Target == BaseQuestData.AnyTarget || target == Target);
}

/// <summary>What deeds are worth in an event, by their names.</summary>
public sealed class DeedPoints : SheetAsset<DeedPoints>
{
    private Dictionary<string, int> _points = [];

    /// <summary>In the order of the table.</summary>
    public IEnumerable<int> All => _points.Where(static deed => deed.Key != "data_id").Select(static deed => deed.Value);

    public int this[string deed] => _points[deed];

    protected override void LoadData(List<SheetRow> rows) => _points = rows[0].Columns.ToDictionary(column => column, column => rows[0].Int(column));
}

/// <summary>A record that knows how far its player has come.</summary>
public interface IEventReach
{
    /// <summary>So far, in what the steps of the event ask for.</summary>
    long Reached(EventMoment now);
}

/// <summary>A record that adds up what its player does, by <see cref="LiveEvent.Counts"/>.</summary>
public interface IEventCounter : IEventReach
{
    /// <param name="points">As many as <see cref="EventDeed.Points"/> says.</param>
    void Count(EventDeed deed, long points);
}
