using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A jagged, flickering line from its own object to another.</summary>
public sealed class Lightning : Renderer, ITinted
{
    private const int MostHalvings = 7;
    private const int ForkCount = 2;

    private readonly Vector2[] _line = new Vector2[(1 << MostHalvings) + 1];
    private readonly RibbonPoint[] _ribbon = new RibbonPoint[(1 << MostHalvings) + 1];
    private uint _seed;

    /// <summary>Where it strikes; nothing is drawn without.</summary>
    public Transform? Target { get; set; }

    /// <summary>From the target's own place, in the world's directions.</summary>
    public Vector2 TargetOffset { get; set; }

    public Color Color { get; set; } = new(0.45f, 0.8f, 1);

    public float Width { get; set; } = 0.12f;

    /// <summary>How far it strays, as a share of its length.</summary>
    public float Spread { get; set; } = 0.16f;

    /// <summary>Seconds between two shapes.</summary>
    public float Flicker { get; set; } = 0.05f;

    /// <summary>Thinner bolts that leave the main one and end in the air.</summary>
    public bool Forks { get; set; } = true;

    protected internal override void Draw(Batch batch)
    {
        if (Target is not { } target || target == null) return;
        var from = Transform.Position.AsVector2();
        var to = target.Position.AsVector2() + TargetOffset;
        var length = Vector2.Distance(from, to);
        if (length < 0.01f) return;

        // The shape depends on time alone: it stands still while the game does.
        _seed = (uint)(World.Time.Now / Math.Max(Flicker, 0.001f)) * 747796405u + (uint)GetHashCode();
        var halvings = Math.Clamp((int)MathF.Log2(length / 0.15f), 2, MostHalvings);
        var count = Bend(from, to, halvings, Spread * length);
        Paint(batch, count, 1);
        if (!Forks) return;
        for (var i = 0; i < ForkCount; i++)
        {
            var start = (int)((0.15f + 0.6f * Random()) * count);
            var origin = _line[start];
            var way = (to - from) * (0.2f + 0.2f * Random());
            var (sin, cos) = MathF.SinCos((Random() - 0.5f) * 1.8f);
            var end = origin + new Vector2(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos);
            // A fork overwrites the line: the next one starts from this one's way.
            count = Bend(origin, end, Math.Max(2, halvings - 2), Spread * way.Length());
            Paint(batch, count, 0.5f);
        }
    }

    /// <summary>Halves the way again and again and moves each middle aside, each time by less.</summary>
    private int Bend(Vector2 from, Vector2 to, int halvings, float stray)
    {
        var count = 1 << halvings;
        (_line[0], _line[count]) = (from, to);
        for (var step = count; step > 1; step /= 2, stray *= 0.52f)
        {
            for (var i = 0; i < count; i += step)
            {
                var way = _line[i + step] - _line[i];
                var side = way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-way.Y, way.X));
                _line[i + step / 2] = _line[i] + way / 2 + side * ((Random() - 0.5f) * 2 * stray);
            }
        }
        return count + 1;
    }

    /// <summary>A wide glow with a white core.</summary>
    private void Paint(Batch batch, int count, float strength)
    {
        Paint(batch, count, Width * 5 * strength, Batch.Pack(Color.Fade(0.35f * strength), Blend.Additive), softness: 1);
        Paint(batch, count, Width * 1.6f * strength, Batch.Pack(Color.Fade(strength), Blend.Additive), softness: 0.7f);
        Paint(batch, count, Width * 0.7f * strength, Batch.Pack(Color.Lerp(Color, Color.White, 0.8f).Fade(strength)), softness: 0.4f);
    }

    private void Paint(Batch batch, int count, float width, uint color, float softness)
    {
        for (var i = 0; i < count; i++)
        {
            // It thins out towards its ends, the glow altogether.
            var middle = MathF.Sqrt(MathF.Sin((float)i / (count - 1) * MathF.PI));
            _ribbon[i] = new RibbonPoint(_line[i], width * float.Lerp(softness < 1 ? 0.4f : 0, 1, middle), color);
        }
        Ribbon.Draw(batch, _ribbon.AsSpan(0, count), null, softness);
    }

    private float Random()
    {
        _seed = _seed * 1664525 + 1013904223;
        return (_seed >> 8) / (float)(1 << 24);
    }
}
