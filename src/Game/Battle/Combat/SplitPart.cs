using System.Numerics;

namespace Eightfold;

/// <summary>
/// Part that is severed when a unit dies. A physics body moves the part of the unit's skeleton until the unit is
/// reused. A large part has a skeleton of its own instead; see <see cref="Figure"/>.
/// </summary>
public sealed class SplitPart : SceneComponent
{
    private RigidBody _body = null!;
    private SkeletonPart? _part;
    private Transform? _owner;

    /// <summary>Name of the skeleton part that is severed, together with its child parts.</summary>
    public string Part { get; set; } = "head";

    /// <summary>Copy of the unit that shows only the severed part, with a physics body of its own. Null for a small part.</summary>
    public OnTouchGroundChangeAnim? Figure { get; set; }

    /// <summary>Second part that is severed at the same time, such as the weapon. Null for none.</summary>
    public SplitPart? Along { get; set; }

    /// <param name="isLeft">Whether the killing hit went to the left.</param>
    /// <param name="power">Initial speed in world units per second.</param>
    public void Release(BaseCharacterController unit, bool isLeft, float power, float turn)
    {
        Reset();
        if (unit.SkeletonAnimation.Part(Part) is not { } part) return;
        _owner = unit.Transform;
        // Independent of the further movement of the body.
        Transform.SetParent(_owner.Parent);
        if (Figure != null)
        {
            Transform.Place(_owner.Position, _owner.Rotation);
            Figure.CharacterController = unit;
            Object.ActiveSelf = true;
            Divide(unit.SkeletonAnimation, isOff: false);
            Divide(Figure.Object.Get<Skeleton>()!, isOff: true);
            Along.OrNull()?.LetGo(unit, Figure.Object.Get<Skeleton>()!);
            Along.OrNull()?.Release(unit, !isLeft, power / 2, turn);
            return;
        }
        var side = isLeft ? -1 : 1;
        var up = Vector2.TransformNormal(-Vector2.UnitY, part.ToWorld);
        Transform.Place(new Vector3(part.Position, 0), Rotations.FromEuler(0, 0, MathF.Atan2(-up.X, up.Y) * 180 / MathF.PI));
        Object.ActiveSelf = true;
        _part = part;
        part.Driver = Transform;
        _body.Velocity = new Vector2(side * power, power * 1.3f);
        _body.AngularVelocity = -side * turn;
        Along.OrNull()?.Release(unit, !isLeft, power / 2, turn);
    }

    /// <summary>Attaches the part to the unit again. The skeleton's setup pose then shows the whole unit.</summary>
    public void Reset()
    {
        Leave();
        Object.ActiveSelf = false;
        if (_owner != null) Transform.SetParent(_owner);
        _owner = null;
        Along.OrNull()?.Reset();
    }

    protected override void OnCreated() => _body = Object.Get<RigidBody>()!;

    protected override void OnTeardown()
    {
        Leave();
        Along.OrNull()?.Object.Destroy();
    }

    private void Leave()
    {
        if (_part is { } part) part.Driver = null;
        _part = null;
    }

    /// <summary>Moves the second part from the severed half back to the unit's own skeleton.</summary>
    private void LetGo(BaseCharacterController unit, Skeleton half)
    {
        foreach (var part in half.Parts) part.Visible &= !part.BelongsTo(Part);
        foreach (var part in unit.SkeletonAnimation.Parts) part.Visible |= part.BelongsTo(Part);
    }

    private void Divide(Skeleton skeleton, bool isOff)
    {
        foreach (var part in skeleton.Parts) part.Visible = part.BelongsTo(Part) == isOff;
    }
}
