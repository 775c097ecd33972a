using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// All colliders: casts, overlaps and contacts. Casts write into the caller's buffer, nearest first, overlaps in
/// the order in which the colliders were switched on; what doesn't fit is left out. Masks come from <see cref="Layers"/>.
/// </summary>
public sealed class Collisions
{
    /// <summary>Two solid things this close touch: a tenth of the gap that units keep from the ground.</summary>
    private const float Close = 0.001f;

    private readonly ColliderShape _probe = new();
    private readonly ShapeSum _sum = new();

    public Collisions()
    {
        Contacts = new Contacts(this);
        Loose = new LooseBodies(this);
    }

    public Layers Layers { get; } = new();

    /// <summary>What pulls loose bodies, in units a second squared.</summary>
    public Vector2 Gravity { get; set; } = new(0, -9.81f);

    internal ColliderTree Tree { get; } = new();

    internal Contacts Contacts { get; }

    internal LooseBodies Loose { get; }

    /// <summary>The casts since it was emptied; null while nobody looks.</summary>
    internal List<CastTrace>? Traces { get; set; }

    /// <summary>What a ray meets. One that starts inside a collider meets it at distance 0, with a normal against the ray.</summary>
    public int Ray(Vector2 from, Vector2 direction, float length, Span<Hit> hits, int layers = Layers.All, bool triggers = true)
    {
        _probe.Clear();
        _probe.Origin = from;
        _probe.Add([Vector2.Zero]);
        return Cast(_probe, null, Direction(direction), length, hits, layers, triggers);
    }

    /// <summary>The nearest thing that a ray meets.</summary>
    public bool Ray(Vector2 from, Vector2 direction, float length, out Hit hit, int layers = Layers.All, bool triggers = true)
    {
        hit = default;
        return Ray(from, direction, length, new Span<Hit>(ref hit), layers, triggers) > 0;
    }

    /// <summary>
    /// What a collider would bump into on its way; triggers and colliders of its own object never count. What it
    /// overlaps at the start is met at distance 0, and a length of 0 asks for just that; along what it barely touches
    /// it may slide.
    /// </summary>
    public int Sweep(Collider collider, Vector2 direction, float length, Span<Hit> hits, int layers = Layers.All) =>
        Cast(collider.Shape, collider.Object, Direction(direction), length, hits, layers, triggers: false);

    /// <summary>The first thing that a collider would bump into.</summary>
    public bool Sweep(Collider collider, Vector2 direction, float length, out Hit hit, int layers = Layers.All)
    {
        hit = default;
        return Sweep(collider, direction, length, new Span<Hit>(ref hit), layers) > 0;
    }

    public int OverlapPoint(Vector2 point, Span<Collider> found, int layers = Layers.All, bool triggers = true) =>
        OverlapCircle(point, 0, found, layers, triggers);

    public int OverlapCircle(Vector2 center, float radius, Span<Collider> found, int layers = Layers.All, bool triggers = true)
    {
        _probe.Clear(radius);
        _probe.Origin = center;
        _probe.Add([Vector2.Zero]);
        return Overlap(_probe, found, layers, triggers);
    }

    public int OverlapBox(Vector2 center, Vector2 size, float degrees, Span<Collider> found, int layers = Layers.All, bool triggers = true)
    {
        _probe.Clear();
        _probe.Origin = center;
        _probe.AddBox(Vector2.Zero, size, Matrix3x2.CreateRotation(degrees * (MathF.PI / 180)));
        return Overlap(_probe, found, layers, triggers);
    }

    internal void Step()
    {
        Loose.Step(World.Time.Delta);
        Contacts.Step();
    }

    /// <summary>Whether two parts touch; the normal leads from the second to the first.</summary>
    internal bool Touch(ColliderShape a, int partA, ColliderShape b, int partB, out Vector2 normal)
    {
        normal = default;
        ref readonly var boxA = ref a.Part(partA);
        ref readonly var boxB = ref b.Part(partB);
        var away = b.Origin - a.Origin;
        var apart = Vector2.Max(boxB.Min + away - boxA.Max, boxA.Min - boxB.Max - away);
        if (apart.X > Close || apart.Y > Close) return false;
        _sum.Set(a, partA, b, partB);
        return _sum.Gap(out normal) <= Close;
    }

