using System.Numerics;

namespace Eightfold;

/// <summary>Beam between an enemy and its target. It damages the target at intervals, at any distance.</summary>
public sealed class DamageTether : AttackAction
{
    private PoolHandle _beam;
    private double _nextHitAt;

    /// <summary>Template of the beam: one world unit long, pointing to the right.</summary>
    public string Effect { get; set; } = "";

    /// <summary>Part of the enemy's skeleton at which the beam begins.</summary>
    public string SkeletonPart { get; set; } = "chest";

    /// <summary>Seconds between two hits.</summary>
    public float Interval { get; set; } = 1;

    protected internal override void Execute(AttackRunner attack)
    {
        (_beam, _nextHitAt) = (new PoolHandle(BattleFx.Instance.Play(Effect, attack.Unit.Middle, color: attack.Unit.Color)), World.Time.Now + Interval / 2);
        OnEveryFrame(attack);
    }

    /// <summary>Updates the beam each frame. If the player switches heroes, it continues with the new hero.</summary>
    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (_beam.Object is not { } beam || attack.Unit.OrNull() is not EnemyController unit) return;
        if (unit.Target.OrNull() is not { State.IsDead: false } target)
        {
            End(attack);
            return;
        }
        var origin = unit.SkeletonAnimation.Part(SkeletonPart)?.DrawnPosition ?? unit.Middle;
        var offset = target.Links.CenterPoint.DrawnPosition.AsVector2() - origin;
        beam.Transform.Teleport(new Vector3(origin, 0), Rotations.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X))));
        beam.Transform.LocalScale = new Vector3(offset.Length(), 1, 1);
        if (World.Time.Now < _nextHitAt) return;
        _nextHitAt = World.Time.Now + Interval;
        if (target.CanTakeHits) target.HitReceiver.Receive(unit.GetDamage(DamageIndex < 0 ? attack.DamageIndex : DamageIndex));
    }

    protected internal override void End(AttackRunner attack) => _beam.Return();
}
