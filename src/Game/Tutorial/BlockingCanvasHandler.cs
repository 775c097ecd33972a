using System.Numerics;

namespace Eightfold;

/// <summary>Covers the screen but for one element, frames that, and points at it.</summary>
public sealed class BlockingCanvasHandler : SceneComponent
{
    /// <summary>Around the element, inside the frame.</summary>
    private const float Gap = 12;

    private UiTransform? _element;
    private bool _isAll;

    /// <summary>Left of the element, right of it, above and below: together they leave out nothing else.</summary>
    [FromTemplate] private Image[] BlockRegions { get; set; } = [];

    [FromTemplate] private UiTransform FocusImage { get; set; } = null!;

    [FromTemplate] private UiTransform Hand { get; set; } = null!;

    public void Show(UiTransform element) => Cover(element);

    /// <summary>Leaves out nothing.</summary>
    public void Lock() => Cover(null);

    public void Hide() => Object.ActiveSelf = false;

    /// <summary>The element may still be on its way in.</summary>
    protected override void OnLateFrame()
    {
        if (_isAll)
        {
            Place(Rect.Size / 2, Rect.Size / 2);
            return;
        }
        if (_element.OrNull() is not { } element)
        {
            Hide();
            return;
        }
        var area = element.Area;
        var (low, high) = (element.To(Rect, area.Min) - new Vector2(Gap), element.To(Rect, area.Max) + new Vector2(Gap));
        Place(low, high);
        FocusImage.AnchoredPosition = (low + high) / 2;
        FocusImage.SizeDelta = high - low;
        // From where there is more room.
        var isLow = low.Y + high.Y < 0;
        Hand.AnchoredPosition = new Vector2((low.X + high.X) / 2, isLow ? high.Y : low.Y);
        Hand.LocalScale = new Vector3(1, isLow ? 1 : -1, 1);
    }

    private void Cover(UiTransform? element)
    {
        (_element, _isAll) = (element, element == null);
        FocusImage.Object.ActiveSelf = Hand.Object.ActiveSelf = !_isAll;
        Object.ActiveSelf = true;
    }

    private void Place(Vector2 low, Vector2 high)
    {
        var room = Rect.Size / 2;
        Stretch(BlockRegions[0], -room, new Vector2(low.X, room.Y));
        Stretch(BlockRegions[1], new Vector2(high.X, -room.Y), room);
        Stretch(BlockRegions[2], low with { Y = high.Y }, high with { Y = room.Y });
        Stretch(BlockRegions[3], low with { Y = -room.Y }, high with { Y = low.Y });
    }

    private static void Stretch(Image region, Vector2 low, Vector2 high)
    {
        region.Rect.SizeDelta = Vector2.Max(Vector2.Zero, high - low);
        region.Rect.AnchoredPosition = (low + high) / 2;
    }
}
