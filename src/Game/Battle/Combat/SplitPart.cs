using System.Numerics;

namespace Eightfold;

/// <summary>
/// A part that comes off a unit when it dies. It falls, rolls and bounces by itself; the unit's picture of it goes
/// along until the unit is used again.
/// </summary>
public sealed class SplitPart : SceneComponent
{
    private LooseBody _body = null!;
    private SkeletonPart? _part;

    /// <summary>The part of the drawing that comes off; what it carries goes with it.</summary>
    public string Part { get; set; } = "head";

    /// <param name="isLeft">The way of the blow.</param>
    /// <param name="power">How fast it flies off, in units a second.</param>
    public void Release(BaseCharacterController unit, bool isLeft, float power, float turn)
    {
        Reset();
        if (unit.SkeletonAnimation.Part(Part) is not { } part) return;
        var side = isLeft ? -1 : 1;
        Transform.Place(new Vector3(part.Position, 0));
        Object.ActiveSelf = true;
        _part = part;
        part.Driver = Transform;
        _body.Velocity = new Vector2(side * power, power * 1.3f);
        _body.Spin = -side * turn;
    }

    /// <summary>Back where it belongs.</summary>
    public void Reset()
    {
        if (_part is { } part) part.Driver = null;
        _part = null;
        Object.ActiveSelf = false;
    }

    protected override void OnCreated() => _body = Object.Get<LooseBody>()!;

    protected override void OnTeardown()
    {
        if (_part is { } part) part.Driver = null;
    }
}
