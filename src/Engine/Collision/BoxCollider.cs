/*
 * Builds a single part with four corners around Offset; a new Size makes the shape outdated
 * through Set.
 */
using System.Numerics;

namespace Eightfold.Engine;

public sealed class BoxCollider : Collider
{
    private Vector2 _size = Vector2.One;

    public Vector2 Size
    {
        get => _size;
        set => Set(ref _size, value);
    }

    private protected override void BuildShape(ColliderShape shape, in Matrix3x2 transform) => shape.AddBox(Offset, Size, transform);
}
