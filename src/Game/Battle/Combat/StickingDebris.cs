namespace Eightfold;

/// <summary>Debris that sticks in the ground where it lands, such as a blade.</summary>
public sealed class StickingDebris : SceneComponent
{
    private RigidBody _body = null!;

    protected override void OnCreated() => _body = Object.Get<RigidBody>()!;

    protected override void OnHitBegin(Hit hit)
    {
        if (hit.Collider.Object.Tag != "ground") return;
        (_body.Kind, _body.Velocity, _body.AngularVelocity) = (BodyKind.Kinematic, default, 0);
    }

    protected override void OnDeactivated() => _body.Kind = BodyKind.Dynamic;
}
