using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>How a sprite is painted, at whatever resolution the window asks for.</summary>
/// <param name="drawing">The file that is painted, if it is one.</param>
/// <param name="density">Pixels for one unit of the sprite at an output of 1080 lines.</param>
internal sealed class Picture(Sprite sprite, float density, Action<SKCanvas> paint, string? drawing = null)
{
    public Sprite Sprite { get; } = sprite;

    /// <summary>Pixels around a picture on a page that repeat its edge, so that no neighbour shines in.</summary>
    public const int Margin = 4;

    /// <summary>A longer side, or more pixels, get a texture of their own: one that goes when nobody shows it any more.</summary>
    private const int LongestShared = 1024, LargestShared = 450 * 450;

    /// <summary>What every graphics card takes.</summary>
    private const int Longest = 8192;

    /// <summary>Its own texture, for as long as the running scene hasn't shown it.</summary>
    public Texture? Resting { get; set; }

    /// <summary>It has no pixels, and none are on their way.</summary>
    public bool IsGone { get; set; }

    /// <summary>Paints it, with its margin if it goes on a page, or finds it painted. For any thread.</summary>
    public Raster Rasterise(int lines, PictureCache? cache)
    {
        var scale = density * lines / 1080;
        var width = Pixels(Sprite.Size.X * scale);
        var height = Pixels(Sprite.Size.Y * scale);
        var margin = Math.Max(width, height) > LongestShared || width * height > LargestShared ? 0 : Margin;
        var bitmap = new SKBitmap(new SKImageInfo(width + 2 * margin, height + 2 * margin, SKColorType.Rgba8888, SKAlphaType.Premul));
        var place = drawing is null ? null : cache?.PlaceOf(drawing, bitmap.Width, bitmap.Height);
        if (place is not null && cache!.TryRead(place, bitmap)) return new Raster(this, bitmap, margin, null);
        var problem = TryPaint(bitmap, width, height, margin);
        if (place is not null && problem is null) cache!.Write(place, bitmap);
        return new Raster(this, bitmap, margin, problem);
    }

    private string? TryPaint(SKBitmap bitmap, int width, int height, int margin)
    {
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.ClipRect(SKRect.Create(margin, margin, width, height));
        canvas.Translate(margin, margin);
        // Whole pixels: the picture fills its part to the edge.
        canvas.Scale(width / Sprite.Size.X, height / Sprite.Size.Y);
        var problem = TryPaint(canvas);
        canvas.Flush();
        if (margin > 0) RepeatEdges(bitmap, margin);
        return problem;
    }

    private string? TryPaint(SKCanvas canvas)
    {
        try
        {
            paint(canvas);
            return null;
        }
        catch (Exception error)
        {
            PaintMissing(canvas, Sprite.Size);
            return error is ContentException ? error.Message : $"{Sprite.Name}: {error}";
        }
    }

    /// <summary>What stands for a picture that can't be drawn: nobody can overlook it.</summary>
    public static void PaintMissing(SKCanvas canvas, Vector2 size)
    {
        canvas.Clear(new SKColor(0xFF, 0x00, 0xD0));
        using var black = new SKPaint { Color = SKColors.Black };
        var tile = Math.Max(4, Math.Min(size.X, size.Y) / 4);
        for (var x = 0; x * tile < size.X; x++)
            for (var y = x % 2; y * tile < size.Y; y += 2)
                canvas.DrawRect(x * tile, y * tile, tile, tile, black);
    }

    private static int Pixels(float length) => (int)Math.Clamp(MathF.Round(length), 1, Longest);

    private static unsafe void RepeatEdges(SKBitmap bitmap, int margin)
    {
        var (width, height) = (bitmap.Width, bitmap.Height);
        var pixels = new Span<uint>((void*)bitmap.GetPixels(), width * height);
        for (var y = margin; y < height - margin; y++)
        {
            var row = pixels.Slice(y * width, width);
            row[..margin].Fill(row[margin]);
            row[^margin..].Fill(row[^(margin + 1)]);
        }
        var top = pixels.Slice(margin * width, width);
        var bottom = pixels.Slice((height - margin - 1) * width, width);
        for (var y = 0; y < margin; y++)
        {
            top.CopyTo(pixels[(y * width)..]);
            bottom.CopyTo(pixels[((height - 1 - y) * width)..]);
        }
    }
}

/// <summary>A painted picture on its way to the graphics card.</summary>
/// <param name="Problem">Why it shows the picture of a missing one.</param>
internal sealed record Raster(Picture Picture, SKBitmap Bitmap, int Margin, string? Problem)
{
    /// <summary>So many empty rows stay on either side: the smaller copies of a texture mix a few into one.</summary>
    private const int Room = 8;

    /// <summary>The first and the number of those in which something is drawn.</summary>
    public (int First, int Count) Rows { get; } = Margin > 0 ? default : RowsOf(Bitmap);

    private static (int, int) RowsOf(SKBitmap bitmap)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var (first, last) = (pixels.IndexOfAnyExcept(0u) / bitmap.Width, pixels.LastIndexOfAnyExcept(0u) / bitmap.Width);
        first = Math.Max(0, first - Room);
        return (first, Math.Min(bitmap.Height, last + 1 + Room) - first);
    }
}
