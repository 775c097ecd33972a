using System.Numerics;

namespace Eightfold;

/// <summary>Says where the arrow keys have come to, on whatever screen that is. What covers all of it needs no frame, what is covered has none.</summary>
public sealed class FocusFrame : SceneComponent
{
    /// <summary>Between an element and its frame.</summary>
    private const float Gap = 7;

    [FromTemplate] private SlantedOutline Frame { get; set; } = null!;

    /// <summary>By then everything has its place.</summary>
    protected override void OnLateFrame()
    {
        var focus = World.Pointers.Focus;
        Frame.Object.ActiveSelf = focus.IsVisible
            && focus.Control!.IsPressable
            && focus.Control.Rect.Size is var size
            && size.X < Rect.Size.X
            && size.Y < Rect.Size.Y;
        if (!Frame.Object.ActiveSelf) return;
        var element = focus.Control!.Rect;
        var (low, high) = (element.To(Rect, element.Area.Min), element.To(Rect, element.Area.Max));
        (Frame.Rect.AnchoredPosition, Frame.Rect.SizeDelta) = ((low + high) / 2, high - low + new Vector2(2 * Gap));
        // The first picture of a slanted card is as large as the card.
        var shape = focus.Control.Object.GetInChildren<SlantedPicture>();
        (Frame.SlantLeft, Frame.SlantRight) = shape == null ? (0, 0) : (shape.SlantLeft, shape.SlantRight);
    }
}
