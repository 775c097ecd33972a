using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Corrects what an element wishes for, where a layout above it asks.</summary>
public sealed class LayoutItem : SceneComponent
{
    /// <summary>It never gets less.</summary>
    public Vector2 Min { get; set => Set(ref field, value); }

    /// <summary>In place of what its content prefers; 0 leaves that.</summary>
    public Vector2 Preferred { get; set => Set(ref field, value); }

    /// <summary>Its share of the room that is left over.</summary>
    public Vector2 Flexible { get; set => Set(ref field, value); }

    /// <summary>The layout places the others as if it weren't there.</summary>
    public bool Ignored
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    internal override void OnAttached()
    {
        Rect.Layout.Item = this;
        Changed();
    }

    protected internal override void OnTeardown()
    {
        Rect.Layout.Item = null;
        Changed();
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        field = value;
        Changed();
    }

    private void Changed()
    {
        if (Object is not null) World.Layout.Invalidate(Rect);
    }
}
