using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Point at which a cast or a body hits a collider. The normal points away from that collider.</summary>
/// <param name="Distance">Distance covered by the cast until the hit; 0 for a contact between colliders.</param>
public readonly record struct Hit(Collider Collider, Vector2 Point, Vector2 Normal, float Distance);
