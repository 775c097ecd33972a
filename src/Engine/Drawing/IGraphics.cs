namespace Eightfold.Engine;

/// <summary>The graphics card, or what stands in for it in tests.</summary>
public interface IGraphics
{
    /// <summary>An empty, transparent texture.</summary>
    Texture CreateTexture(int width, int height);

    /// <summary>Replaces a rectangle of it; the pixels are premultiplied red, green, blue, alpha, top row first.</summary>
    void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels);

    void Release(Texture texture);
}
