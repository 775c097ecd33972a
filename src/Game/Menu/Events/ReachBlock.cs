/*
 * Sizes a bar to the share of an event's steps that count as reached.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Progress bar over all rewards of an event.</summary>
public sealed class ReachBlock : EventBlock
{
    [FromTemplate] private UiTransform Reached { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var gifts = EventStepStatus.Of(live, standing, now);
        // The divisor is at least 1, so an event without steps doesn't divide by zero; 3 of 4 give
        // 75% of the width.
        Reached.SizeDelta = new Vector2(Rect.Size.X * EventStepStatus.CountReached(gifts) / Math.Max(1, gifts.Count), Reached.SizeDelta.Y);
    }
}
