namespace Eightfold;

/// <summary>Player action that counts towards an event.</summary>
/// <param name="TargetId">Id of the hero, enemy or currency that the action must involve; any by default.</param>
/// <param name="PointsColumn">Column of <see cref="LiveEvent.PointValues"/> with the points for one action; null to count the plain amount.</param>
public sealed record ScoredAction(QuestType Type, int TargetId = BaseQuestData.AnyTarget, string? PointsColumn = null)
{
    public bool Matches(QuestType actionType, int targetId) => actionType == Type && (TargetId == BaseQuestData.AnyTarget || targetId == TargetId);
}

/// <summary>Points for player actions in an event, by column name.</summary>
public sealed class PointValues : SheetAsset<PointValues>
{
    private Dictionary<string, int> _points = [];

    /// <summary>All point values, in the order of the table's columns.</summary>
    public IEnumerable<int> All => _points.Where(static action => action.Key != "data_id").Select(static action => action.Value);

    public int this[string action] => _points[action];

    protected override void LoadData(List<SheetRow> rows) => _points = rows[0].ColumnNames.ToDictionary(column => column, column => rows[0].Int(column));
}

/// <summary>Event record with a single number for the player's total progress.</summary>
public interface IEventProgress
{
    /// <summary>Returns the progress so far, in the unit of the event's milestones.</summary>
    long GetProgress(EventContext context);
}

/// <summary>Event record that adds up the player's actions, see <see cref="LiveEvent.ScoredActions"/>.</summary>
public interface IEventCounter : IEventProgress
{
    /// <param name="points">Amount of the action, already multiplied by its points if it has any.</param>
    void CountAction(ScoredAction action, long points);
}
