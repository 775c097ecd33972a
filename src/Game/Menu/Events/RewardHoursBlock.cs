/*
 * Marks the current day's reward slots on a path that stands for 24 hours. The block picks the
 * slots and their states from the event's first claim and gives each one a segment. The segment
 * lays its three lines over the whole sun path and shows only the stretch between the slot's start
 * and end.
 */
namespace Eightfold;

/// <summary>Today's time slots in which an event gives rewards, drawn as sections of the sun's path.</summary>
public sealed class RewardHoursBlock : EventBlock
{
    private CellList<RewardHoursSegment> _segments = null!;

    public override bool UpdatesEverySecond => true;

    /// <summary>Path of the sun from midnight to midnight.</summary>
    [FromTemplate] private PathLine SunPath { get; set; } = null!;

    [FromTemplate] private Template SegmentTemplate { get; set; } = null!;
    [FromTemplate] private Transform Segments { get; set; } = null!;

    /// <summary>
    /// The steps must all be RewardStep, or the cast throws; a day without slots gives an empty
    /// list.
    /// </summary>
    internal override void Show(LiveEvent liveEvent, object progress, EventContext context) => _segments.Show(
        [.. liveEvent.Claims[0].Steps(context).Cast<RewardStep>().Where(step => step.Day == context.Day)],
        (cell, timeSlot) => cell.Show(SunPath, timeSlot, liveEvent.Claims[0].StateOf(progress, timeSlot, context)));

    protected override void OnCreated() => _segments = new CellList<RewardHoursSegment>(SegmentTemplate, Segments);
}

/// <summary>Time slot on the sun's path.</summary>
public sealed class RewardHoursSegment : SceneComponent
{
    private static readonly Color InactiveColor = Color.Hex("#DFA44C"), ActiveColor = Color.Hex("#FFE07A");

    [FromTemplate] private PathLine Outline { get; set; } = null!;
    [FromTemplate] private PathLine Fill { get; set; } = null!;
    [FromTemplate] private PathLine Highlight { get; set; } = null!;

    internal void Show(PathLine sunPath, RewardStep timeSlot, StepState state)
    {
        // A path of n points has n - 1 intervals for the day. With 25 points, one interval is an
        // hour, so a slot that starts at second 43200 begins at point 12.
        var pointsPerSecond = (sunPath.Points.Count - 1f) / TimeHelper.SecondsInDay;
        foreach (var line in (ReadOnlySpan<PathLine>)[Outline, Fill, Highlight])
        {
            if (line.Points != sunPath.Points) line.Points = sunPath.Points;
            // Both limits are positions counted in path points, which is why the lines need the
            // same points as the sun path.
            line.VisibleFrom = timeSlot.DailyStartTime * pointsPerSecond;
            line.VisibleTo = (timeSlot.DailyStartTime + timeSlot.DailyDuration) * pointsPerSecond;
        }
        // Only a slot that is ready to claim gets the active colour; claimed, missed and future
        // ones look alike.
        Fill.Color = state == StepState.Ready ? ActiveColor : InactiveColor;
    }
}
