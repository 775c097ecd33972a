using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Collision queries (raycasts, sweeps, overlaps) and contacts. Casts write their hits into the caller's buffer,
/// nearest first; overlaps write colliders in the order of their activation. Results that don't fit are dropped. Layer
/// masks come from <see cref="Layers"/>. The physics library's own sweeps aren't used because they stop 0.005 units
/// before a surface: too early for units, which keep a gap of only 0.01 from the ground.
/// </summary>
public sealed class Collisions
{
    /// <summary>
    /// Maximum distance at which colliders count as touching. Must be well below the gap of 0.01 that units keep from
    /// the ground.
    /// </summary>
    private const float ContactTolerance = 0.001f;

    private readonly ColliderShape _probe = new();
    private readonly MinkowskiDifference _difference = new();

    public Collisions()
    {
        Contacts = new Contacts(this);
        RigidBodies = new RigidBodies(this);
    }

    public Layers Layers { get; } = new();

    /// <summary>Gravity in units per second squared, for rigid bodies, units and particles.</summary>
    public Vector2 Gravity { get; set; } = new(0, -9.81f);

    internal ColliderTree Tree { get; } = new();

    internal Contacts Contacts { get; }

    internal RigidBodies RigidBodies { get; }

    /// <summary>Recorded casts for the debug overlay; null while it is off.</summary>
    internal List<RecordedCast>? RecordedCasts { get; set; }

    /// <summary>
    /// Casts a ray and returns the number of hits. A ray that starts inside a collider hits it at distance 0, with a
    /// normal against the ray.
    /// </summary>
    public int Raycast(Vector2 from, Vector2 direction, float length, Span<Hit> hits, int layerMask = Layers.All, bool includeTriggers = true)
    {
        _probe.Clear();
        _probe.Origin = from;
        _probe.Add([Vector2.Zero]);
        return Cast(_probe, null, NormalizeOrZero(direction), length, hits, layerMask, includeTriggers);
    }

    /// <summary>Casts a ray for the nearest hit.</summary>
    public bool Raycast(Vector2 from, Vector2 direction, float length, out Hit hit, int layerMask = Layers.All, bool includeTriggers = true)
    {
        hit = default;
        return Raycast(from, direction, length, new Span<Hit>(ref hit), layerMask, includeTriggers) > 0;
    }

    /// <summary>
    /// Sweeps a collider along a direction and returns the number of hits. Triggers and colliders of the same object
    /// are ignored. Colliders that already overlap at the start are hit at distance 0; a length of 0 finds only these.
    /// Sliding along a surface without penetrating it isn't a hit.
    /// </summary>
    public int Sweep(Collider collider, Vector2 direction, float length, Span<Hit> hits, int layerMask = Layers.All) =>
        Cast(collider.Shape, collider.Object, NormalizeOrZero(direction), length, hits, layerMask, includeTriggers: false);

    /// <summary>Sweeps a collider for the first hit.</summary>
    public bool Sweep(Collider collider, Vector2 direction, float length, out Hit hit, int layerMask = Layers.All)
    {
        hit = default;
        return Sweep(collider, direction, length, new Span<Hit>(ref hit), layerMask) > 0;
    }

    public int OverlapPoint(Vector2 point, Span<Collider> found, int layerMask = Layers.All, bool includeTriggers = true) =>
        OverlapCircle(point, 0, found, layerMask, includeTriggers);

    public int OverlapCircle(Vector2 center, float radius, Span<Collider> found, int layerMask = Layers.All, bool includeTriggers = true)
    {
        _probe.Clear(radius);
        _probe.Origin = center;
        _probe.Add([Vector2.Zero]);
        return Overlap(_probe, found, layerMask, includeTriggers);
    }

    public int OverlapBox(Vector2 center, Vector2 size, float degrees, Span<Collider> found, int layerMask = Layers.All, bool includeTriggers = true)
    {
        _probe.Clear();
        _probe.Origin = center;
        _probe.AddBox(Vector2.Zero, size, Matrix3x2.CreateRotation(degrees * (MathF.PI / 180)));
        return Overlap(_probe, found, layerMask, includeTriggers);
    }

    internal void Step()
    {
        RigidBodies.Step(World.Time.Delta);
        Contacts.Step();
    }

    /// <summary>Whether two parts touch. The normal points from the second to the first.</summary>
    internal bool AreTouching(ColliderShape a, int partA, ColliderShape b, int partB, out Vector2 normal)
    {
        normal = default;
        ref readonly var boxA = ref a.Part(partA);
        ref readonly var boxB = ref b.Part(partB);
        var offset = b.Origin - a.Origin;
        var separation = Vector2.Max(boxB.Min + offset - boxA.Max, boxA.Min - boxB.Max - offset);
        if (separation.X > ContactTolerance || separation.Y > ContactTolerance) return false;
        _difference.Set(a, partA, b, partB);
        return _difference.SignedDistance(out normal) <= ContactTolerance;
    }

