/*
 * Totals the children's requests, then splits spare length by weight, or takes a shortage from
 * what each child has between minimum and preferred. Distribute needs all Add calls done, and
 * LengthOf uses its two factors.
 */
namespace Eightfold.Engine;

/// <summary>Distributes the length of a row or column among its children.</summary>
internal struct SpaceDistribution(float spacing)
{
    private int _count;
    private float _min;
    private float _preferred;
    private float _flexible;
    private float _shrinkFactor;
    private float _spacePerWeight;

    public readonly SizeRequest Request => new(_min + TotalSpacing, _preferred + TotalSpacing, _flexible);

    /// <summary>Total length of all children, including the space between them.</summary>
    public float UsedLength { get; private set; }

    /// <summary>
    /// One gap fewer than children; without children, Max prevents a negative length.
    /// </summary>
    private readonly float TotalSpacing => Math.Max(0, _count - 1) * spacing;

    public void Add(SizeRequest child)
    {
        _count++;
        _min += child.Min;
        _preferred += child.Preferred;
        _flexible += child.Flexible;
    }

    public void Distribute(float available)
    {
        var remaining = available - Request.Preferred;
        // With 300 available, 200 preferred and weights 1 and 3, this is 100 / 4 = 25, so the
        // children grow by 25 and 75.
        _spacePerWeight = remaining > 0 && _flexible > 0 ? remaining / _flexible : 0;
        _shrinkFactor = remaining < 0 && _preferred > _min ? Math.Min(1, -remaining / (_preferred - _min)) : 0;
        UsedLength = Request.Preferred + _spacePerWeight * _flexible - _shrinkFactor * (_preferred - _min);
    }

    public readonly float LengthOf(SizeRequest child) =>
        child.Preferred + _spacePerWeight * child.Flexible - _shrinkFactor * (child.Preferred - child.Min);
}
