using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The textures that a frame is drawn to before it is shown: two, so that one can be drawn through a shader into the other.</summary>
internal sealed class Targets(IGraphics graphics)
{
    private Texture? _spare;

    /// <summary>Where to draw now; null means the window itself.</summary>
    public Texture? Picture { get; private set; }

    public void Begin(Vector2 size, bool isNeeded)
    {
        var (width, height) = ((int)size.X, (int)size.Y);
        if (isNeeded && Picture?.Width == width && Picture.Height == height) return;
        if (Picture is not null) graphics.Release(Picture);
        if (_spare is not null) graphics.Release(_spare);
        Picture = isNeeded ? graphics.CreateTarget(width, height) : null;
        _spare = null;
    }

    /// <summary>Draws to the other one from now on; answers the picture so far.</summary>
    public Texture Turn()
    {
        var soFar = Picture!;
        Picture = _spare ?? graphics.CreateTarget(soFar.Width, soFar.Height);
        return _spare = soFar;
    }
}
