using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A circle. On an object with a non-uniform scale, it stays a circle and takes the larger scale.</summary>
public sealed class CircleCollider : Collider
{
    private float _radius = 0.5f;

    public float Radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    private protected override void BuildShape(ColliderShape shape, in Matrix3x2 transform)
    {
        var scale = MathF.Max(new Vector2(transform.M11, transform.M12).Length(), new Vector2(transform.M21, transform.M22).Length());
        shape.Clear(Radius * scale);
        shape.Add([Vector2.Transform(Offset, transform)]);
    }
}
