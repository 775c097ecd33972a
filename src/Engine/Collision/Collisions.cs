using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// All colliders: casts, overlaps and contacts. Casts write into the caller's buffer, nearest first, overlaps in
/// the order in which the colliders were switched on; what doesn't fit is left out. Masks come from <see cref="Layers"/>.
/// </summary>
public sealed class Collisions
{
    public Layers Layers { get; } = new();

    /// <summary>What pulls loose bodies, in units a second squared.</summary>
    public Vector2 Gravity { get; set; } = new(0, -9.81f);

    /// <summary>What a ray meets. One that starts inside a collider meets it at distance 0, with a normal against the ray.</summary>
    public int Ray(Vector2 from, Vector2 direction, float length, Span<Hit> hits, int layers = Layers.All, bool triggers = true) => 0;

    /// <summary>The nearest thing that a ray meets.</summary>
    public bool Ray(Vector2 from, Vector2 direction, float length, out Hit hit, int layers = Layers.All, bool triggers = true)
    {
        hit = default;
        return Ray(from, direction, length, new Span<Hit>(ref hit), layers, triggers) > 0;
    }

    /// <summary>
    /// What a collider would bump into on its way; triggers and colliders of its own object never count. What it
    /// touches at the start is met at distance 0, and a length of 0 asks for just that.
    /// </summary>
    public int Sweep(Collider collider, Vector2 direction, float length, Span<Hit> hits, int layers = Layers.All) => 0;

    /// <summary>The first thing that a collider would bump into.</summary>
    public bool Sweep(Collider collider, Vector2 direction, float length, out Hit hit, int layers = Layers.All)
    {
        hit = default;
        return Sweep(collider, direction, length, new Span<Hit>(ref hit), layers) > 0;
    }

    public int OverlapPoint(Vector2 point, Span<Collider> found, int layers = Layers.All, bool triggers = true) => 0;

    public int OverlapCircle(Vector2 center, float radius, Span<Collider> found, int layers = Layers.All, bool triggers = true) => 0;

    public int OverlapBox(Vector2 center, Vector2 size, float degrees, Span<Collider> found, int layers = Layers.All, bool triggers = true) => 0;

    /// <summary>What a collider touches where it stands, those of its own object left out.</summary>
    public int Overlap(Collider collider, Span<Collider> found, int layers = Layers.All, bool triggers = true) => 0;

    internal void Step() { }
}
