using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Cubic curves between the keys of an animation. Each key has a row, with the coefficients of one cubic for every
/// number of the pose, from this key (0) to the next (1). The last row is constant.
/// </summary>
internal sealed class ClipCurves
{
    private readonly ClipKey[] _keys;
    private readonly int _numberCount;
    private readonly bool _loops;

    public ClipCurves(Channels channels, ClipKey[] keys, bool loops)
    {
        (_keys, _numberCount, _loops) = (keys, channels.NumberCount, loops);
        Coefficients = new Vector4[keys.Length * _numberCount];
        for (var i = 0; i < _numberCount; i++)
        {
            for (var keyIndex = 0; keyIndex < keys.Length - 1; keyIndex++) Coefficients[keyIndex * _numberCount + i] = CreateCurve(keyIndex, i);
            Coefficients[(keys.Length - 1) * _numberCount + i] = new Vector4(keys[^1].Pose[i], 0, 0, 0);
        }
    }

    public Vector4[] Coefficients { get; }

    /// <summary>
    /// Adjusts a foot that is on the ground at two successive keys. If the unit moves over the ground, the foot moves
    /// at a constant speed; otherwise it takes a step.
    /// </summary>
    /// <param name="footIndex">Index of the foot's position in the pose. The next number is the foot's height.</param>
    public void PlantFoot(int footIndex, bool isMoving, float relativeStepHeight)
    {
        for (var keyIndex = 0; keyIndex < _keys.Length - 1; keyIndex++)
        {
            var (from, to) = (_keys[keyIndex].Pose, _keys[keyIndex + 1].Pose);
            if (from[footIndex + 1] != 0 || to[footIndex + 1] != 0) continue;
            var difference = to[footIndex] - from[footIndex];
            if (isMoving) Coefficients[keyIndex * _numberCount + footIndex] = new Vector4(from[footIndex], difference, 0, 0);
            else Coefficients[keyIndex * _numberCount + footIndex + 1] += new Vector4(0, 1, -1, 0) * (4 * relativeStepHeight * MathF.Abs(difference));
        }
    }

    private Vector4 CreateCurve(int keyIndex, int i)
    {
        var (from, to) = (_keys[keyIndex].Pose[i], _keys[keyIndex + 1].Pose[i]);
        var difference = to - from;
        var ease = _keys[keyIndex + 1].Ease;
        switch (ease)
        {
            case KeyEase.Linear: return new Vector4(from, difference, 0, 0);
            case KeyEase.Hold: return new Vector4(from, 0, 0, 0);
            case KeyEase.In: return new Vector4(from, 0, difference, 0);
            case KeyEase.Out: return new Vector4(from, 2 * difference, -difference, 0);
        }
        var length = _keys[keyIndex + 1].Frame - _keys[keyIndex].Frame;
        var startSlope = SlopeAt(keyIndex, i) * length;
        var endSlope = ease == KeyEase.Rest ? 0 : SlopeAt(keyIndex + 1, i) * length;
        return new Vector4(from, startSlope, 3 * difference - 2 * startSlope - endSlope, startSlope + endSlope - 2 * difference);
    }

    /// <summary>Returns the slope of a number's curve at a key. It's 0 at a local minimum or maximum, so that the curve doesn't overshoot.</summary>
    private float SlopeAt(int keyIndex, int i)
    {
        var lastIndex = _keys.Length - 1;
        if (!_loops && (keyIndex == 0 || keyIndex == lastIndex)) return 0;
        if (_keys[_loops ? keyIndex % lastIndex : keyIndex].Ease == KeyEase.Rest) return 0;
        var ((frame0, value0), (frame1, value1), (frame2, value2)) = (KeyAt(keyIndex - 1, i), KeyAt(keyIndex, i), KeyAt(keyIndex + 1, i));
        var (previousSpan, nextSpan) = (frame1 - frame0, frame2 - frame1);
        var (slope0, slope1) = ((value1 - value0) / previousSpan, (value2 - value1) / nextSpan);
        if (slope0 * slope1 <= 0) return 0;
        var (weight0, weight1) = (2 * nextSpan + previousSpan, nextSpan + 2 * previousSpan);
        return (weight0 + weight1) / (weight0 / slope0 + weight1 / slope1);
    }

    /// <summary>Returns the frame and value of a key. In a loop, keys before the start and after the end are repeated.</summary>
    private (float Frame, float Value) KeyAt(int keyIndex, int i)
    {
        var lastIndex = _keys.Length - 1;
        var pass = keyIndex < 0 ? -1 : _loops && keyIndex > lastIndex ? 1 : 0;
        var keyframe = _keys[keyIndex - pass * lastIndex];
        return (keyframe.Frame + pass * _keys[^1].Frame, keyframe.Pose[i] + pass * (_keys[^1].Pose[i] - _keys[0].Pose[i]));
    }
}
