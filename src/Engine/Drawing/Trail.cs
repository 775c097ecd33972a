using System.Numerics;

namespace Eightfold.Engine;

/// <summary>What a moving object leaves behind: a band that thins out and fades.</summary>
public sealed class Trail : Renderer, ITinted
{
    private const int MostPoints = 128;

    private readonly (Vector2 Place, double Time)[] _points = new (Vector2, double)[MostPoints];
    private readonly RibbonPoint[] _ribbon = new RibbonPoint[MostPoints + 1];
    private int _first;
    private int _count;

    /// <summary>Seconds that each piece of it stays.</summary>
    public float Life { get; set; } = 0.3f;

    public float Width { get; set; } = 0.3f;

    /// <summary>Times the width, from the object (0) to the end (1).</summary>
    public Curve WidthOverLength { get; set; } = new(new Curve.Key(0, 1, -1, -1), new Curve.Key(1, 0, -1, -1));

    public Color Color { get; set; } = Color.White;

    /// <summary>Times the colour, from the object (0) to the end (1).</summary>
    public Gradient ColorOverLength { get; set; } = new(new Gradient.Key(0, Color.White), new Gradient.Key(1, Color.Clear));

    public bool Additive { get; set; } = true;

    public Sprite? Sprite { get; set; }

    public float Softness { get; set; } = 0.6f;

    /// <summary>The way after which a new point is set.</summary>
    public float Step { get; set; } = 0.08f;

    /// <summary>Whether it grows; what is there fades in any case.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Forgets what it left behind: after an object was placed anew, or came from a pool.</summary>
    public void Clear() => _count = 0;

    protected internal override void OnActivated() => Clear();

    protected internal override void OnLateFrame()
    {
        var now = World.Time.Now;
        while (_count > 0 && now - _points[_first].Time > Life)
        {
            _first = (_first + 1) % MostPoints;
            _count--;
        }
        if (!Emits) return;
        var place = Transform.DrawnPosition.AsVector2();
        if (_count > 0 && Vector2.DistanceSquared(Newest(0).Place, place) < Step * Step) return;
        if (_count == MostPoints)
        {
            _first = (_first + 1) % MostPoints;
            _count--;
        }
        _points[(_first + _count++) % MostPoints] = (place, now);
    }

    protected internal override void Draw(Batch batch)
    {
        var count = 0;
        if (Emits && _count > 0) _ribbon[count++] = Point(Transform.Position.AsVector2(), 0);
        for (var i = 0; i < _count; i++)
        {
            var (place, time) = Newest(i);
            _ribbon[count++] = Point(place, (float)((World.Time.Now - time) / Life));
        }
        Ribbon.Draw(batch, _ribbon.AsSpan(0, count), Sprite, Softness);
    }

    private (Vector2 Place, double Time) Newest(int back) => _points[(_first + _count - 1 - back) % MostPoints];

    private RibbonPoint Point(Vector2 place, float age) =>
        new(place, Width * WidthOverLength.At(age), Batch.Pack(Color * ColorOverLength.At(age), Additive ? Blend.Additive : Blend.Normal));
}