    private int Overlap(ColliderShape shape, Span<Collider> found, int layers, bool triggers)
    {
        var count = 0;
        for (var part = 0; part < shape.PartCount; part++)
            foreach (var (other, otherPart) in Tree.Query(shape.Box(part).Grow(Close)))
                if (Counts(other, null, layers, triggers) && Touch(shape, part, other.Shape, otherPart, out _))
                    count = Insert(found, count, other);
        return count;
    }

    private int Cast(ColliderShape shape, SceneObject? own, Vector2 direction, float length, Span<Hit> hits, int layers, bool triggers)
    {
        var isRay = own is null;
        var way = direction * (length + Close);
        var count = 0;
        for (var part = 0; part < shape.PartCount; part++)
        {
            var start = shape.Box(part).Grow(Close);
            var swept = Area.Between(start.Min + Vector2.Min(way, Vector2.Zero), start.Max + Vector2.Max(way, Vector2.Zero));
            foreach (var (other, otherPart) in Tree.Query(swept))
            {
                if (!Counts(other, own, layers, triggers) || !other.Shape.Box(otherPart).Overlaps(swept)) continue;
                _sum.Set(shape, part, other.Shape, otherPart);
                float distance;
                Vector2 normal;
                var meets = isRay
                    ? RayMeets(direction, length, out distance, out normal)
                    : SweepMeets(direction, length, out distance, out normal);
                if (!meets) continue;
                var free = direction * MathF.Max(distance, 0);
                var point = isRay ? shape.Origin + free : ShapeSum.Point(shape, part, other.Shape, otherPart, free, normal);
                count = Insert(hits, count, new Hit(other, point, normal, distance));
            }
        }
        // What lies deepest came first; none of them is nearer than 0.
        for (var i = 0; i < count && hits[i].Distance < 0; i++) hits[i] = hits[i] with { Distance = 0 };
        Traces?.Add(new CastTrace(shape.Bounds, direction * length, count > 0 ? hits[0] : null));
        return count;
    }

    private bool RayMeets(Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        distance = _sum.Gap(out normal);
        if (distance > 0) return _sum.Meet(direction, length, out distance, out normal);
        normal = -direction;
        return true;
    }

    /// <summary>
    /// What walks has rounding errors: it may slide along what it just touches, or leave it. What overlaps is met
    /// whatever the direction.
    /// </summary>
    private bool SweepMeets(Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        distance = _sum.Gap(out normal);
        if (distance < -Close || length == 0) return distance <= Close;
        if (distance <= Close)
        {
            var approach = -Vector2.Dot(direction, normal);
            if (approach < 0.01f && approach * length - distance < Close) return false;
            if (distance <= 0) return true;
        }
        return _sum.Meet(direction, length + Close, out distance, out normal);
    }

    private static bool Counts(Collider other, SceneObject? own, int layers, bool triggers) =>
        (layers >> other.Object.Layer & 1) != 0 && (triggers || !other.IsTrigger) && !ReferenceEquals(other.Object, own);

    private static Vector2 Direction(Vector2 direction) =>
        direction == Vector2.Zero ? direction : Vector2.Normalize(direction);

    /// <summary>Puts a hit in its place among those found so far: nearest first, each collider once.</summary>
    private static int Insert(Span<Hit> hits, int count, in Hit hit)
    {
        for (var i = 0; i < count; i++)
        {
            if (!ReferenceEquals(hits[i].Collider, hit.Collider)) continue;
            if (hits[i].Distance <= hit.Distance) return count;
            hits[(i + 1)..count--].CopyTo(hits[i..]);
            break;
        }
        var place = count;
        while (place > 0 && IsBefore(hit, hits[place - 1])) place--;
        if (place == hits.Length) return count;
        if (count == hits.Length) count--;
        hits[place..count].CopyTo(hits[(place + 1)..]);
        hits[place] = hit;
        return count + 1;
    }

    private static bool IsBefore(in Hit a, in Hit b) =>
        a.Distance < b.Distance || (a.Distance == b.Distance && a.Collider.Number < b.Collider.Number);

    private static int Insert(Span<Collider> found, int count, Collider collider)
    {
        var place = count;
        while (place > 0 && collider.Number < found[place - 1].Number) place--;
        if (place == found.Length || (place > 0 && ReferenceEquals(found[place - 1], collider))) return count;
        if (count == found.Length) count--;
        found[place..count].CopyTo(found[(place + 1)..]);
        found[place] = collider;
        return count + 1;
    }
}
