namespace Eightfold.Engine;

/// <summary>Something drawn in the user interface, over the area of its element (<see cref="UiTransform.Area"/>).</summary>
public abstract class Graphic : Renderer, ITinted
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether presses on it reach it, or fall through to what lies below.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>What to draw with: its colour as the state of its control and the groups above it leave it.</summary>
    protected Color Tint => Color;

    /// <summary>Draws it clipped as its parents want; nothing is drawn while it can't be seen.</summary>
    protected internal sealed override void Draw(Batch batch) => Paint(batch);

    /// <summary>Puts its triangles into the batch, in the units that <see cref="Transform.ToPlane"/> leads to.</summary>
    protected abstract void Paint(Batch batch);

    /// <summary>To be called when its answer as <see cref="IMeasured"/> may have changed.</summary>
    protected void WishChanged() => World.Layout.Invalidate(Rect);
}
