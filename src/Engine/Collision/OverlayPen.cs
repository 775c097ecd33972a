using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Thin lines and small words for developers, as thick on the screen whatever the camera shows.</summary>
internal readonly struct OverlayPen(Batch batch, TextLayout label)
{
    /// <summary>A thousandth of the picture's height.</summary>
    public float Dot { get; } = batch.View.Height / 1000;

    public void Line(Vector2 from, Vector2 to, Color color, float width = 2)
    {
        var along = to - from;
        if (along == Vector2.Zero) return;
        var across = Vector2.Normalize(new Vector2(-along.Y, along.X)) * width * Dot;
        batch.Fill(new Matrix3x2(along.X, along.Y, across.X, across.Y, from.X, from.Y), new Area(0, -0.5f, 1, 1), color);
    }

    public void Cross(Vector2 at, Color color)
    {
        var arm = new Vector2(6 * Dot);
        Line(at - arm, at + arm, color);
        Line(at + arm with { Y = -arm.Y }, at + arm with { X = -arm.X }, color);
    }

    public void Box(Area area, Color color)
    {
        var (min, max) = (area.Min, area.Max);
        Line(min, new Vector2(max.X, min.Y), color);
        Line(new Vector2(max.X, min.Y), max, color);
        Line(max, new Vector2(min.X, max.Y), color);
        Line(new Vector2(min.X, max.Y), min, color);
    }

    /// <summary>A word above a point.</summary>
    public void Write(string word, Vector2 at, Color color)
    {
        label.Write(word);
        var corner = at + new Vector2(-label.Size.X, label.Size.Y) * Dot / 2;
        label.Draw(batch, Matrix3x2.CreateScale(Dot) * Matrix3x2.CreateTranslation(corner), color);
    }
}
