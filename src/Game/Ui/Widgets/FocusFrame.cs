using System.Numerics;

namespace Eightfold;

/// <summary>Frame around the control that has the keyboard focus. Controls that fill the screen or are covered get no frame.</summary>
public sealed class FocusFrame : SceneComponent
{
    /// <summary>Distance between the control and its frame.</summary>
    private const float Gap = 7;

    [FromTemplate] private SlantedOutline Frame { get; set; } = null!;

    /// <summary>Runs after animations have moved the control in this frame.</summary>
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
        // On a slanted card, the first slanted image covers the whole card.
        var shape = focus.Control.Object.GetInChildren<SlantedPicture>();
        (Frame.SlantLeft, Frame.SlantRight) = shape == null ? (0, 0) : (shape.SlantLeft, shape.SlantRight);
    }
}
