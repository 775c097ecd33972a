using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Overrides the size that an element requests from the layout group above it.</summary>
public sealed class LayoutItem : SceneComponent
{
    /// <summary>Minimum size.</summary>
    public Vector2 Min { get; set => Set(ref field, value); }

    /// <summary>Preferred size instead of that of its content; 0 keeps the content's.</summary>
    public Vector2 Preferred { get; set => Set(ref field, value); }

    /// <summary>Weight for the distribution of the remaining space.</summary>
    public Vector2 Flexible { get; set => Set(ref field, value); }

    /// <summary>Whether the element is excluded from the layout.</summary>
    public bool Ignored
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    internal override void OnAttached()
    {
        Rect.Layout.Item = this;
        Invalidate();
    }

    protected internal override void OnTeardown()
    {
        Rect.Layout.Item = null;
        Invalidate();
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        field = value;
        Invalidate();
    }

    private void Invalidate()
    {
        if (Object is not null) World.Layout.Invalidate(Rect);
    }
}
