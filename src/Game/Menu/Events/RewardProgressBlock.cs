/*
 * Stretches a fill bar to the event's step progress divided by its number of steps.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Progress bar over all rewards of an event.</summary>
public sealed class RewardProgressBlock : EventBlock
{
    [FromTemplate] private UiTransform ProgressFill { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var steps = EventStepStatus.GetAll(liveEvent, progress, context);
        // The divisor is at least 1, so an empty list doesn't divide by zero; progress 2 of 5
        // steps fills 40% of the width.
        ProgressFill.SizeDelta = new Vector2(Rect.Size.X * EventStepStatus.GetStepProgress(steps) / Math.Max(1, steps.Count), ProgressFill.SizeDelta.Y);
    }
}
