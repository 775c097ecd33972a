using System.Numerics;

namespace Eightfold;

/// <summary>
/// Moves its bearer by force, away from who struck, whichever way the blow went. It is over at once: flying, landing and
/// getting up are the bearer's own affair. The value says how far it goes in each step, the duration for how long, or how
/// high; an enemy who was tossed up isn't again for so long.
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
                // The duration is both its angle, from straight up, and its power.
                var way = UtilityGame.DegreeToVector2(duration) * duration;
                // Heroes keep their feet.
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
