namespace Eightfold.Engine;

/// <summary>Pixels on the graphics card.</summary>
public sealed class Texture(int id, int width, int height)
{
    public int Id { get; } = id;
    public int Width { get; } = width;
    public int Height { get; } = height;
}
