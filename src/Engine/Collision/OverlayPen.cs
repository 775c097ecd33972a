using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Draws lines and labels of the debug overlay, with a constant size on the screen.</summary>
internal readonly struct OverlayPen(Batch batch, TextLayout label)
{
    private const float LineWidth = 2;

    /// <summary>Unit for line widths and text sizes: a thousandth of the view's height.</summary>
    public float Unit { get; } = batch.View.Height / 1000;

    public void DrawLine(Vector2 from, Vector2 to, Color color)
    {
        var along = to - from;
        if (along == Vector2.Zero) return;
        var across = Vector2.Normalize(new Vector2(-along.Y, along.X)) * LineWidth * Unit;
        batch.Fill(new Matrix3x2(along.X, along.Y, across.X, across.Y, from.X, from.Y), new Area(0, -0.5f, 1, 1), color);
    }

    public void DrawCross(Vector2 position, Color color)
    {
        var armSize = new Vector2(6 * Unit);
        DrawLine(position - armSize, position + armSize, color);
        DrawLine(position + armSize with { Y = -armSize.Y }, position + armSize with { X = -armSize.X }, color);
    }

    public void DrawBox(Area area, Color color)
    {
        var (min, max) = (area.Min, area.Max);
        DrawLine(min, new Vector2(max.X, min.Y), color);
        DrawLine(new Vector2(max.X, min.Y), max, color);
        DrawLine(max, new Vector2(min.X, max.Y), color);
        DrawLine(new Vector2(min.X, max.Y), min, color);
    }

    /// <summary>Writes a label centred on a point.</summary>
    public void DrawLabel(string text, Vector2 position, Color color)
    {
        label.Write(text);
        var corner = position + new Vector2(-label.Size.X, label.Size.Y) * Unit / 2;
        label.Draw(batch, Matrix3x2.CreateScale(Unit) * Matrix3x2.CreateTranslation(corner), color);
    }
}
