/*
 * Sums the children's wishes, then turns the room into one grow and one shrink factor that apply
 * to all of them. Add every child first, then call ShareOut, then Of with the same wishes.
 */
namespace Eightfold.Engine;

/// <summary>Shares the length of a row or column out among its children.</summary>
internal struct LineRoom(float spacing)
{
    private int _count;
    private float _min;
    private float _preferred;
    private float _flexible;
    private float _shrink;
    private float _grow;

    public readonly SizeWish Wish => new(_min + Gaps, _preferred + Gaps, _flexible);

    /// <summary>What all children take together.</summary>
    public float Taken { get; private set; }

    private readonly float Gaps => Math.Max(0, _count - 1) * spacing;

    public void Add(SizeWish child)
    {
        _count++;
        _min += child.Min;
        _preferred += child.Preferred;
        _flexible += child.Flexible;
    }

    public void ShareOut(float room)
    {
        var left = room - Wish.Preferred;
        _grow = left > 0 && _flexible > 0 ? left / _flexible : 0;
        // At 1, each child is down to its minimum; with even less room, Taken exceeds it. Minimum
        // 20, preferred 100, room 60: 40 / 80 = 0.5.
        _shrink = left < 0 && _preferred > _min ? Math.Min(1, -left / (_preferred - _min)) : 0;
        Taken = Wish.Preferred + _grow * _flexible - _shrink * (_preferred - _min);
    }

    public readonly float Of(SizeWish child) =>
        child.Preferred + _grow * child.Flexible - _shrink * (child.Preferred - child.Min);
}
