using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A line through some points.</summary>
public sealed class LineRenderer : Renderer, ITinted
{
    private RibbonPoint[] _ribbon = [];

    /// <summary>Points in the object's space, or in world space if <see cref="UsesWorldSpace"/> is set.</summary>
    public List<Vector2> Points { get; } = [];

    public bool UsesWorldSpace { get; set; }

    /// <summary>Whether the last point is connected to the first.</summary>
    public bool IsClosed { get; set; }

    public float Width { get; set; } = 0.1f;

    /// <summary>Width factor along the line, from 0 (start) to 1 (end); null for a constant width.</summary>
    public Curve? WidthOverLength { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Colour factor along the line, from 0 (start) to 1 (end); null for a constant colour.</summary>
    public Gradient? ColorOverLength { get; set; }

    public bool Additive { get; set; }

    /// <summary>Sprite stretched along the line; null for a plain colour.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Fraction of a plain line's width that fades out at its edges.</summary>
    public float Softness { get; set; } = 0.3f;

    protected internal override void Draw(Batch batch)
    {
        var count = Points.Count + (IsClosed && Points.Count > 2 ? 1 : 0);
        if (count < 2) return;
        if (_ribbon.Length < count) _ribbon = new RibbonPoint[count * 2];
        var toWorld = UsesWorldSpace ? Matrix3x2.Identity : Transform.ToWorld2D;
        for (var i = 0; i < count; i++)
        {
            var progress = (float)i / (count - 1);
            var color = ColorOverLength is { } gradient ? Color * gradient.At(progress) : Color;
            _ribbon[i] = new RibbonPoint(
                Vector2.Transform(Points[i % Points.Count], toWorld),
                Width * (WidthOverLength?.At(progress) ?? 1),
                Batch.Pack(color, Additive ? Blend.Additive : Blend.Normal));
        }
        Ribbon.Draw(batch, _ribbon.AsSpan(0, count), Sprite, Softness, isRing: count > Points.Count);
    }
}
