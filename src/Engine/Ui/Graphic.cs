using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Something drawn in the user interface, over the area of its element (<see cref="UiTransform.Area"/>).</summary>
public abstract class Graphic : Renderer, ITinted
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether presses on it reach it, or fall through to what lies below.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>The canvas that it lies on; null in the world.</summary>
    public Canvas? Canvas => Rect.Scope.Canvas;

    /// <summary>What to draw with: its colour as the state of its control and the groups above it leave it.</summary>
    protected Color Tint => (StateColor ?? Color).Fade(Rect.Scope.Alpha);

    /// <summary>Shown in place of its own colour, by the state of a control.</summary>
    internal Color? StateColor { get; set; }

    /// <summary>Nothing is drawn while it can't be seen.</summary>
    protected internal sealed override void Draw(Batch batch)
    {
        if (Tint.A > 0) Paint(batch);
    }

    /// <summary>Puts its triangles into the batch, in the units that <see cref="Transform.ToPlane"/> leads to.</summary>
    protected abstract void Paint(Batch batch);

    /// <summary>To be called when its answer as <see cref="IMeasured"/> may have changed.</summary>
    protected void WishChanged()
    {
        if (Object is { Transform: UiTransform element }) World.Layout.Invalidate(element);
    }

    /// <summary>Whether a press at this point of the canvas is for it or what lies above it in the tree.</summary>
    internal bool IsHitAt(Vector2 point)
    {
        if (!TakesPointer || !IsActive || !Rect.Scope.TakesPointer) return false;
        if (Rect.Scope.Clip is { } clip && !clip.Contains(point)) return false;
        return Matrix3x2.Invert(Rect.ToPlane, out var toElement) && Rect.Area.Contains(Vector2.Transform(point, toElement));
    }
}
