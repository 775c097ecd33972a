using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A box whose two shorter sides are half circles.</summary>
public sealed class CapsuleCollider : Collider
{
    private Vector2 _size = new(1, 2);

    public Vector2 Size
    {
        get => _size;
        set => Set(ref _size, value);
    }

    private protected override void Form(ColliderShape shape, in Matrix3x2 turn)
    {
        var right = new Vector2(turn.M11, turn.M12) * Size.X / 2;
        var up = new Vector2(turn.M21, turn.M22) * Size.Y / 2;
        var (across, along) = right.LengthSquared() > up.LengthSquared() ? (up, right) : (right, up);
        var radius = across.Length();
        var reach = along == Vector2.Zero ? along : along * (1 - radius / along.Length());
        var middle = Vector2.Transform(Offset, turn);
        shape.Clear(radius);
        shape.Add([middle - reach, middle + reach]);
    }
}
