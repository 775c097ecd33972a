using System.Numerics;

namespace Eightfold;

/// <summary>Something that changes along its length, as far as the gifts of an event are reached.</summary>
public sealed class ReachBlock : EventBlock
{
    [FromTemplate] private UiTransform Reached { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now)
    {
        var gifts = EventGift.Of(live, standing, now);
        var (share, before) = (0f, 0L);
        foreach (var gift in gifts)
        {
            share += Math.Clamp((float)(gift.Done - before) / Math.Max(1, gift.Required - before), 0, 1) / gifts.Count;
            before = gift.Required;
        }
        Reached.SizeDelta = new Vector2(Rect.Size.X * share, Reached.SizeDelta.Y);
    }
}
