using System.Numerics;

namespace Eightfold;

/// <summary>
/// Severed part of a dead unit with a skeleton of its own, such as half of its body. It flies head first, bounces off
/// walls, and changes its pose when it lands. Its parent has the physics body and the
/// <see cref="SeveredFigureCollision"/>.
/// </summary>
public sealed class SeveredFigure : SceneComponent
{
    /// <summary>Factor for the horizontal impulse after hitting a wall.</summary>
    private const float BounceFactor = -0.4f;

    private Skeleton _skeleton = null!;
    private RigidBody _body = null!;
    private Vector2 _lastPosition;
    private float _impulseX;
    private bool _isFacingLeft;
    private bool _fliesBackwards;
    private bool _hasLanded;

    /// <summary>Animation in flight when thrown backwards.</summary>
    public string BackwardFlightAnimation { get; set; } = "";

    public string ForwardFlightAnimation { get; set; } = "";

    /// <summary>Animation on the ground after <see cref="BackwardFlightAnimation"/>.</summary>
    public string BackwardLandingAnimation { get; set; } = "";

    public string ForwardLandingAnimation { get; set; } = "";

    public float LaunchImpulse { get; set; }

    /// <summary>Launch angle in degrees, clockwise from straight up. Mirrored for a flight to the left.</summary>
    public float LaunchAngle { get; set; }

    /// <summary>Pivot of the rotation. Null for the object's own position.</summary>
    public Transform? RotationPivot { get; set; }

    /// <summary>Unit that the part belongs to. Its corpse stays until the part has landed.</summary>
    public BaseCharacterController? Unit { get; set; }

    private Transform BodyTransform => _body.Transform;

    private Vector2 BodyPosition => BodyTransform.DrawnPosition.AsVector2();

    /// <summary>Called when the physics body hits an obstacle.</summary>
    public void OnBodyHit(Hit hit)
    {
        if (_hasLanded) return;
        if (hit.Normal.Y > 0.01f)
        {
            Land();
            return;
        }
        BodyTransform.Rotation = Rotations.HalfTurn * BodyTransform.Rotation;
        _isFacingLeft = !_isFacingLeft;
        _impulseX *= BounceFactor;
        _body.ApplyImpulse(new Vector2(_impulseX, 0));
    }

    protected override void OnCreated() => (_skeleton, _body) = (Object.Get<Skeleton>()!, Object.GetInParents<RigidBody>()!);

    protected override void OnActivated()
    {
        _body.Kind = BodyKind.Dynamic;
        _isFacingLeft = Unit.OrNull() is { State.IsFacingLeft: true };
        var fliesLeft = Unit.OrNull() is { WasKilledToLeft: true };
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(fliesLeft ? -LaunchAngle : LaunchAngle));
        var impulse = new Vector2(sin, cos) * LaunchImpulse;
        _impulseX = impulse.X;
        _body.ApplyImpulse(impulse);
        (_hasLanded, _lastPosition) = (false, BodyPosition);
        _fliesBackwards = fliesLeft != _isFacingLeft;
        _skeleton.Play(0, _fliesBackwards ? BackwardFlightAnimation : ForwardFlightAnimation, loop: true);
        _skeleton.UpdatePose();
        RotateAlong(impulse);
    }

    protected override void OnEveryFrame()
    {
        if (_hasLanded || World.Time.Delta <= 0) return;
        RotateAlong(BodyPosition - _lastPosition);
        _lastPosition = BodyPosition;
        // In a hole, the part would fall forever.
        if (_body.Velocity.LengthSquared() < 1e-10f || BodyPosition.Y < Holes.FallLimitY) Land();
    }

    protected override void OnDeactivated()
    {
        ResetTransform();
        BodyTransform.Teleport(Vector3.Zero, Quaternion.Identity);
        (_body.Kind, _body.Velocity) = (BodyKind.Dynamic, default);
        _skeleton.ClearAll();
        _skeleton.ResetPose();
    }

    private void Land()
    {
        _hasLanded = true;
        (_body.Velocity, _body.AngularVelocity, _body.Kind) = (default, 0, BodyKind.Kinematic);
        ResetTransform();
        _skeleton.ClearAll();
        var landing = _skeleton.Play(0, _fliesBackwards ? BackwardLandingAnimation : ForwardLandingAnimation);
        _skeleton.UpdatePose();
        if (Unit.OrNull() is not { } unit) return;
        if (unit.IsWaitingForSeveredPart) this.InvokeAfter(landing.LengthSeconds, FinishDeath);
        unit.IsPartFalling = unit.IsWaitingForSeveredPart = false;
    }

    /// <summary>Tells the unit that its death animation has ended.</summary>
    private void FinishDeath() => Unit.OrNull()?.OnDeathAnimationEnded();

    private void ResetTransform() => (Transform.LocalPosition, Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);

    /// <summary>Keeps the part horizontal while it rises, and rotates it into the flight direction while it falls.</summary>
    private void RotateAlong(Vector2 direction)
    {
        if (direction.LengthSquared() < 1e-10f) return;
        var targetAngle = MathF.Round(90 - float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X)), 2);
        if (targetAngle is > -90 and < 90) targetAngle = targetAngle < 0 ? -90 : 90;
        var angle = Transform.LocalEuler.Z;
        var rotation = Rotations.AboutAxis(Vector3.UnitZ, _isFacingLeft ? angle - targetAngle : -angle - targetAngle);
        var pivot = (RotationPivot.OrNull() ?? Transform).Position;
        Transform.Position = pivot + Vector3.Transform(Transform.Position - pivot, rotation);
        Transform.Rotation = Quaternion.Normalize(rotation * Transform.Rotation);
    }
}
