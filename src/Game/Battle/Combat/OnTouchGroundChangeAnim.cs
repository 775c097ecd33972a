using System.Numerics;

namespace Eightfold;

/// <summary>
/// Severed part of a dead unit with a skeleton of its own, such as half of its body. It flies head first, bounces off
/// walls, and changes its pose when it lands. Its parent has the physics body and the
/// <see cref="Physics2DBridgeAnimation"/>.
/// </summary>
public sealed class OnTouchGroundChangeAnim : SceneComponent
{
    /// <summary>Factor for the horizontal impulse after hitting a wall.</summary>
    private const float BounceFactor = -0.4f;

    private Skeleton _skeleton = null!;
    private RigidBody _body = null!;
    private Vector2 _lastPosition;
    private float _remainForceX;
    private bool _isFlip;
    private bool _isBackward;
    private bool _isContactGround;

    /// <summary>Animation in flight when thrown backwards.</summary>
    public string AnimStart { get; set; } = "";

    public string AnimStartForward { get; set; } = "";

    /// <summary>Animation on the ground after <see cref="AnimStart"/>.</summary>
    public string AnimAfterTouchGround { get; set; } = "";

    public string AnimAfterTouchGroundForward { get; set; } = "";

    public float SplitPartForce { get; set; }

    /// <summary>Launch angle in degrees, clockwise from straight up.</summary>
    public float SplitPartForceAngle { get; set; }

    /// <summary>Pivot of the rotation. Null for the object's own position.</summary>
    public Transform? RotatePoint { get; set; }

    /// <summary>Unit that the part belongs to. Its corpse stays until the part has landed.</summary>
    public BaseCharacterController? CharacterController { get; set; }

    private Transform Container => _body.Transform;

    private Vector2 ContainerPosition => Container.Position.AsVector2();

    /// <summary>Called when the physics body hits an obstacle.</summary>
    public void MyOnHitBegin(Hit hit)
    {
        if (_isContactGround) return;
        if (hit.Normal.Y > 0.01f)
        {
            TouchGround();
            return;
        }
        Container.Rotation = Rotations.HalfTurn * Container.Rotation;
        _isFlip = !_isFlip;
        _remainForceX *= BounceFactor;
        _body.ApplyImpulse(new Vector2(_remainForceX, 0));
    }

    protected override void OnCreated() => (_skeleton, _body) = (Object.Get<Skeleton>()!, Object.GetInParents<RigidBody>()!);

    protected override void OnActivated()
    {
        _body.Kind = BodyKind.Dynamic;
        _isFlip = CharacterController.OrNull() is { State.IsFacingLeft: true };
        var isSplitLeft = CharacterController.OrNull() is { IsSplitLeft: true };
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(isSplitLeft ? -SplitPartForceAngle : SplitPartForceAngle));
        var impulse = new Vector2(sin, cos) * SplitPartForce;
        _remainForceX = impulse.X;
        _body.ApplyImpulse(impulse);
        (_isContactGround, _lastPosition) = (false, ContainerPosition);
        _isBackward = isSplitLeft != _isFlip;
        _skeleton.Play(0, _isBackward ? AnimStart : AnimStartForward, loop: true);
        _skeleton.UpdatePose();
    }

    protected override void OnEveryFrame()
    {
        if (_isContactGround || World.Time.Delta <= 0) return;
        RotateAlong(ContainerPosition - _lastPosition);
        _lastPosition = ContainerPosition;
        if (_body.Velocity.LengthSquared() < 1e-10f) TouchGround();
    }

    protected override void OnDeactivated()
    {
        ResetTransform();
        Container.Teleport(Vector3.Zero, Quaternion.Identity);
        (_body.Kind, _body.Velocity) = (BodyKind.Dynamic, default);
        _skeleton.ClearAll();
        _skeleton.ResetPose();
    }

    private void TouchGround()
    {
        _isContactGround = true;
        (_body.Velocity, _body.AngularVelocity, _body.Kind) = (default, 0, BodyKind.Kinematic);
        ResetTransform();
        _skeleton.ClearAll();
        var landing = _skeleton.Play(0, _isBackward ? AnimAfterTouchGround : AnimAfterTouchGroundForward);
        _skeleton.UpdatePose();
        if (CharacterController.OrNull() is not { } unit) return;
        if (unit.IsMarkedAnimDieFinish) this.InvokeAfter(landing.LengthSeconds, FinishDeath);
        unit.IsPartFalling = unit.IsMarkedAnimDieFinish = false;
    }

    /// <summary>Tells the unit that its death animation has ended.</summary>
    private void FinishDeath() => CharacterController.OrNull()?.GetDieColor();

    private void ResetTransform() => (Transform.LocalPosition, Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);

    /// <summary>Keeps the part horizontal while it rises, and rotates it into the flight direction while it falls.</summary>
    private void RotateAlong(Vector2 direction)
    {
        if (direction.LengthSquared() < 1e-10f) return;
        var targetAngle = MathF.Round(90 - float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X)), 2);
        if (targetAngle is > -90 and < 90) targetAngle = targetAngle < 0 ? -90 : 90;
        var angle = Transform.LocalEuler.Z;
        var rotation = Rotations.AboutAxis(Vector3.UnitZ, _isFlip ? angle - targetAngle : -angle - targetAngle);
        var pivot = (RotatePoint.OrNull() ?? Transform).Position;
        Transform.Position = pivot + Vector3.Transform(Transform.Position - pivot, rotation);
        Transform.Rotation = Quaternion.Normalize(rotation * Transform.Rotation);
    }
}
