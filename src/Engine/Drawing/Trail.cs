using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Trail behind a moving object: a band that narrows and fades.</summary>
public sealed class Trail : Renderer, ITinted
{
    private const int MaxPoints = 128;

    private readonly (Vector2 Position, double Time)[] _points = new (Vector2, double)[MaxPoints];
    private readonly RibbonPoint[] _ribbon = new RibbonPoint[MaxPoints + 1];
    private int _oldestIndex;
    private int _count;

    /// <summary>Lifetime of each point, in seconds.</summary>
    public float PointLifetime { get; set; } = 0.3f;

    public float Width { get; set; } = 0.3f;

    /// <summary>Width factor, from the object (0) to the end (1).</summary>
    public Curve WidthOverLength { get; set; } = new(new Curve.Key(0, 1, -1, -1), new Curve.Key(1, 0, -1, -1));

    public Color Color { get; set; } = Color.White;

    /// <summary>Colour factor, from the object (0) to the end (1).</summary>
    public Gradient ColorOverLength { get; set; } = new(new Gradient.Key(0, Color.White), new Gradient.Key(1, Color.Transparent));

    public bool Additive { get; set; } = true;

    public Sprite? Sprite { get; set; }

    public float Softness { get; set; } = 0.6f;

    /// <summary>Minimum distance between two points, in world units.</summary>
    public float MinPointDistance { get; set; } = 0.08f;

    /// <summary>Whether new points are added. Existing ones fade in any case.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Removes all points: after the object was teleported or taken from a pool.</summary>
    public void Clear() => _count = 0;

    protected internal override void OnActivated() => Clear();

    protected internal override void OnLateFrame()
    {
        var now = World.Time.Now;
        while (_count > 0 && now - _points[_oldestIndex].Time > PointLifetime)
        {
            _oldestIndex = (_oldestIndex + 1) % MaxPoints;
            _count--;
        }
        if (!Emits) return;
        var position = Transform.DrawnPosition.AsVector2();
        if (_count > 0 && Vector2.DistanceSquared(PointFromEnd(0).Position, position) < MinPointDistance * MinPointDistance) return;
        if (_count == MaxPoints)
        {
            _oldestIndex = (_oldestIndex + 1) % MaxPoints;
            _count--;
        }
        _points[(_oldestIndex + _count++) % MaxPoints] = (position, now);
    }

    protected internal override void Draw(Batch batch)
    {
        var count = 0;
        if (Emits && _count > 0) _ribbon[count++] = CreateRibbonPoint(Transform.Position.AsVector2(), 0);
        for (var i = 0; i < _count; i++)
        {
            var (position, time) = PointFromEnd(i);
            _ribbon[count++] = CreateRibbonPoint(position, (float)((World.Time.Now - time) / PointLifetime));
        }
        Ribbon.Draw(batch, _ribbon.AsSpan(0, count), Sprite, Softness);
    }

    private (Vector2 Position, double Time) PointFromEnd(int stepsBack) => _points[(_oldestIndex + _count - 1 - stepsBack) % MaxPoints];

    private RibbonPoint CreateRibbonPoint(Vector2 position, float age) =>
        new(position, Width * WidthOverLength.At(age), Batch.Pack(Color * ColorOverLength.At(age), Additive ? Blend.Additive : Blend.Normal));
}
