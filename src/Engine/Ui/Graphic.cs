namespace Eightfold.Engine;

/// <summary>Something drawn in the user interface, over the area of its element.</summary>
public abstract class Graphic : Renderer
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Whether presses on it reach it, or fall through to what lies below.</summary>
    public bool TakesPointer { get; set; } = true;
}
