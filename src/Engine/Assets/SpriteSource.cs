using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Source of a sprite that can be rasterised at any resolution.</summary>
/// <param name="svgPath">Path of the SVG file if the sprite comes from one. Its pixels are then cached on disk.</param>
/// <param name="pixelsPerUnit">Pixels per sprite unit at an output height of 1080.</param>
/// <param name="variant">Distinguishes several sprites of the same size that come from this file.</param>
internal sealed class SpriteSource(Sprite sprite, float pixelsPerUnit, Action<SKCanvas> draw, string? svgPath = null, string variant = "")
{
    public Sprite Sprite { get; } = sprite;

    /// <summary>Padding around a sprite on an atlas page, in pixels. It repeats the sprite's edge, so that neighbours don't bleed in.</summary>
    public const int Padding = 4;

    /// <summary>
    /// Limits for a sprite on a shared atlas page. A sprite that exceeds either of them gets a texture of its own,
    /// which is released when it isn't shown any more.
    /// </summary>
    private const int MaxSharedSide = 1024, MaxSharedPixels = 450 * 450;

    /// <summary>Maximum texture size that every graphics card supports.</summary>
    private const int MaxSide = 8192;

    /// <summary>
    /// Texture of a large sprite that hasn't been drawn recently; null otherwise. The <see cref="Atlas"/> keeps it
    /// here, returns it to the sprite when that is drawn, and otherwise releases it soon.
    /// </summary>
    public Texture? UnseenTexture { get; set; }

    /// <summary>Whether the atlas has released the texture. Rasterising the sprite again resets this.</summary>
    public bool IsReleased { get; set; }

    /// <summary>
    /// Rasterises the sprite, or reads its pixels from the cache. A sprite for a shared atlas page gets padding. Can be
    /// called on any thread.
    /// </summary>
    public Raster Rasterise(int outputHeight, RasterCache? cache)
    {
        var scale = pixelsPerUnit * outputHeight / 1080;
        var width = ToPixels(Sprite.Size.X * scale);
        var height = ToPixels(Sprite.Size.Y * scale);
        var padding = Math.Max(width, height) > MaxSharedSide || width * height > MaxSharedPixels ? 0 : Padding;
        var bitmap = new SKBitmap(new SKImageInfo(width + 2 * padding, height + 2 * padding, SKColorType.Rgba8888, SKAlphaType.Premul));
        var path = svgPath is null ? null : cache?.PathOf(svgPath, variant, bitmap.Width, bitmap.Height);
        if (path is not null && cache!.TryRead(path, bitmap)) return new Raster(this, bitmap, padding, null);
        var problem = DrawWithFallback(bitmap, width, height, padding);
        if (path is not null && problem is null) cache!.Write(path, bitmap);
        return new Raster(this, bitmap, padding, problem);
    }

    /// <summary>Draws the sprite, or a placeholder if that fails. Returns an error message, or null.</summary>
    private string? DrawWithFallback(SKBitmap bitmap, int width, int height, int padding)
    {
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.ClipRect(SKRect.Create(padding, padding, width, height));
        canvas.Translate(padding, padding);
        // The size is rounded to whole pixels, so the scale is adjusted to fill them exactly.
        canvas.Scale(width / Sprite.Size.X, height / Sprite.Size.Y);
        var problem = DrawWithFallback(canvas);
        canvas.Flush();
        if (padding > 0) RepeatEdges(bitmap, padding);
        return problem;
    }

    private string? DrawWithFallback(SKCanvas canvas)
    {
        try
        {
            draw(canvas);
            return null;
        }
        catch (Exception error)
        {
            DrawPlaceholder(canvas, Sprite.Size);
            return error is ContentException ? error.Message : $"{Sprite.Name}: {error}";
        }
    }

    /// <summary>Draws a conspicuous placeholder for a sprite that can't be drawn.</summary>
    public static void DrawPlaceholder(SKCanvas canvas, Vector2 size)
    {
        canvas.Clear(new SKColor(0xFF, 0x00, 0xD0));
        using var black = new SKPaint { Color = SKColors.Black };
        var tile = Math.Max(4, Math.Min(size.X, size.Y) / 4);
        for (var x = 0; x * tile < size.X; x++)
            for (var y = x % 2; y * tile < size.Y; y += 2)
                canvas.DrawRect(x * tile, y * tile, tile, tile, black);
    }

    private static int ToPixels(float length) => (int)Math.Clamp(MathF.Round(length), 1, MaxSide);

    private static unsafe void RepeatEdges(SKBitmap bitmap, int padding)
    {
        var (width, height) = (bitmap.Width, bitmap.Height);
        var pixels = new Span<uint>((void*)bitmap.GetPixels(), width * height);
        for (var y = padding; y < height - padding; y++)
        {
            var row = pixels.Slice(y * width, width);
            row[..padding].Fill(row[padding]);
            row[^padding..].Fill(row[^(padding + 1)]);
        }
        var top = pixels.Slice(padding * width, width);
        var bottom = pixels.Slice((height - padding - 1) * width, width);
        for (var y = 0; y < padding; y++)
        {
            top.CopyTo(pixels[(y * width)..]);
            bottom.CopyTo(pixels[((height - 1 - y) * width)..]);
        }
    }
}

/// <summary>A rasterised sprite that is ready for upload.</summary>
/// <param name="Problem">Error message if the bitmap only shows the placeholder; otherwise null.</param>
/// <param name="Padding">Pixels added on each side. 0 for a sprite with a texture of its own.</param>
internal sealed record Raster(SpriteSource Source, SKBitmap Bitmap, int Padding, string? Problem)
{
    /// <summary>Empty rows kept above and below the content, for mipmaps.</summary>
    private const int MipmapPadding = 8;

    /// <summary>First row and number of rows with content. Only for sprites with a texture of their own.</summary>
    public (int First, int Count) UsedRows { get; } = Padding > 0 ? default : FindUsedRows(Bitmap);

    private static (int, int) FindUsedRows(SKBitmap bitmap)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var (first, last) = (pixels.IndexOfAnyExcept(0u) / bitmap.Width, pixels.LastIndexOfAnyExcept(0u) / bitmap.Width);
        first = Math.Max(0, first - MipmapPadding);
        return (first, Math.Min(bitmap.Height, last + 1 + MipmapPadding) - first);
    }
}
