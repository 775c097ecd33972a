namespace Eightfold;

/// <summary>Rewards that are reached one after the other: by days, levels, points or adverts.</summary>
public sealed class RewardTrack : SheetAsset<RewardTrack>
{
    /// <summary>What the first column of a table counts is what its steps are reached by.</summary>
    private static readonly string[] Columns = ["level", "day_number", "index", "id"];

    public List<RewardStep> Steps { get; } = [];

    /// <summary>Seconds that it runs; 0 for ever.</summary>
    public long Duration { get; private set; }

    public RewardStep? this[int id] => Steps.Find(step => step.Id == id);

    protected override void LoadData(List<SheetRow> rows)
    {
        var column = Columns.First(rows[0].Has);
        Duration = rows[0].Long("duration");
        foreach (var step in Sheet.Group(rows, column)) Steps.Add(new RewardStep(
            step[0].Int(column), step[0].Int("vip_point", step[0].Int(column)), [.. step.SelectMany(row => row.Rewards().Concat(row.Rewards("free_")))],
            [.. step.SelectMany(row => row.Rewards("premium_"))]));
    }
}

/// <param name="Required">How much of what is counted it takes.</param>
/// <param name="Premium">What only those get who paid for it, or who watch an advert.</param>
public sealed record RewardStep(int Id, int Required, List<Resource> Rewards, List<Resource> Premium);
