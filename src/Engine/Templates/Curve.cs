using System.Diagnostics.CodeAnalysis;

namespace Eightfold.Engine;

/// <summary>
/// A value over time, smooth between its keys and constant outside of them. In a template: <c>size="0 1, 0.5 2, 1 0"</c>,
/// or nested keys if they need slopes.
/// </summary>
public sealed class Curve(params Curve.Key[] keys)
{
    /// <summary>A key with its incoming and outgoing slope. Both are flat by default.</summary>
    public readonly record struct Key(float Time, float Value, float InSlope = 0, float OutSlope = 0);

    public IReadOnlyList<Key> Keys => keys;

    /// <summary>The time of the last key.</summary>
    public float Length => keys.Length == 0 ? 0 : keys[^1].Time;

    /// <summary>Parses time and value of each key: "0 1, 0.5 2, 1 0".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, [NotNullWhen(true)] out Curve? curve)
    {
        curve = null;
        var parts = text.ToString().Split(',');
        var keys = new Key[parts.Length];
        for (var i = 0; i < parts.Length; i++)
        {
            if (Literals.ParseNumbers(parts[i]) is not [var time, var value]) return false;
            keys[i] = new Key(time, value);
        }
        curve = new Curve(keys);
        return true;
    }

    public float At(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        var next = 1;
        while (keys[next].Time <= time) next++;
        ref readonly var from = ref keys[next - 1];
        ref readonly var to = ref keys[next];
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * span * from.OutSlope
            + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * span * to.InSlope;
    }
}
