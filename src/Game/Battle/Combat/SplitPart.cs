using System.Numerics;

namespace Eightfold;

/// <summary>
/// A part that comes off a unit when it dies. It falls, rolls and bounces by itself; the unit's picture of it goes
/// along until the unit is used again. A large part has a <see cref="Figure"/> of its own instead.
/// </summary>
public sealed class SplitPart : SceneComponent
{
    private RigidBody _body = null!;
    private SkeletonPart? _part;
    private Transform? _owner;

    /// <summary>The part of the drawing that comes off; what it carries goes with it.</summary>
    public string Part { get; set; } = "head";

    /// <summary>Looks like its unit, of which it shows only that part. It throws itself.</summary>
    public OnTouchGroundChangeAnim? Figure { get; set; }

    /// <summary>Comes off at the same time, and flies for itself: what it had in its hand.</summary>
    public SplitPart? Along { get; set; }

    /// <param name="isLeft">The way of the blow.</param>
    /// <param name="power">How fast it flies off, in units a second.</param>
    public void Release(BaseCharacterController unit, bool isLeft, float power, float turn)
    {
        Reset();
        if (unit.SkeletonAnimation.Part(Part) is not { } part) return;
        _owner = unit.Transform;
        // Wherever the rest of it goes.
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

    /// <summary>Back where it belongs. The setup pose shows the unit whole again.</summary>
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

    /// <summary>The half that flies off holds it no more.</summary>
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
