using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>
/// Light effects that every unit has, drawn in black and white. The dark colour of the vertices turns black into the
/// unit's glow colour, and white stays white-hot.
/// </summary>
internal static class LightShapes
{
    public static readonly Area HaloArea = new(-32, -32, 64, 64);

    /// <summary>x runs from the newest to the oldest part of the smear, y from the outer edge inwards.</summary>
    public static readonly Area SmearArea = new(0, 0, 96, 48);

    public static void PaintHalo(SKCanvas canvas)
    {
        using var light = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                default, 32,
                [new SKColor(110, 110, 110, 240), new SKColor(0, 0, 0, 128), new SKColor(0, 0, 0, 40), new SKColor(0, 0, 0, 0)],
                [0, 0.3f, 0.6f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawCircle(0, 0, 32, light);
    }

    public static void PaintSmear(SKCanvas canvas)
    {
        var area = SKRect.Create(SmearArea.Width, SmearArea.Height);
        canvas.SaveLayer();
        FillVertically(canvas, area, [(0, 0, 0), (0.03f, 0.9f, 1), (0.08f, 0.9f, 1), (0.14f, 0.15f, 0.9f), (0.3f, 0, 0.8f), (0.6f, 0, 0.45f), (1, 0, 0)]);
        // Fine lines, like brush strokes.
        foreach (var (y, strength) in (ReadOnlySpan<(float, float)>)[(0.22f, 0.3f), (0.37f, 0.2f), (0.55f, 0.25f), (0.72f, 0.15f)])
        {
            using var line = new SKPaint { Color = new SKColor(255, 255, 255, (byte)(strength * 200)), StrokeWidth = 0.9f, IsAntialias = true };
            canvas.DrawLine(0, y * area.Height, area.Width, y * area.Height, line);
        }
        // Fades out towards the oldest part.
        using var fade = new SKPaint
        {
            BlendMode = SKBlendMode.DstIn,
            Shader = SKShader.CreateLinearGradient(
                default, new SKPoint(area.Width, 0), [SKColors.Black, new SKColor(0, 0, 0, 190), new SKColor(0, 0, 0, 0)],
                [0, 0.5f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(area, fade);
        canvas.Restore();
    }

    private static void FillVertically(SKCanvas canvas, SKRect area, (float Position, float White, float Alpha)[] stops)
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(
                default, new SKPoint(0, area.Height),
                [.. stops.Select(s => new SKColor((byte)(s.White * 255), (byte)(s.White * 255), (byte)(s.White * 255), (byte)(s.Alpha * 255)))],
                [.. stops.Select(s => s.Position)], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(area, paint);
    }
}
