using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Pixels on the graphics card.</summary>
public sealed class Texture(int id, int width, int height)
{
    public int Id { get; } = id;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>The middle of a white spot on it, 0 to 1, if it has one: plain shapes then share its draw call.</summary>
    public Vector2? White { get; set; }
}
