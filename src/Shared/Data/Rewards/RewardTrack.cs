namespace Eightfold;

/// <summary>Rewards that are reached one after the other: by days, levels, points, time or adverts.</summary>
public sealed class RewardTrack : SheetAsset<RewardTrack>
{
    /// <summary>The first of these that a table has tells its steps apart.</summary>
    private static readonly string[] Keys = ["level", "stage_id", "logout_day", "day_number", "index", "score", "id", "position", "vip_point", "day"];

    /// <summary>Steps with an id have one of these for what they take; of the others it is the key.</summary>
    private static readonly string[] Requirements =
    [
        "vip_point", "gem_spent", "point", "required_event_point", "point_mark", "key_spent", "total_time", "required"
    ];

    public List<RewardStep> Steps { get; } = [];

    /// <summary>Seconds that it runs; 0 for ever.</summary>
    public long Duration { get; private set; }

    public RewardStep? this[int id] => Steps.Find(step => step.Id == id);

    /// <summary>The last step that so many points reach, from 0 on; -1 for none.</summary>
    public int IndexOf(float points) => Steps.FindLastIndex(step => step.Required <= points);

    /// <summary>How much of a bar is full on which the steps stand at equal distances, each in the middle of its part.</summary>
    public float FillOf(long points)
    {
        var (before, share) = (0, 0f);
        for (var i = 0; i < Steps.Count; i++)
        {
            var (next, width) = (Steps[i].Required, i == 0 ? 0.5f : 1);
            if (points < next) return (share + width * (points - before) / (next - before)) / Steps.Count;
            (before, share) = (next, share + width);
        }
        return 1;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        var key = Keys.First(rows[0].Has);
        Duration = rows[0].Long("duration");
        var requirement = key == "id" ? Requirements.FirstOrDefault(rows[0].Has, key) : key;
        foreach (var group in rows[0].Has("group") ? Sheet.Group(rows, "group") : [rows])
            foreach (var step in Sheet.Group(group, key)) Steps.Add(new RewardStep(step, key, requirement) { Group = group[0].Int("group") });
    }
}

public sealed class RewardStep(List<SheetRow> rows, string key, string requirement) : IEventStep
{
    public int Id { get; } = rows[0].Int(key);

    /// <summary>Days, points, gems, seconds or adverts, by the table.</summary>
    public int Required { get; } = rows[0].Int(requirement);

    /// <summary>The day of the event on which it can be reached, from 0 on.</summary>
    public int Day { get; } = rows[0].Int("day");

    /// <summary>Of several tracks in one table.</summary>
    public int Group { get; init; }

    /// <summary>For what is there at certain hours only: seconds after midnight, and how many of them.</summary>
    public int TimeStart { get; } = rows[0].Int("time_start");

    /// <inheritdoc cref="TimeStart"/>
    public int Duration { get; } = rows[0].Int("duration");

    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards().Concat(row.Rewards("free_")))];

    /// <summary>What only those get who paid for it, or who watch an advert.</summary>
    public List<Resource> Premium { get; } = [.. rows.SelectMany(row => row.Rewards("premium_"))];

    /// <summary>Whether these hours are now, on any day.</summary>
    public bool IsInTime(long now) => now % TimeHelper.SecondsInDay is var time && TimeStart <= time && time < TimeStart + Duration;
}
