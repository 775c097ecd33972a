using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Lets its object fall, bounce and roll in fixed steps: debris, drops, eggs. Its form is the solid colliders on
/// the same object.
/// </summary>
public sealed class LooseBody : SceneComponent
{
    public BodyKind Kind { get; set; }

    /// <summary>Units a second; exactly zero while the body sleeps.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Spin { get; set; }

    public float Mass { get; set; } = 1;

    public float GravityScale { get; set; } = 1;

    public bool FreezeRotation { get; set; }

    public float Friction { get; set; } = 0.4f;

    /// <summary>How much speed a bounce keeps, 0 to 1.</summary>
    public float Bounce { get; set; }

    public bool IsAsleep => false;

    /// <summary>Changes its speed at once by impulse ÷ mass.</summary>
    public void Push(Vector2 impulse) { }

    /// <summary>A turning impulse.</summary>
    public void Twist(float impulse) { }

    /// <summary>Pushes during the next fixed step only.</summary>
    public void AddForce(Vector2 force) { }

    /// <summary>Turns during the next fixed step only.</summary>
    public void AddTorque(float torque) { }
}

/// <summary>How a <see cref="LooseBody"/> moves: by all that happens to it, by its own speed alone, or not at all.</summary>
public enum BodyKind : byte { Dynamic, Kinematic, Static }
