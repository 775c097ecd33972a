using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Animation of one member in a <see cref="NamedClip"/>, by keys of time and value.</summary>
public abstract class Track
{
    private readonly float[] _times;

    private protected Track(float[] times) => _times = times;

    internal float Length => _times[^1];

    /// <summary>Sets the member to its value at a time.</summary>
    internal void Apply(float time)
    {
        var next = 0;
        while (next < _times.Length && _times[next] <= time) next++;
        if (next == 0) Apply(0, 0, 0);
        else if (next == _times.Length) Apply(next - 1, next - 1, 0);
        else Apply(next - 1, next, (time - _times[next - 1]) / (_times[next] - _times[next - 1]));
    }

    /// <param name="fraction">Interpolation factor between the two keys, 0 to 1.</param>
    private protected abstract void Apply(int fromKey, int toKey, float fraction);
}

/// <summary>Interpolates between the keys. Unless it's linear, it eases in and out at each key.</summary>
internal sealed class SmoothTrack(AnimatedField field, float[] times, AnimatedValue[] values, bool linear) : Track(times)
{
    private protected override void Apply(int fromKey, int toKey, float fraction)
    {
        if (!linear) fraction = fraction * fraction * (3 - 2 * fraction);
        field.Property.Write(field.Target, Vector4.Lerp(values[fromKey].Numbers, values[toKey].Numbers, fraction));
    }
}

/// <summary>Keeps each value until the next key: for sprites, booleans and texts.</summary>
internal sealed class StepTrack(object target, Member member, float[] times, object?[] values) : Track(times)
{
    private protected override void Apply(int fromKey, int toKey, float fraction) => member.Set(target, values[fromKey]);
}
