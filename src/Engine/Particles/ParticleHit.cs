using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A particle met the ground, in the world.</summary>
public readonly record struct ParticleHit(Vector2 Point, Vector2 Normal, Vector2 Velocity);
