using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Base of everything drawn in the user interface, over the area of its element (<see cref="UiTransform.Area"/>).</summary>
public abstract class Graphic : Renderer, ITinted
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether the graphic receives presses. Otherwise they pass through to what is below.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>Canvas that contains the graphic; null in the world.</summary>
    public Canvas? Canvas => Rect.Scope.Canvas;

    /// <summary>Whether the pixels of its images are loaded. Until then, they aren't drawn.</summary>
    protected internal virtual bool IsLoaded => true;

    /// <summary>Whether the graphic isn't scrolled out of view.</summary>
    internal bool IsInView => Rect.Scope.Clip is not { } clip || clip.Overlaps(Rect.Area.Transformed(Rect.ToWorld2D));

    /// <summary>Final colour, with the state of its control and the alpha of all groups above.</summary>
    protected Color Tint => (StateColor ?? Color).Fade(Rect.Scope.Alpha);

    /// <summary>Overrides the colour while the control is in a certain state.</summary>
    internal Color? StateColor { get; set; }

    /// <summary>Skips graphics that are fully transparent.</summary>
    protected internal sealed override void Draw(Batch batch)
    {
        if (Tint.A > 0) Paint(batch);
    }

    /// <summary>Draws the graphic into the batch, in canvas units (or world units).</summary>
    protected abstract void Paint(Batch batch);

    /// <summary>Whether a press at this point of the element's own space hits the graphic. By default, its whole area does.</summary>
    protected internal virtual bool Contains(Vector2 point) => Rect.Area.Contains(point);

    /// <summary>Must be called when the graphic's requested size (<see cref="IMeasured"/>) may have changed.</summary>
    protected void InvalidateSize()
    {
        if (Object is { Transform: UiTransform element }) World.Layout.Invalidate(element);
    }

    /// <summary>Whether a press at this point of the canvas hits the graphic. It's then handled by its object or one above in the tree.</summary>
    internal bool IsHitAt(Vector2 point)
    {
        if (!TakesPointer || !IsActive || !Rect.Scope.TakesPointer) return false;
        if (Rect.Scope.Clip is { } clip && !clip.Contains(point)) return false;
        return Matrix3x2.Invert(Rect.ToWorld2D, out var toElement) && Contains(Vector2.Transform(point, toElement));
    }
}
