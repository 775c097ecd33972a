using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Collision of a particle with the ground, in world space.</summary>
public readonly record struct ParticleHit(Vector2 Point, Vector2 Normal, Vector2 Velocity);
