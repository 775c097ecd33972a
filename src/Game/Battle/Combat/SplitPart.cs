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
    private Transform? _unitTransform;

    /// <summary>Name of the skeleton part that is severed, together with its child parts.</summary>
    public string PartName { get; set; } = "head";

    /// <summary>Copy of the unit that shows only the severed part, with a physics body of its own. Null for a small part.</summary>
    public SeveredFigure? Figure { get; set; }

    /// <summary>Second part that is severed at the same time, such as the weapon. Null for none.</summary>
    public SplitPart? SecondPart { get; set; }

    /// <param name="isLeft">Whether the killing hit went to the left.</param>
    /// <param name="speed">Initial speed in world units per second.</param>
    public void Sever(BaseCharacterController unit, bool isLeft, float speed, float angularSpeed)
    {
        Reset();
        if (unit.SkeletonAnimation.Part(PartName) is not { } part) return;
        _unitTransform = unit.Transform;
        // The part no longer moves with the body.
        Transform.SetParent(_unitTransform.Parent);
        if (Figure != null)
        {
            Transform.Teleport(_unitTransform.Position, _unitTransform.Rotation);
            Figure.Unit = unit;
            Object.ActiveSelf = true;
            SetVisibleParts(unit.SkeletonAnimation, isSevered: false);
            SetVisibleParts(Figure.Object.Get<Skeleton>()!, isSevered: true);
            SecondPart.OrNull()?.ReturnToUnit(unit, Figure.Object.Get<Skeleton>()!);
            SecondPart.OrNull()?.Sever(unit, !isLeft, speed / 2, angularSpeed);
            return;
        }
        var side = isLeft ? -1 : 1;
        var up = Vector2.TransformNormal(-Vector2.UnitY, part.ToWorld);
        Transform.Teleport(new Vector3(part.Position, 0), Rotations.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(-up.X, up.Y))));
        Object.ActiveSelf = true;
        _part = part;
        part.Driver = Transform;
        _body.Velocity = new Vector2(side * speed, speed * 1.3f);
        _body.AngularVelocity = -side * angularSpeed;
        SecondPart.OrNull()?.Sever(unit, !isLeft, speed / 2, angularSpeed);
    }

    /// <summary>Attaches the part to the unit again. The skeleton's setup pose then shows the whole unit.</summary>
    public void Reset()
    {
        ReleaseSkeletonPart();
        Object.ActiveSelf = false;
        if (_unitTransform != null) Transform.SetParent(_unitTransform);
        _unitTransform = null;
        SecondPart.OrNull()?.Reset();
    }

    protected override void OnCreated() => _body = Object.Get<RigidBody>()!;

    protected override void OnTeardown()
    {
        ReleaseSkeletonPart();
        SecondPart.OrNull()?.Object.Destroy();
    }

    private void ReleaseSkeletonPart()
    {
        if (_part is { } part) part.Driver = null;
        _part = null;
    }

    /// <summary>Moves the second part from the severed half back to the unit's own skeleton.</summary>
    private void ReturnToUnit(BaseCharacterController unit, Skeleton severedHalf)
    {
        foreach (var part in severedHalf.Parts) part.Visible &= !part.IsWithin(PartName);
        foreach (var part in unit.SkeletonAnimation.Parts) part.Visible |= part.IsWithin(PartName);
    }

    private void SetVisibleParts(Skeleton skeleton, bool isSevered)
    {
        foreach (var part in skeleton.Parts) part.Visible = part.IsWithin(PartName) == isSevered;
    }
}
