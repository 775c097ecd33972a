using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The root of a user interface, laid over the window: 1920×1080 units scaled until they fit, with more of them to the
/// sides or above and below in windows of another shape. Its origin lies in the middle, y up. A canvas below another
/// one sorts its part of the tree on its own.
/// </summary>
public sealed class Canvas : SceneComponent
{
    private SortingLayer? _layer;
    private (SortingLayer Layer, int Order) _sorting;
    private int _sortedAt = -1;

    /// <summary>Decides first what is drawn over what: all graphics below share it. That of the canvas above unless set.</summary>
    public SortingLayer SortingLayer
    {
        get => _layer ?? (Outer is { } outer ? outer.SortingLayer : "UI");
        set => Sort(ref _layer, value);
    }

    /// <summary>Decides next, counted from the canvas above if that has the same layer.</summary>
    public int Order { get; set => Sort(ref field, value); }

    /// <summary>Asked by every graphic when the order of drawing is worked out.</summary>
    internal (SortingLayer Layer, int Order) Sorting
    {
        get
        {
            if (_sortedAt == World.Scenes.TreeVersion) return _sorting;
            _sortedAt = World.Scenes.TreeVersion;
            _sorting = (SortingLayer, Order);
            if (Outer is { } outer && outer.Sorting.Layer == _sorting.Layer) _sorting.Order += outer.Sorting.Order;
            return _sorting;
        }
    }

    /// <summary>The camera that shows it.</summary>
    public Camera Camera
    {
        get
        {
            if (Object.Layer is not (0 or Camera.UiLayer))
                foreach (var camera in World.Painter.Cameras)
                    if ((camera.Sees & 1 << Object.Layer) != 0)
                        return camera;
            return World.Painter.UiCamera;
        }
    }

    /// <summary>From pixels of the window (y down) to the units of the user interface.</summary>
    public static Vector2 FromScreen(Vector2 pixels) => World.Painter.UiCamera.FromScreen(pixels);

    public static Vector2 ToScreen(Vector2 point) => World.Painter.UiCamera.ToScreen(point);

    internal override void OnAttached() => Rect.ForgetScope();

    protected internal override void OnCreated() => FillView();

    protected internal override void OnActivated() => World.Layout.Canvases.Add(this);

    protected internal override void OnDeactivated() => World.Layout.Canvases.Remove(this);

    protected internal override void OnTeardown() => Rect.ForgetScope();

    /// <summary>Covers what its camera shows, whatever became of the window.</summary>
    internal void FillView()
    {
        if (Transform.Parent is UiTransform) return;
        var view = Camera.View;
        Rect.SizeDelta = view.Size;
        Rect.AnchoredPosition = view.Center;
    }

    private Canvas? Outer => Transform.Parent is UiTransform parent ? parent.Scope.Canvas : null;

    private static void Sort<T>(ref T field, T value)
    {
        field = value;
        World.Scenes.TreeVersion++;
    }
}
