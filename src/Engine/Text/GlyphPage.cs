using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>A texture of glyphs, packed from left to right in rows (shelves).</summary>
internal sealed class GlyphPage : IDisposable
{
    public const int Size = 1024;

    /// <summary>Maximum height of a glyph image. The white area takes the rest of the page's height.</summary>
    public const int MaxGlyphHeight = Size - WhiteAreaSize;

    private const int WhiteAreaSize = 6;

    private readonly IGraphics _graphics;
    private readonly SKBitmap _pixels = new(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
    private readonly List<Shelf> _shelves = [];
    private int _shelvesEnd;
    private bool _isChanged;
    private byte[] _uploadBuffer = [];

    public GlyphPage(IGraphics graphics)
    {
        _graphics = graphics;
        Texture = graphics.CreateTexture(Size, Size);
        Canvas = new SKCanvas(_pixels);
        AddWhiteArea();
    }

    public Texture Texture { get; }

    /// <summary>Canvas for drawing into the area that <see cref="TryAllocate"/> has returned.</summary>
    public SKCanvas Canvas { get; }

    /// <summary>Number of the last frame that used this page.</summary>
    public long LastUsedFrame { get; set; }

    /// <summary>Whether the page was released. Its glyphs must then be requested again.</summary>
    public bool IsReleased { get; private set; }

    /// <summary>Allocates an area on the shelf with the least sufficient height, or on a new shelf if that would waste too much space.</summary>
    public bool TryAllocate(int width, int height, out SKPointI position)
    {
        position = default;
        var bestIndex = -1;
        for (var i = 0; i < _shelves.Count; i++)
            if (_shelves[i].Height >= height && _shelves[i].End + width <= Size && (bestIndex < 0 || _shelves[i].Height < _shelves[bestIndex].Height))
                bestIndex = i;
        var wastesSpace = bestIndex < 0 || _shelves[bestIndex].Height > height * 5 / 4 + 2;
        if (wastesSpace && _shelvesEnd + height <= Size)
        {
            bestIndex = _shelves.Count;
            _shelves.Add(new Shelf(_shelvesEnd, height, 0, 0));
            _shelvesEnd += height;
        }
        if (bestIndex < 0) return false;

        var shelf = _shelves[bestIndex];
        position = new SKPointI(shelf.End, shelf.Top);
        _shelves[bestIndex] = shelf with { End = shelf.End + width };
        return _isChanged = true;
    }

    /// <summary>Uploads what was drawn since the last upload to the graphics card.</summary>
    public void Upload()
    {
        if (!_isChanged) return;
        _isChanged = false;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (shelf.UploadedEnd == shelf.End) continue;
            UploadArea(shelf.UploadedEnd, shelf.Top, shelf.End - shelf.UploadedEnd, shelf.Height);
            _shelves[i] = shelf with { UploadedEnd = shelf.End };
        }
    }

    public void Dispose()
    {
        IsReleased = true;
        _graphics.Release(Texture);
        Canvas.Dispose();
        _pixels.Dispose();
    }

    private void UploadArea(int x, int y, int width, int height)
    {
        var stride = width * 4;
        if (_uploadBuffer.Length < stride * height) _uploadBuffer = new byte[stride * height];
        var pixels = _pixels.GetPixelSpan();
        for (var row = 0; row < height; row++)
            pixels.Slice(((y + row) * Size + x) * 4, stride).CopyTo(_uploadBuffer.AsSpan(row * stride));
        _graphics.Write(Texture, x, y, width, height, _uploadBuffer.AsSpan(0, stride * height));
    }

    /// <summary>Adds a white area, so that plain shapes such as strikethrough lines can use the same texture.</summary>
    private void AddWhiteArea()
    {
        TryAllocate(WhiteAreaSize, WhiteAreaSize, out var position);
        using var white = new SKPaint { Color = SKColors.White };
        Canvas.DrawRect(position.X + 1, position.Y + 1, 4, 4, white);
        Texture.WhitePixelUv = new((position.X + 3f) / Size, (position.Y + 3f) / Size);
    }

    private readonly record struct Shelf(int Top, int Height, int End, int UploadedEnd);
}
