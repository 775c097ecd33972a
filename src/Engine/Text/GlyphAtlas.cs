using System.Runtime.InteropServices;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>
/// Glyph cache. Glyphs are rasterised on first use, at the exact size on screen, and kept on a few texture pages as
/// long as there is space.
/// </summary>
internal sealed class GlyphAtlas(IGraphics graphics)
{
    private const int MaxPages = 16;

    private readonly Dictionary<GlyphKey, GlyphImage> _images = [];
    private readonly List<GlyphPage> _pages = [];
    private readonly SKPaint _paint = new() { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>Returns the image of a glyph. An image without a page is empty.</summary>
    public GlyphImage Get(FontFace face, in GlyphKey key)
    {
        if (!_images.TryGetValue(key, out var image)) _images[key] = image = Rasterise(face, key);
        if (image.Page is { } page) page.LastUsedFrame = World.Time.FrameNumber;
        return image;
    }

    private GlyphImage Rasterise(FontFace face, in GlyphKey key)
    {
        face.OutlineFont.Size = key.Size;
        using var path = face.OutlineFont.GetGlyphPath(key.GlyphId);
        // Emoji may be bitmaps, which have neither outline nor shadow.
        var isBitmap = path is null || path.IsEmpty;
        if (isBitmap && key.Outline + key.Blur > 0) return default;
        ReadOnlySpan<ushort> glyph = [key.GlyphId];
        SKRect bounds;
        if (isBitmap) face.OutlineFont.MeasureText(glyph, out bounds);
        else bounds = path!.TightBounds;
        if (bounds.IsEmpty) return default;

        bounds.Offset(key.SubpixelOffset, 0);
        // One more pixel, which stays transparent, keeps neighbouring glyphs from bleeding in.
        var padding = key.Outline + key.Blur * 1.5f + 1;
        bounds.Inflate(padding, padding);
        var area = SKRectI.Ceiling(bounds, outwards: true);
        if (area.Width > GlyphPage.Size || area.Height > GlyphPage.MaxGlyphHeight) return default;

        var page = Allocate(area.Width, area.Height, out var position);
        _paint.Style = key.Outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        _paint.StrokeWidth = key.Outline * 2;
        using var mask = key.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, key.Blur / 2) : null;
        _paint.MaskFilter = mask;
        page.Canvas.Save();
        page.Canvas.ClipRect(SKRect.Create(position.X, position.Y, area.Width, area.Height));
        page.Canvas.Translate(position.X - area.Left + key.SubpixelOffset, position.Y - area.Top);
        if (isBitmap)
        {
            using var image = SKTextBlob.Create(MemoryMarshal.AsBytes(glyph), SKTextEncoding.GlyphId, face.OutlineFont);
            page.Canvas.DrawText(image, 0, 0, _paint);
        }
        else page.Canvas.DrawPath(path, _paint);
        page.Canvas.Restore();
        _paint.MaskFilter = null;
        return new GlyphImage(page, position, area, isBitmap);
    }

    /// <summary>
    /// Allocates space on the newest page that has enough. If there are too many pages, the least recently used one is
    /// released, unless it's still in use.
    /// </summary>
    private GlyphPage Allocate(int width, int height, out SKPointI position)
    {
        for (var i = _pages.Count - 1; i >= 0; i--)
            if (_pages[i].TryAllocate(width, height, out position))
                return _pages[i];
        if (_pages.Count >= MaxPages && _pages.MinBy(page => page.LastUsedFrame) is { } oldest && oldest.LastUsedFrame < World.Time.FrameNumber - 1)
            Release(oldest);
        var newPage = new GlyphPage(graphics);
        _pages.Add(newPage);
        newPage.TryAllocate(width, height, out position);
        return newPage;
    }

    private void Release(GlyphPage page)
    {
        _pages.Remove(page);
        foreach (var (key, image) in _images)
            if (image.Page == page)
                _images.Remove(key);
        page.Dispose();
    }
}

/// <summary>Cache key of a glyph image. Lengths are stored in quarters of a pixel.</summary>
internal readonly record struct GlyphKey
{
    public const float StepsPerPixel = 4;

    private readonly ushort _size;
    private readonly byte _subpixelOffset;
    private readonly ushort _outline;
    private readonly ushort _blur;

    /// <param name="subpixelOffset">Subpixel offset to the right.</param>
    public GlyphKey(int faceId, ushort glyphId, float size, float subpixelOffset, float outline, float blur)
    {
        FaceId = (ushort)faceId;
        GlyphId = glyphId;
        _size = (ushort)MathF.Round(size * StepsPerPixel);
        _subpixelOffset = (byte)MathF.Round(subpixelOffset * StepsPerPixel);
        _outline = (ushort)MathF.Round(outline * StepsPerPixel);
        _blur = (ushort)MathF.Round(blur * StepsPerPixel);
    }

    public ushort FaceId { get; }
    public ushort GlyphId { get; }
    public float Size => _size / StepsPerPixel;
    public float SubpixelOffset => _subpixelOffset / StepsPerPixel;
    public float Outline => _outline / StepsPerPixel;
    public float Blur => _blur / StepsPerPixel;
}

/// <summary>A glyph image, and its position on the page.</summary>
/// <param name="Area">Covered pixels relative to the glyph's origin on the baseline, y down.</param>
/// <param name="IsColored">Whether it has its own colours, like emoji.</param>
internal readonly record struct GlyphImage(GlyphPage? Page, SKPointI Position, SKRectI Area, bool IsColored)
{
    /// <summary>UV area, 0 to 1, y down.</summary>
    public Area UvArea => new((float)Position.X / GlyphPage.Size, (float)Position.Y / GlyphPage.Size,
        (float)Area.Width / GlyphPage.Size, (float)Area.Height / GlyphPage.Size);
}
