using System.Runtime.InteropServices;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>
/// Every glyph on screen as pixels: painted when first needed, in the very size that it is shown in, and kept on a
/// few pages as long as there is room.
/// </summary>
internal sealed class GlyphAtlas(IGraphics graphics)
{
    private const int MostPages = 16;

    private readonly Dictionary<GlyphKey, GlyphPicture> _pictures = [];
    private readonly List<GlyphPage> _pages = [];
    private readonly SKPaint _paint = new() { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>The picture of a glyph; one without a page has nothing to show.</summary>
    public GlyphPicture Get(FontFace face, in GlyphKey key)
    {
        if (!_pictures.TryGetValue(key, out var picture)) _pictures[key] = picture = Paint(face, key);
        if (picture.Page is { } page) page.LastUsed = World.Time.FrameNumber;
        return picture;
    }

    private GlyphPicture Paint(FontFace face, in GlyphKey key)
    {
        face.Outlines.Size = key.Size;
        using var path = face.Outlines.GetGlyphPath(key.Glyph);
        // Emoji may be pictures, which have neither outline nor shadow.
        var isPicture = path is null || path.IsEmpty;
        if (isPicture && key.Outline + key.Blur > 0) return default;
        ReadOnlySpan<ushort> glyph = [key.Glyph];
        SKRect bounds;
        if (isPicture) face.Outlines.MeasureText(glyph, out bounds);
        else bounds = path!.TightBounds;
        if (bounds.IsEmpty) return default;

        // One clear pixel all around, so that nothing bleeds in from the neighbours.
        bounds.Offset(key.Shift, 0);
        var margin = key.Outline + key.Blur * 1.5f + 1;
        bounds.Inflate(margin, margin);
        var area = SKRectI.Ceiling(bounds, outwards: true);
        if (area.Width > GlyphPage.Size || area.Height > GlyphPage.Size) return default;

        var page = Reserve(area.Width, area.Height, out var place);
        _paint.Style = key.Outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        _paint.StrokeWidth = key.Outline * 2;
        using var mask = key.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, key.Blur / 2) : null;
        _paint.MaskFilter = mask;
        page.Canvas.Save();
        page.Canvas.ClipRect(SKRect.Create(place.X, place.Y, area.Width, area.Height));
        page.Canvas.Translate(place.X - area.Left + key.Shift, place.Y - area.Top);
        if (isPicture)
        {
            using var picture = SKTextBlob.Create(MemoryMarshal.AsBytes(glyph), SKTextEncoding.GlyphId, face.Outlines);
            page.Canvas.DrawText(picture, 0, 0, _paint);
        }
        else page.Canvas.DrawPath(path, _paint);
        page.Canvas.Restore();
        _paint.MaskFilter = null;
        return new GlyphPicture(page, place, area, isPicture);
    }

    /// <summary>Room on the newest page that has some. When there are many pages, one that nobody has drawn from lately makes way.</summary>
    private GlyphPage Reserve(int width, int height, out SKPointI place)
    {
        for (var i = _pages.Count - 1; i >= 0; i--)
            if (_pages[i].TryReserve(width, height, out place))
                return _pages[i];
        if (_pages.Count >= MostPages && _pages.MinBy(page => page.LastUsed) is { } oldest && oldest.LastUsed < World.Time.FrameNumber - 1)
            Drop(oldest);
        var fresh = new GlyphPage(graphics);
        _pages.Add(fresh);
        fresh.TryReserve(width, height, out place);
        return fresh;
    }

    private void Drop(GlyphPage page)
    {
        _pages.Remove(page);
        foreach (var (key, picture) in _pictures)
            if (picture.Page == page)
                _pictures.Remove(key);
        page.Dispose();
    }
}

/// <summary>What tells glyph pictures apart: lengths in quarters of a pixel.</summary>
internal readonly record struct GlyphKey
{
    public const float Steps = 4;

    private readonly ushort _size;
    private readonly byte _shift;
    private readonly ushort _outline;
    private readonly ushort _blur;

    /// <param name="shift">How far right of a whole pixel it stands.</param>
    public GlyphKey(int face, ushort glyph, float size, float shift, float outline, float blur)
    {
        Face = (ushort)face;
        Glyph = glyph;
        _size = (ushort)MathF.Round(size * Steps);
        _shift = (byte)MathF.Round(shift * Steps);
        _outline = (ushort)MathF.Round(outline * Steps);
        _blur = (ushort)MathF.Round(blur * Steps);
    }

    public ushort Face { get; }
    public ushort Glyph { get; }
    public float Size => _size / Steps;
    public float Shift => _shift / Steps;
    public float Outline => _outline / Steps;
    public float Blur => _blur / Steps;
}

/// <summary>Where a glyph lies on its page.</summary>
/// <param name="Area">Its pixels, seen from its place on the baseline, y down.</param>
/// <param name="IsColored">It has colours of its own.</param>
internal readonly record struct GlyphPicture(GlyphPage? Page, SKPointI Place, SKRectI Area, bool IsColored)
{
    /// <summary>0 to 1, y down.</summary>
    public Area Part => new((float)Place.X / GlyphPage.Size, (float)Place.Y / GlyphPage.Size,
        (float)Area.Width / GlyphPage.Size, (float)Area.Height / GlyphPage.Size);
}
