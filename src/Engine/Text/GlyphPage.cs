using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>A texture full of glyphs, packed onto shelves from left to right.</summary>
internal sealed class GlyphPage : IDisposable
{
    public const int Size = 1024;

    private readonly IGraphics _graphics;
    private readonly SKBitmap _pixels = new(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
    private readonly List<Shelf> _shelves = [];
    private int _shelvesEnd;
    private bool _isChanged;
    private byte[] _copy = [];

    public GlyphPage(IGraphics graphics)
    {
        _graphics = graphics;
        Texture = graphics.CreateTexture(Size, Size);
        Canvas = new SKCanvas(_pixels);
        AddWhiteSpot();
    }

    public Texture Texture { get; }

    /// <summary>Paints into the page, in the place that <see cref="TryReserve"/> gave.</summary>
    public SKCanvas Canvas { get; }

    /// <summary>The last frame that drew from it.</summary>
    public long LastUsed { get; set; }

    /// <summary>Its room was needed: what was taken from it has to be asked for again.</summary>
    public bool IsGone { get; private set; }

    /// <summary>Finds a free place on the lowest shelf that is high enough, or begins a new one.</summary>
    public bool TryReserve(int width, int height, out SKPointI place)
    {
        place = default;
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
            if (_shelves[i].Height >= height && _shelves[i].End + width <= Size && (best < 0 || _shelves[i].Height < _shelves[best].Height))
                best = i;
        var wastesRoom = best < 0 || _shelves[best].Height > height * 5 / 4 + 2;
        if (wastesRoom && _shelvesEnd + height <= Size)
        {
            best = _shelves.Count;
            _shelves.Add(new Shelf(_shelvesEnd, height, 0, 0));
            _shelvesEnd += height;
        }
        if (best < 0) return false;

        var shelf = _shelves[best];
        place = new SKPointI(shelf.End, shelf.Top);
        _shelves[best] = shelf with { End = shelf.End + width };
        return _isChanged = true;
    }

    /// <summary>Sends what was painted since the last time to the graphics card.</summary>
    public void Upload()
    {
        if (!_isChanged) return;
        _isChanged = false;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (shelf.Sent == shelf.End) continue;
            Send(shelf.Sent, shelf.Top, shelf.End - shelf.Sent, shelf.Height);
            _shelves[i] = shelf with { Sent = shelf.End };
        }
    }

    public void Dispose()
    {
        IsGone = true;
        _graphics.Release(Texture);
        Canvas.Dispose();
        _pixels.Dispose();
    }

    private void Send(int x, int y, int width, int height)
    {
        var stride = width * 4;
        if (_copy.Length < stride * height) _copy = new byte[stride * height];
        var pixels = _pixels.GetPixelSpan();
        for (var row = 0; row < height; row++)
            pixels.Slice(((y + row) * Size + x) * 4, stride).CopyTo(_copy.AsSpan(row * stride));
        _graphics.Write(Texture, x, y, width, height, _copy.AsSpan(0, stride * height));
    }

    /// <summary>Plain shapes beside the text, such as a line through it, are drawn from the same page.</summary>
    private void AddWhiteSpot()
    {
        TryReserve(6, 6, out var place);
        using var white = new SKPaint { Color = SKColors.White };
        Canvas.DrawRect(place.X + 1, place.Y + 1, 4, 4, white);
        Texture.White = new((place.X + 3f) / Size, (place.Y + 3f) / Size);
    }

    private readonly record struct Shelf(int Top, int Height, int End, int Sent);
}
