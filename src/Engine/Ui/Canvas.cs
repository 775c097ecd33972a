using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Root of a user interface that covers the window. At least 1920×1080 units are visible, scaled to fit. Windows of
/// another aspect ratio show more at the sides, or above and below. The origin is in the middle, y up. A nested canvas
/// has its own sorting.
/// </summary>
public sealed class Canvas : SceneComponent
{
    private SortingLayer? _ownLayer;
    private (SortingLayer Layer, int Order) _sorting;
    private int _sortingVersion = -1;

    /// <summary>Primary sort key of all graphics below. Inherited from the parent canvas unless set.</summary>
    public SortingLayer SortingLayer
    {
        get => _ownLayer ?? (ParentCanvas is { } parent ? parent.SortingLayer : "UI");
        set => SetSorting(ref _ownLayer, value);
    }

    /// <summary>Secondary sort key, relative to the parent canvas if that has the same layer.</summary>
    public int Order { get; set => SetSorting(ref field, value); }

    /// <summary>Whether the frame after a click waits for new images, as in menus. A running battle mustn't pause for that.</summary>
    public bool WaitsForImages { get; set; } = true;

    /// <summary>
    /// Sort key of all graphics on the canvas. Cached until the scene tree changes, as every graphic reads it when the
    /// drawing order is sorted.
    /// </summary>
    internal (SortingLayer Layer, int Order) Sorting
    {
        get
        {
            if (_sortingVersion == World.Scenes.TreeVersion) return _sorting;
            _sortingVersion = World.Scenes.TreeVersion;
            _sorting = (SortingLayer, Order);
            if (ParentCanvas is { } parent && parent.Sorting.Layer == _sorting.Layer) _sorting.Order += parent.Sorting.Order;
            return _sorting;
        }
    }

    /// <summary>Camera that renders this canvas.</summary>
    public Camera Camera
    {
        get
        {
            if (Object.Layer is not (0 or Camera.UiLayer))
                foreach (var camera in World.Painter.Cameras)
                    if ((camera.CullingMask & 1 << Object.Layer) != 0)
                        return camera;
            return World.Painter.UiCamera;
        }
    }

    /// <summary>Converts window pixels (y down) to canvas units.</summary>
    public static Vector2 FromScreen(Vector2 pixels) => World.Painter.UiCamera.FromScreen(pixels);

    public static Vector2 ToScreen(Vector2 point) => World.Painter.UiCamera.ToScreen(point);

    internal override void OnAttached() => Rect.InvalidateScope();

    protected internal override void OnCreated() => FillView();

    protected internal override void OnActivated() => World.Layout.Canvases.Add(this);

    protected internal override void OnDeactivated() => World.Layout.Canvases.Remove(this);

    protected internal override void OnTeardown() => Rect.InvalidateScope();

    /// <summary>Resizes a root canvas to the current view of its camera.</summary>
    internal void FillView()
    {
        if (Transform.Parent is UiTransform) return;
        var view = Camera.View;
        Rect.SizeDelta = view.Size;
        Rect.AnchoredPosition = view.Center;
    }

    private Canvas? ParentCanvas => Transform.Parent is UiTransform parent ? parent.Scope.Canvas : null;

    private static void SetSorting<T>(ref T field, T value)
    {
        field = value;
        World.Scenes.TreeVersion++;
    }
}
