using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Motion smear: the trail of a weapon over the last frames, widest at the weapon. Makes very fast attacks visible.</summary>
internal sealed class MotionSmear
{
    /// <summary>Lifetime of a point, in frames.</summary>
    private const float LifetimeFrames = 3.5f;

    private readonly Point[] _points = new Point[64];
    private int _count;
    private bool _startsTrail = true;

    /// <summary>
    /// Adds the position of the weapon's edge, from its outer to its inner end, and how many frames ago it was there.
    /// Several positions per frame give a smooth curve.
    /// </summary>
    public void Add(Vector2 outer, Vector2 inner, float age)
    {
        if (_count == _points.Length) _points.AsSpan(1, --_count).CopyTo(_points);
        _points[_count++] = new Point(outer, inner, age, _startsTrail);
        _startsTrail = false;
    }

    /// <summary>Ends the current trail. The next point begins a new one.</summary>
    public void EndTrail() => _startsTrail = true;

    public void AgePoints(float frames)
    {
        var expired = 0;
        for (var i = 0; i < _count; i++)
            if ((_points[i].Age += frames) > LifetimeFrames)
                expired = i + 1;
        if (expired == 0) return;
        _count -= expired;
        _points.AsSpan(expired, _count).CopyTo(_points);
    }

    public void Clear() => _count = 0;

    public void Draw(Batch batch, Texture texture, Area uv, uint color, uint darkTint)
    {
        if (_count < 2) return;
        var vertices = batch.ReserveQuads(texture, _count - 1);
        for (var i = 0; i < _count - 1; i++)
        {
            var newer = _points[i + 1];
            // Doesn't connect separate trails.
            var older = newer.StartsTrail ? newer : _points[i];
            vertices[i * 4] = CreateVertex(older, older.Inner, 1);
            vertices[i * 4 + 1] = CreateVertex(newer, newer.Inner, 1);
            vertices[i * 4 + 2] = CreateVertex(newer, newer.Outer, 0);
            vertices[i * 4 + 3] = CreateVertex(older, older.Outer, 0);
        }

        Vertex CreateVertex(Point point, Vector2 edge, float v)
        {
            var age = point.Age / LifetimeFrames;
            return new Vertex(
                Vector2.Lerp(edge, point.Outer, age),
                uv.Min + uv.Size * new Vector2(age, v), color, darkTint);
        }
    }

    private struct Point(Vector2 outer, Vector2 inner, float age, bool startsTrail)
    {
        public readonly bool StartsTrail = startsTrail;
        public readonly Vector2 Outer = outer;
        public readonly Vector2 Inner = inner;
        public float Age = age;
    }
}
