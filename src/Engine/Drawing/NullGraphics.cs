namespace Eightfold.Engine;

/// <summary>Draws nothing: for tests and for a server.</summary>
public sealed class NullGraphics : IGraphics
{
    private int _lastId;

    public Texture CreateTexture(int width, int height) => new(++_lastId, width, height);

    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels) { }

    public void Release(Texture texture) { }
}
