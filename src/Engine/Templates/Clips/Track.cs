using System.Numerics;

namespace Eightfold.Engine;

/// <summary>One member that a <see cref="NamedClip"/> changes, by keys of time and value.</summary>
public abstract class Track
{
    private readonly float[] _times;

    private protected Track(float[] times) => _times = times;

    internal float Length => _times[^1];

    /// <summary>Sets the member to its value at a time.</summary>
    internal void Show(float time)
    {
        var next = 0;
        while (next < _times.Length && _times[next] <= time) next++;
        if (next == 0) Show(0, 0, 0);
        else if (next == _times.Length) Show(next - 1, next - 1, 0);
        else Show(next - 1, next, (time - _times[next - 1]) / (_times[next] - _times[next - 1]));
    }

    /// <param name="share">How far the time lies between the two keys.</param>
    private protected abstract void Show(int from, int to, float share);
}

/// <summary>Goes from key to key, resting at each unless it is linear.</summary>
internal sealed class SmoothTrack(AnimatedField field, float[] times, Amount[] values, bool linear) : Track(times)
{
    private protected override void Show(int from, int to, float share)
    {
        if (!linear) share = share * share * (3 - 2 * share);
        field.Property.Write(field.Target, Vector4.Lerp(values[from].Numbers, values[to].Numbers, share));
    }
}

/// <summary>Keeps each value until the next key: for pictures, switches and words.</summary>
internal sealed class StepTrack(object target, Member member, float[] times, object?[] values) : Track(times)
{
    private protected override void Show(int from, int to, float share) => member.Set(target, values[from]);
}
