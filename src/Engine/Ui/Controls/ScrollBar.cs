using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Scroll bar of a <see cref="ScrollView"/>. Its handle is hidden while all of the content is visible.</summary>
public sealed class ScrollBar : SceneComponent, IDragTarget, IPressTarget
{
    /// <summary>Position to which the view was dragged. Beyond its ends, the handle waits until the pointer returns.</summary>
    private Vector2 _dragPosition;

    /// <summary>The controlled scroll view; by default the nearest one above in the tree.</summary>
    public ScrollView? View { get; set; }

    /// <summary>Handle that covers as much of its parent as the view shows of the content.</summary>
    [FromTemplate] private UiTransform Handle { get; set; } = null!;

    void IPressTarget.OnPress(Pointer pointer) { }

    void IPressTarget.OnRelease(Pointer pointer, bool inside) { }

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move)
    {
        _dragPosition = View?.Position ?? Vector2.Zero;
        return true;
    }

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move)
    {
        if (View is not { } view) return;
        var contentSize = view.Rect.Size + view.MaxPosition;
        _dragPosition += new Vector2(move.X, -move.Y) * contentSize / Rect.Size;
        view.ScrollTo(_dragPosition);
    }

    void IDragTarget.OnDragEnd(Pointer pointer) { }

    protected internal override void OnCreated() => View ??= Object.GetInParents<ScrollView>();

    protected internal override void OnLateFrame()
    {
        if (View is not { } view) return;
        var axis = view.Vertical ? 1 : 0;
        var (viewLength, maxPosition) = (view.Rect.Size[axis], view.MaxPosition[axis]);
        Handle.Object.ActiveSelf = maxPosition > 0;
        if (maxPosition <= 0) return;
        var contentLength = viewLength + maxPosition;
        var start = Math.Clamp(view.Position[axis], 0, maxPosition) / contentLength;
        var (min, max) = (Handle.AnchorMin, Handle.AnchorMax);
        (min[axis], max[axis]) = axis == 0 ? (start, start + viewLength / contentLength) : (1 - start - viewLength / contentLength, 1 - start);
        (Handle.AnchorMin, Handle.AnchorMax) = (min, max);
    }
}
