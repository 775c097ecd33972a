using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The ways between the keys of an animation as cubics: a row for each key with one cubic for every number, the way
/// to the next key in the powers of 0 to 1. The last row stands still.
/// </summary>
internal sealed class ClipCurves
{
    private readonly ClipKey[] _keys;
    private readonly int _width;
    private readonly bool _loops;

    public ClipCurves(Channels channels, ClipKey[] keys, bool loops)
    {
        (_keys, _width, _loops) = (keys, channels.Count, loops);
        All = new Vector4[keys.Length * _width];
        for (var i = 0; i < _width; i++)
        {
            for (var key = 0; key < keys.Length - 1; key++) All[key * _width + i] = Way(key, i);
            All[(keys.Length - 1) * _width + i] = new Vector4(keys[^1].Pose[i], 0, 0, 0);
        }
    }

    public Vector4[] All { get; }

    /// <summary>
    /// A foot that is on the ground at two successive keys moves evenly below a unit that travels; otherwise it takes
    /// a step.
    /// </summary>
    /// <param name="foot">Where its place stands; its height follows.</param>
    public void Plant(int foot, bool travels, float step)
    {
        for (var key = 0; key < _keys.Length - 1; key++)
        {
            var (from, to) = (_keys[key].Pose, _keys[key + 1].Pose);
            if (from[foot + 1] != 0 || to[foot + 1] != 0) continue;
            var way = to[foot] - from[foot];
            if (travels) All[key * _width + foot] = new Vector4(from[foot], way, 0, 0);
            else All[key * _width + foot + 1] += new Vector4(0, 1, -1, 0) * (4 * step * MathF.Abs(way));
        }
    }

    private Vector4 Way(int key, int i)
    {
        var (from, to) = (_keys[key].Pose[i], _keys[key + 1].Pose[i]);
        var way = to - from;
        var ease = _keys[key + 1].Ease;
        switch (ease)
        {
            case KeyEase.Linear: return new Vector4(from, way, 0, 0);
            case KeyEase.Hold: return new Vector4(from, 0, 0, 0);
            case KeyEase.In: return new Vector4(from, 0, way, 0);
            case KeyEase.Out: return new Vector4(from, 2 * way, -way, 0);
        }
        var length = _keys[key + 1].Frame - _keys[key].Frame;
        var start = Flow(key, i) * length;
        var end = ease == KeyEase.Rest ? 0 : Flow(key + 1, i) * length;
        return new Vector4(from, start, 3 * way - 2 * start - end, start + end - 2 * way);
    }

    /// <summary>How fast a number passes a key: it flows on where it keeps its direction and rests where it turns.</summary>
    private float Flow(int key, int i)
    {
        var last = _keys.Length - 1;
        if (!_loops && (key == 0 || key == last)) return 0;
        if (_keys[_loops ? key % last : key].Ease == KeyEase.Rest) return 0;
        var ((frame0, value0), (frame1, value1), (frame2, value2)) = (At(key - 1, i), At(key, i), At(key + 1, i));
        var (before, after) = (frame1 - frame0, frame2 - frame1);
        var (slope0, slope1) = ((value1 - value0) / before, (value2 - value1) / after);
        if (slope0 * slope1 <= 0) return 0;
        var (weight0, weight1) = (2 * after + before, after + 2 * before);
        return (weight0 + weight1) / (weight0 / slope0 + weight1 / slope1);
    }

    /// <summary>A key, or the one that a loop has before its start or after its end.</summary>
    private (float Frame, float Value) At(int key, int i)
    {
        var last = _keys.Length - 1;
        var round = key < 0 ? -1 : _loops && key > last ? 1 : 0;
        var at = _keys[key - round * last];
        return (at.Frame + round * _keys[^1].Frame, at.Pose[i] + round * (_keys[^1].Pose[i] - _keys[0].Pose[i]));
    }
}
