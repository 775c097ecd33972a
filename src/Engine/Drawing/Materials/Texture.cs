using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Pixels on the graphics card.</summary>
public sealed class Texture(int id, int width, int height)
{
    public int Id { get; } = id;
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>UV of a white pixel on the texture, if it has one: untextured shapes can then share its draw call.</summary>
    public Vector2? WhitePoint { get; set; }
}
