using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A curve or gradient over a particle's life, worked out once so that reading it is a look-up.</summary>
internal sealed class Ramp<T>(Func<float, T> at)
{
    private const int Steps = 63;

    private readonly T[] _values = [.. Enumerable.Range(0, Steps + 1).Select(i => at(i / (float)Steps))];

    public T this[float share] => _values[(int)(Math.Clamp(share, 0, 1) * Steps + 0.5f)];

    public static Ramp<float>? Of(Curve? curve) => curve is null ? null : new Ramp<float>(curve.At);

    public static Ramp<Vector4>? Of(Gradient? gradient) => gradient is null ? null : new Ramp<Vector4>(share => gradient.At(share).AsVector());
}
