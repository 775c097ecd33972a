/*
 * Samples a curve or gradient at 64 evenly spaced ages on construction, so that each later lookup
 * is only an array access.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Lookup table for a curve or gradient over a particle's lifetime.</summary>
internal sealed class LifetimeTable<T>(Func<float, T> sample)
{
    private const int StepCount = 63;

    private readonly T[] _values = [.. Enumerable.Range(0, StepCount + 1).Select(i => sample(i / (float)StepCount))];

    /// <summary>
    /// Rounds to the nearest sample: age 0.5 gives 31.5 + 0.5 = 32. Ages outside 0 to 1 use the end
    /// samples.
    /// </summary>
    public T this[float age] => _values[(int)(Math.Clamp(age, 0, 1) * StepCount + 0.5f)];

    public static LifetimeTable<float>? Of(Curve? curve) => curve is null ? null : new LifetimeTable<float>(curve.At);

    public static LifetimeTable<Vector4>? Of(Gradient? gradient) => gradient is null ? null : new LifetimeTable<Vector4>(age => gradient.At(age).AsVector());
}
