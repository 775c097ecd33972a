using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A box whose two shorter sides are half circles.</summary>
public sealed class CapsuleCollider : Collider
{
    public Vector2 Size { get; set; } = new(1, 2);
}
