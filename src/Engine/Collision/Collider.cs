using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shape that can be met. It follows the transform of its object, mirrored and scaled with it, and may be
/// resized as often as you like.
/// </summary>
public abstract class Collider : SceneComponent
{
    /// <summary>Felt but not solid: sweeps pass through it.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>Where its middle lies, in the space of its object.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The upright rectangle around it in the world, as it stands now.</summary>
    public Area Bounds => default;
}
