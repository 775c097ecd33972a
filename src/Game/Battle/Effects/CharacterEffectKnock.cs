using System.Numerics;

namespace Eightfold;

/// <summary>
/// Pushes or throws a unit away from the attacker. The effect itself ends at once: flight, landing and getting up
/// belong to the unit's <see cref="HitReaction"/>. The value is the distance per fixed step. The duration is the length
/// of the push in seconds, or the upward velocity. An enemy that was launched with <see cref="EffectId.AirBone"/> can't
/// be launched again during the duration.
/// </summary>
public sealed class CharacterEffectKnock(EffectId id) : CharacterEffect(id)
{
    public override bool CanAffect(BaseCharacterController unit) => EffectTypeId switch
    {
        EffectId.AirBone => !unit.EffectManager.HaveEffect(EffectId.AirBone),
        EffectId.KnockMini when unit.Holds.Has(Hold.SoftCCImmune) => false,
        EffectId.KnockMini or EffectId.OnHardHit or EffectId.OnHardHitNoneStop => !unit.IsCCImmune && !unit.HitReaction.IsDown && !unit.IsStunned(),
        _ => unit.CanBeHeld,
    };

    protected override void Apply(bool isFirst)
    {
        var (reaction, movement) = (Bearer.HitReaction, Bearer.Movement);
        var (force, duration, isLeft) = (EffectData.Value, EffectData.Duration, IsToTheLeft());
        switch (EffectTypeId)
        {
            case EffectId.KnockBack when force != 0: reaction.Slide(force, duration, isLeft); break;
            case EffectId.KnockCurve when force != 0: reaction.Throw(new Vector2(force, MathF.CopySign(duration, force)), isLeft); break;
            case EffectId.KnockBack or EffectId.KnockCurve: Bearer.KnockAway(HitWeight.Heavy, isLeft); break;
            case EffectId.KnockUp: reaction.Lift(force, duration, isLeft); break;
            case EffectId.KnockDown: reaction.Slam(force, duration, isLeft); break;
            case EffectId.Gravity: reaction.Float(force, duration, isLeft); break;
            case EffectId.DownAndGetUp or EffectId.FallEndAndGetUp: reaction.LieDown(isLeft, isSlammed: EffectTypeId == EffectId.DownAndGetUp); break;
            case EffectId.AirBone:
                movement.AddForce(new Vector2(0, force * duration));
                if (Bearer.OrNull() is EnemyController) return;
                break;
            case EffectId.Force:
                // The duration is used twice here: as the angle in degrees, from straight up, and as the strength.
                var way = UtilityGame.DegreeToVector2(duration) * duration;
                // Heroes are pushed, but not knocked down.
                if (Bearer.OrNull() is EnemyController) reaction.Throw(way, isLeft);
                else movement.AddForce(isLeft ? way with { X = -way.X } : way, isForce: true);
                break;
            default: reaction.Flinch(EffectTypeId == EffectId.KnockMini ? HitWeight.Normal : HitWeight.Heavy, isLeft); break;
        }
        BaseHide();
    }

    private bool IsToTheLeft()
    {
        var striker = DamageAttacker?.SourceDamageController.OrNull()?.CharacterController.OrNull() ?? Source;
        return striker.OrNull()?.Transform.Position.X > Bearer.Transform.Position.X;
    }
}
