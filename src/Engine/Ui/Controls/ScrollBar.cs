using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Shows which part of a <see cref="ScrollView"/> is seen, and drags it; gone while all of it is.</summary>
public sealed class ScrollBar : SceneComponent, IDragTarget, IPressTarget
{
    /// <summary>The view that it belongs to, above it in the tree unless set.</summary>
    public ScrollView? View { get; set; }

    /// <summary>Covers its parent by the share that is seen.</summary>
    [FromTemplate] private UiTransform Handle { get; set; } = null!;

    void IPressTarget.OnPress(Pointer pointer) { }

    void IPressTarget.OnRelease(Pointer pointer, bool inside) { }

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move) => true;

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move)
    {
        if (View is not { } view) return;
        var way = view.Rect.Size + view.MostPosition;
        view.ScrollTo(view.Position + new Vector2(move.X, -move.Y) * way / Rect.Size);
    }

    void IDragTarget.OnDragEnd(Pointer pointer) { }

    protected internal override void OnCreated() => View ??= Object.GetInParents<ScrollView>();

    protected internal override void OnLateFrame()
    {
        if (View is not { } view) return;
        var axis = view.Vertical ? 1 : 0;
        var (seen, most) = (view.Rect.Size[axis], view.MostPosition[axis]);
        Handle.Object.ActiveSelf = most > 0;
        if (most <= 0) return;
        var all = seen + most;
        var start = Math.Clamp(view.Position[axis], 0, most) / all;
        var (min, max) = (Handle.AnchorMin, Handle.AnchorMax);
        (min[axis], max[axis]) = axis == 0 ? (start, start + seen / all) : (1 - start - seen / all, 1 - start);
        (Handle.AnchorMin, Handle.AnchorMax) = (min, max);
    }
}
