using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Lightning bolt from its own object to another one: a jagged, flickering line.</summary>
public sealed class Lightning : Renderer, ITinted
{
    private const int MaxSubdivisions = 7;
    private const int ForkCount = 2;

    private readonly Vector2[] _points = new Vector2[(1 << MaxSubdivisions) + 1];
    private readonly RibbonPoint[] _ribbon = new RibbonPoint[(1 << MaxSubdivisions) + 1];
    private uint _seed;

    /// <summary>Object that the bolt strikes; null draws nothing.</summary>
    public Transform? Target { get; set; }

    /// <summary>Offset from the target's position, in world space.</summary>
    public Vector2 TargetOffset { get; set; }

    public Color Color { get; set; } = new(0.45f, 0.8f, 1);

    public float Width { get; set; } = 0.12f;

    /// <summary>Maximum sideways deviation of the middle, as a fraction of the length.</summary>
    public float Spread { get; set; } = 0.16f;

    /// <summary>Seconds until the bolt gets a new random shape.</summary>
    public float FlickerInterval { get; set; } = 0.05f;

    /// <summary>Whether thinner bolts branch off the main one.</summary>
    public bool HasForks { get; set; } = true;

    protected internal override void Draw(Batch batch)
    {
        if (Target is not { } target || target == null) return;
        var from = Transform.Position.AsVector2();
        var to = target.Position.AsVector2() + TargetOffset;
        var length = Vector2.Distance(from, to);
        if (length < 0.01f) return;

        // The seed only changes with game time, so that the bolt freezes while the game is paused. The hash code gives each bolt a shape of its own.
        _seed = (uint)(World.Time.Now / Math.Max(FlickerInterval, 0.001f)) * 747796405u + (uint)GetHashCode();
        var subdivisions = Math.Clamp((int)MathF.Log2(length / 0.15f), 2, MaxSubdivisions);
        var count = Subdivide(from, to, subdivisions, Spread * length);
        DrawBolt(batch, count, 1);
        if (!HasForks) return;
        for (var i = 0; i < ForkCount; i++)
        {
            var start = (int)((0.15f + 0.6f * Random()) * count);
            var origin = _points[start];
            var segment = (to - from) * (0.2f + 0.2f * Random());
            var (sin, cos) = MathF.SinCos((Random() - 0.5f) * 1.8f);
            var end = origin + new Vector2(segment.X * cos - segment.Y * sin, segment.X * sin + segment.Y * cos);
            // A fork overwrites the points, so the next fork branches off this one.
            count = Subdivide(origin, end, Math.Max(2, subdivisions - 2), Spread * segment.Length());
            DrawBolt(batch, count, 0.5f);
        }
    }

    /// <summary>Subdivides the line by midpoint displacement: each level moves the midpoints sideways by about half as much.</summary>
    private int Subdivide(Vector2 from, Vector2 to, int subdivisions, float deviation)
    {
        var count = 1 << subdivisions;
        (_points[0], _points[count]) = (from, to);
        for (var step = count; step > 1; step /= 2, deviation *= 0.52f)
        {
            for (var i = 0; i < count; i += step)
            {
                var segment = _points[i + step] - _points[i];
                var side = segment == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-segment.Y, segment.X));
                _points[i + step / 2] = _points[i] + segment / 2 + side * ((Random() - 0.5f) * 2 * deviation);
            }
        }
        return count + 1;
    }

    /// <summary>Draws a wide glow with a white core.</summary>
    private void DrawBolt(Batch batch, int count, float strength)
    {
        DrawBolt(batch, count, Width * 5 * strength, Batch.Pack(Color.Fade(0.35f * strength), Blend.Additive), softness: 1);
        DrawBolt(batch, count, Width * 1.6f * strength, Batch.Pack(Color.Fade(strength), Blend.Additive), softness: 0.7f);
        DrawBolt(batch, count, Width * 0.7f * strength, Batch.Pack(Color.Lerp(Color, Color.White, 0.8f).Fade(strength)), softness: 0.4f);
    }

    private void DrawBolt(Batch batch, int count, float width, uint color, float softness)
    {
        for (var i = 0; i < count; i++)
        {
            // The bolt tapers towards both ends. The glow, which has softness 1, tapers to nothing there.
            var taper = MathF.Sqrt(Math.Max(0, MathF.Sin((float)i / (count - 1) * MathF.PI)));
            _ribbon[i] = new RibbonPoint(_points[i], width * float.Lerp(softness < 1 ? 0.4f : 0, 1, taper), color);
        }
        Ribbon.Draw(batch, _ribbon.AsSpan(0, count), null, softness);
    }

    private float Random()
    {
        _seed = _seed * 1664525 + 1013904223;
        return (_seed >> 8) / (float)(1 << 24);
    }
}
