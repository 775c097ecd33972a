using System.Numerics;

namespace Eightfold;

/// <summary>Debris that stays where it first meets the ground, as a blade does, wherever its owner still goes.</summary>
public sealed class OnTouchGroundStickToIt : SceneComponent
{
    private LooseBody _body = null!;
    private (Vector3 Position, Quaternion Rotation)? _stuck;

    protected override void OnCreated() => _body = Object.Get<LooseBody>()!;

    protected override void OnHitBegin(Hit hit)
    {
        if (hit.Collider.Object.Tag != "ground") return;
        (_body.Kind, _body.Velocity, _body.Spin) = (BodyKind.Kinematic, default, 0);
        _stuck = (Transform.Position, Transform.Rotation);
    }

    protected override void OnLateFrame()
    {
        if (_stuck is { } place) Transform.Place(place.Position, place.Rotation);
    }

    protected override void OnDeactivated() => (_body.Kind, _stuck) = (BodyKind.Dynamic, null);
}
