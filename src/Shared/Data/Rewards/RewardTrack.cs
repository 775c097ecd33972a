namespace Eightfold;

/// <summary>A track of rewards that are unlocked one after the other: by days, levels, points, time or ads.</summary>
public sealed class RewardTrack : SheetAsset<RewardTrack>
{
    /// <summary>Possible key columns. The first of them that a table has identifies its steps.</summary>
    private static readonly string[] KeyColumns = ["level", "stage_id", "logout_day", "day_number", "index", "score", "id", "position", "vip_point", "day"];

    /// <summary>Possible columns for the requirement of steps with an id. For other steps, the key is also the requirement.</summary>
    private static readonly string[] RequirementColumns =
    [
        "vip_point", "gem_spent", "point", "required_event_point", "point_mark", "key_spent", "total_time", "required"
    ];

    public List<RewardStep> Steps { get; } = [];

    /// <summary>Seconds in which the rewards can be claimed; 0 for no limit.</summary>
    public long ClaimPeriodSeconds { get; private set; }

    public RewardStep? this[int id] => Steps.Find(step => step.Id == id);

    /// <summary>Index of the last step reached with these points; −1 for none.</summary>
    public int GetReachedIndex(float points) => Steps.FindLastIndex(step => step.RequiredAmount <= points);

    /// <summary>Fill fraction of a progress bar with a segment for each step. The step is in the middle of its segment.</summary>
    public float GetProgressFill(long points)
    {
        var (previousRequired, position) = (0, 0f);
        for (var i = 0; i < Steps.Count; i++)
        {
            var (next, segment) = (Steps[i].RequiredAmount, i == 0 ? 0.5f : 1);
            if (points < next) return (position + segment * (points - previousRequired) / (next - previousRequired)) / Steps.Count;
            (previousRequired, position) = (next, position + segment);
        }
        return 1;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        var keyColumn = KeyColumns.First(rows[0].HasColumn);
        ClaimPeriodSeconds = rows[0].Long("duration");
        var requirementColumn = keyColumn == "id" ? RequirementColumns.FirstOrDefault(rows[0].HasColumn, keyColumn) : keyColumn;
        foreach (var group in rows[0].HasColumn("group") ? Sheet.Group(rows, "group") : [rows])
            foreach (var step in Sheet.Group(group, keyColumn))
                Steps.Add(new RewardStep(step, keyColumn, requirementColumn) { TrackNumber = group[0].Int("group") });
    }
}

public sealed class RewardStep(List<SheetRow> rows, string keyColumn, string requirementColumn) : IEventStep
{
    public int Id { get; } = rows[0].Int(keyColumn);

    /// <summary>Required days, points, gems, seconds or ads, depending on the table.</summary>
    public int RequiredAmount { get; } = rows[0].Int(requirementColumn);

    /// <summary>Day on which the step can be reached: of the event, from 0 on, or of a reward tree, from 1 on.</summary>
    public int Day { get; } = rows[0].Int("day");

    /// <summary>Number of the track that the step belongs to, in a table with several tracks.</summary>
    public int TrackNumber { get; init; }

    /// <summary>Start of the daily period in which the step is available, in seconds after midnight.</summary>
    public int DailyStartTime { get; } = rows[0].Int("time_start");

    /// <summary>Duration of the daily period, in seconds.</summary>
    public int DailyDuration { get; } = rows[0].Int("duration");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards().Concat(row.Rewards("free_")))];

    /// <summary>Additional rewards for players who bought the premium track or watch an ad.</summary>
    public List<Resource> PremiumRewards { get; } = [.. rows.SelectMany(row => row.Rewards("premium_"))];

    /// <summary>Whether a time is within the daily period.</summary>
    public bool IsAvailableAt(long now) => now % TimeHelper.SecondsInDay is var time && DailyStartTime <= time && time < DailyStartTime + DailyDuration;
}
