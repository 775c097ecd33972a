/*
 * Reduces the capsule to a line segment with a rounding radius, both measured after the transform.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A box whose two shorter sides are rounded to half circles.</summary>
public sealed class CapsuleCollider : Collider
{
    private Vector2 _size = new(1, 2);

    public Vector2 Size
    {
        get => _size;
        set => Set(ref _size, value);
    }

    private protected override void BuildShape(ColliderShape shape, in Matrix3x2 transform)
    {
        var right = new Vector2(transform.M11, transform.M12) * Size.X / 2;
        var up = new Vector2(transform.M21, transform.M22) * Size.Y / 2;
        var (across, along) = right.LengthSquared() > up.LengthSquared() ? (up, right) : (right, up);
        var radius = across.Length();
        // Size (1, 2) without scaling gives radius 0.5 and half axis (0, 0.5), so the ends reach 1
        // from the centre. The check avoids 0 / 0.
        var halfAxis = along == Vector2.Zero ? along : along * (1 - radius / along.Length());
        var center = Vector2.Transform(Offset, transform);
        // The radius comes first because Add widens the part's bounds by it.
        shape.Clear(radius);
        shape.Add([center - halfAxis, center + halfAxis]);
    }
}
