using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Pixels on the graphics card.</summary>
public sealed class Texture(int id, int width, int height)
{
    public int Id { get; } = id;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>
    /// UV coordinates of a white pixel, or null if the texture has none. Plain colours can be drawn with this pixel in
    /// the same draw call as the texture's sprites.
    /// </summary>
    public Vector2? WhitePixelUv { get; set; }
}