    private int Overlap(ColliderShape shape, Span<Collider> found, int layerMask, bool includeTriggers)
    {
        var count = 0;
        for (var part = 0; part < shape.PartCount; part++)
            foreach (var (other, otherPart) in Tree.Query(shape.PartBounds(part).Grow(ContactTolerance)))
                if (Matches(other, null, layerMask, includeTriggers) && AreTouching(shape, part, other.Shape, otherPart, out _))
                    count = Insert(found, count, other);
        return count;
    }

    private int Cast(ColliderShape shape, SceneObject? ignoredObject, Vector2 direction, float length, Span<Hit> hits, int layerMask, bool includeTriggers)
    {
        var isRay = ignoredObject is null;
        var movement = direction * (length + ContactTolerance);
        var count = 0;
        for (var part = 0; part < shape.PartCount; part++)
        {
            var start = shape.PartBounds(part).Grow(ContactTolerance);
            var swept = Area.Between(start.Min + Vector2.Min(movement, Vector2.Zero), start.Max + Vector2.Max(movement, Vector2.Zero));
            foreach (var (other, otherPart) in Tree.Query(swept))
            {
                if (!Matches(other, ignoredObject, layerMask, includeTriggers) || !other.Shape.PartBounds(otherPart).Overlaps(swept)) continue;
                _difference.Set(shape, part, other.Shape, otherPart);
                float distance;
                Vector2 normal;
                var isHit = isRay
                    ? IsHitByRay(direction, length, out distance, out normal)
                    : IsHitBySweep(direction, length, out distance, out normal);
                if (!isHit) continue;
                var freeMovement = direction * MathF.Max(distance, 0);
                var point = isRay ? shape.Origin + freeMovement : MinkowskiDifference.ContactPoint(shape, part, other.Shape, otherPart, freeMovement, normal);
                count = Insert(hits, count, new Hit(other, point, normal, distance));
            }
        }
        // Overlaps have negative distances, so that the deepest one is sorted first. They are reported as 0.
        for (var i = 0; i < count && hits[i].Distance < 0; i++) hits[i] = hits[i] with { Distance = 0 };
        RecordedCasts?.Add(new RecordedCast(shape.Bounds, direction * length, count > 0 ? hits[0] : null));
        return count;
    }

    private bool IsHitByRay(Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        distance = _difference.SignedDistance(out normal);
        if (distance > 0) return _difference.Cast(direction, length, out distance, out normal);
        normal = -direction;
        return true;
    }

    /// <summary>
    /// Whether a sweep hits the other collider. Tolerates rounding errors: sliding along a surface that is just
    /// touched, or moving away from it, isn't a hit. A real overlap is a hit in any direction.
    /// </summary>
    private bool IsHitBySweep(Vector2 direction, float length, out float distance, out Vector2 normal)
    {
        distance = _difference.SignedDistance(out normal);
        if (distance < -ContactTolerance || length == 0) return distance <= ContactTolerance;
        if (distance <= ContactTolerance)
        {
            var approach = -Vector2.Dot(direction, normal);
            if (approach < 0.01f && approach * length - distance < ContactTolerance) return false;
            if (distance <= 0) return true;
        }
        return _difference.Cast(direction, length + ContactTolerance, out distance, out normal);
    }

    private static bool Matches(Collider other, SceneObject? ignoredObject, int layerMask, bool includeTriggers) =>
        (layerMask >> other.Object.Layer & 1) != 0 && (includeTriggers || !other.IsTrigger) && !ReferenceEquals(other.Object, ignoredObject);

    private static Vector2 NormalizeOrZero(Vector2 direction) =>
        direction == Vector2.Zero ? direction : Vector2.Normalize(direction);

    /// <summary>Inserts a hit, sorted by distance. Each collider is kept once, with its nearest hit.</summary>
    private static int Insert(Span<Hit> hits, int count, in Hit hit)
    {
        for (var i = 0; i < count; i++)
        {
            if (!ReferenceEquals(hits[i].Collider, hit.Collider)) continue;
            if (hits[i].Distance <= hit.Distance) return count;
            hits[(i + 1)..count--].CopyTo(hits[i..]);
            break;
        }
        var index = count;
        while (index > 0 && IsBefore(hit, hits[index - 1])) index--;
        if (index == hits.Length) return count;
        if (count == hits.Length) count--;
        hits[index..count].CopyTo(hits[(index + 1)..]);
        hits[index] = hit;
        return count + 1;
    }

    private static bool IsBefore(in Hit a, in Hit b) =>
        a.Distance < b.Distance || (a.Distance == b.Distance && a.Collider.ActivationNumber < b.Collider.ActivationNumber);

    private static int Insert(Span<Collider> found, int count, Collider collider)
    {
        var index = count;
        while (index > 0 && collider.ActivationNumber < found[index - 1].ActivationNumber) index--;
        if (index == found.Length || (index > 0 && ReferenceEquals(found[index - 1], collider))) return count;
        if (count == found.Length) count--;
        found[index..count].CopyTo(found[(index + 1)..]);
        found[index] = collider;
        return count + 1;
    }
}
