using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The textures that a frame is drawn to before it is shown: two, so that one can be drawn through a shader into the
/// other. They are made when first needed and kept until the picture's size changes.
/// </summary>
internal sealed class Targets(IGraphics graphics)
{
    private readonly Texture?[] _textures = new Texture?[2];
    private (int Width, int Height) _size;
    private int _current;

    /// <summary>Where to draw now; null means the window itself.</summary>
    public Texture? Picture { get; private set; }

    public void Begin(Vector2 size, bool isNeeded)
    {
        if (_size != ((int)size.X, (int)size.Y)) Release();
        _size = ((int)size.X, (int)size.Y);
        Picture = isNeeded ? Take() : null;
    }

    /// <summary>Draws to the other one from now on; answers the picture so far.</summary>
    public Texture Turn()
    {
        var soFar = Picture!;
        _current = 1 - _current;
        Picture = Take();
        return soFar;
    }

    private Texture Take() => _textures[_current] ??= graphics.CreateTarget(_size.Width, _size.Height);

    private void Release()
    {
        foreach (var texture in _textures)
            if (texture is not null)
                graphics.Release(texture);
        Array.Clear(_textures);
    }
}
