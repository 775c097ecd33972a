using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>A texture full of glyphs, packed onto shelves.</summary>
internal sealed class GlyphPage : IDisposable
{
    public const int Size = 2048;

    private readonly IGraphics _graphics;
    private readonly SKBitmap _pixels = new(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
    private readonly List<Shelf> _shelves = [];
    private int _shelvesEnd;
    private SKRectI _changed;
    private byte[] _rows = [];

    public GlyphPage(IGraphics graphics)
    {
        _graphics = graphics;
        Texture = graphics.CreateTexture(Size, Size);
        Canvas = new SKCanvas(_pixels);
    }

    public Texture Texture { get; }

    /// <summary>Paints into the page; what changes there has to lie in a place that <see cref="TryReserve"/> gave.</summary>
    public SKCanvas Canvas { get; }

    /// <summary>The last frame that drew from it.</summary>
    public long LastUsed { get; set; }

    /// <summary>Its place was needed: what was taken from it has to be asked for again.</summary>
    public bool IsGone { get; private set; }

    /// <summary>Finds a free place, on the lowest shelf that it fits well.</summary>
    public bool TryReserve(int width, int height, out SKPointI place)
    {
        place = default;
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
            if (_shelves[i].Height >= height && _shelves[i].End + width <= Size && (best < 0 || _shelves[i].Height < _shelves[best].Height))
                best = i;
        if (best < 0 || _shelves[best].Height > height * 5 / 4 + 2)
        {
            if (_shelvesEnd + height <= Size)
            {
                best = _shelves.Count;
                _shelves.Add(new Shelf(_shelvesEnd, height, 0));
                _shelvesEnd += height;
            }
            else if (best < 0) return false;
        }
        var shelf = _shelves[best];
        place = new SKPointI(shelf.End, shelf.Top);
        _shelves[best] = shelf with { End = shelf.End + width };
        var taken = SKRectI.Create(place.X, place.Y, width, height);
        _changed = _changed.IsEmpty ? taken : SKRectI.Union(_changed, taken);
        return true;
    }

    /// <summary>Sends what was painted since the last time to the graphics card.</summary>
    public void Upload()
    {
        if (_changed.IsEmpty) return;
        var stride = _changed.Width * 4;
        if (_rows.Length < stride * _changed.Height) _rows = new byte[stride * _changed.Height];
        var pixels = _pixels.GetPixelSpan();
        for (var row = 0; row < _changed.Height; row++)
            pixels.Slice(((_changed.Top + row) * Size + _changed.Left) * 4, stride).CopyTo(_rows.AsSpan(row * stride));
        _graphics.Write(Texture, _changed.Left, _changed.Top, _changed.Width, _changed.Height, _rows.AsSpan(0, stride * _changed.Height));
        _changed = default;
    }

    public void Dispose()
    {
        IsGone = true;
        _graphics.Release(Texture);
        Canvas.Dispose();
        _pixels.Dispose();
    }

    private readonly record struct Shelf(int Top, int Height, int End);
}
