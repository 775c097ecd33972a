using System.Numerics;

namespace Eightfold;

/// <summary>Frame around the control that has the keyboard focus. Controls that fill the screen or are covered get no frame.</summary>
public sealed class FocusFrame : SceneComponent
{
    /// <summary>Distance between the control and its frame.</summary>
    private const float Padding = 7;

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
        var (min, max) = (element.ConvertTo(Rect, element.Area.Min), element.ConvertTo(Rect, element.Area.Max));
        (Frame.Rect.AnchoredPosition, Frame.Rect.SizeDelta) = ((min + max) / 2, max - min + new Vector2(2 * Padding));
        // On a slanted card, the first slanted image covers the whole card.
        var image = focus.Control.Object.GetInChildren<SlantedImage>();
        (Frame.SlantLeft, Frame.SlantRight) = image == null ? (0, 0) : (image.SlantLeft, image.SlantRight);
    }
}
