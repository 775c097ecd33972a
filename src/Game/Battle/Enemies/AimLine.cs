using System.Numerics;

namespace Eightfold;

/// <summary>
/// Aiming line that follows the target with a delay, so that it lags behind a running target. Shots with
/// <see cref="ShotAim.TargetStart"/> fly along this line.
/// </summary>
public sealed class AimLine : AttackAction
{
    /// <summary>Smoothing rate, per second, at which the line approaches the target.</summary>
    private const float TrackingRate = 3;

    private PoolHandle _line;
    private Vector2 _aimPoint;

    public string Effect { get; set; } = "effects/enemy/aim_line";

    /// <summary>Skeleton part at whose tip the line begins.</summary>
    public string SkeletonPart { get; set; } = "weapon";

    protected internal override void Execute(AttackRunner attack)
    {
        if (attack.Target.OrNull() is not { } target) return;
        _aimPoint = target.Middle;
        _line = new PoolHandle(BattleFx.Instance.Play(Effect, attack.Unit.Middle, color: attack.Unit.Color));
        OnEveryFrame(attack);
    }

    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (_line.Object is not { } line || attack.Target.OrNull() is not { } target) return;
        _aimPoint += (target.Middle - _aimPoint) * Math.Min(1, TrackingRate * World.Time.Delta);
        attack.TargetStartPosition = _aimPoint - Vector2.UnitY;
        attack.Unit.SetFacingLeft(target.Position2D.X < attack.Unit.Position2D.X);
        var from = attack.Unit.SkeletonAnimation.Part(SkeletonPart)?.DrawnTip ?? attack.Unit.Middle;
        var offset = _aimPoint - from;
        line.Get<DamageBeam>()!.Show(from, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
    }

    protected internal override void End(AttackRunner attack) => _line.Return();
}
