/*
 * Draws today's reward time slots as highlighted stretches of one shared path that stands for a
 * whole day. HoursBlock picks the steps of the current day from the event's first claim and gives
 * each to an HoursStretch, which cuts its part out of the path and colours it by the step's state.
 */
namespace Eightfold;

/// <summary>Today's time slots in which an event gives rewards, drawn as sections of the sun's path.</summary>
public sealed class HoursBlock : EventBlock
{
    private CellList<HoursStretch> _stretches = null!;

    public override bool IsTimed => true;

    /// <summary>Path of the sun from midnight to midnight.</summary>
    [FromTemplate] private PathLine Way { get; set; } = null!;

    [FromTemplate] private Template StretchTemplate { get; set; } = null!;
    [FromTemplate] private Transform Stretches { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now) => _stretches.Show(
        [.. live.Claims[0].Steps(now).Cast<RewardStep>().Where(step => step.Day == now.Day)],
        (cell, hours) => cell.Show(Way, hours, live.Claims[0].StateOf(standing, hours, now)));

    protected override void OnCreated() => _stretches = new CellList<HoursStretch>(StretchTemplate, Stretches);
}

/// <summary>Time slot on the sun's path.</summary>
public sealed class HoursStretch : SceneComponent
{
    private static readonly Color Asleep = Color.Hex("#DFA44C"), Awake = Color.Hex("#FFE07A");

    [FromTemplate] private PathLine Edge { get; set; } = null!;
    [FromTemplate] private PathLine Fill { get; set; } = null!;
    [FromTemplate] private PathLine Shine { get; set; } = null!;

    internal void Show(PathLine way, RewardStep hours, StepState state)
    {
        // Path points per second, despite the name. N points form N - 1 segments: with 25 points,
        // a slot starting at 21600 seconds and lasting 7200 is visible from 6 to 8. The 1f keeps
        // the division from being cut to a whole number.
        var hour = (way.Points.Count - 1f) / TimeHelper.SecondsInDay;
        foreach (var line in (ReadOnlySpan<PathLine>)[Edge, Fill, Shine])
        {
            if (line.Points != way.Points) line.Points = way.Points;
            (line.VisibleFrom, line.VisibleTo) = (hours.TimeStart * hour, (hours.TimeStart + hours.Duration) * hour);
        }
        // Only a slot that can be claimed now is bright; claimed and unreached ones look alike.
        Fill.Color = state == StepState.Ready ? Awake : Asleep;
    }
}
