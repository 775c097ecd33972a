using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Arranges the children of its element in their order, without the hidden ones.</summary>
public abstract class LayoutGroup : SceneComponent, IMeasured
{
    /// <summary>Padding at the left, bottom, right and top.</summary>
    public Vector4 Padding { get; set => Set(ref field, value); }

    /// <summary>Alignment of the children in the remaining space: 0 0 is the lower left, 0.5 1 the middle of the top.</summary>
    public Vector2 Align { get; set => Set(ref field, value); } = new(0, 1);

    public abstract SizeRequest MeasureWidth();

    public abstract SizeRequest MeasureHeight(float width);

    internal abstract void Arrange();

    internal override void OnAttached()
    {
        Rect.Layout.Group = this;
        World.Layout.Invalidate(Rect);
    }

    protected internal override void OnActivated() => World.Layout.Invalidate(Rect);

    protected internal override void OnTeardown() => Rect.Layout.Group = null;

    /// <summary>The child at that index, or null if the layout ignores it.</summary>
    protected UiTransform? LaidOutChild(int index) =>
        Rect.Child(index) is UiTransform { Object.ActiveSelf: true, Layout.Item: not { Ignored: true } } child ? child : null;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object is not null) World.Layout.Invalidate(Rect);
    }
}
