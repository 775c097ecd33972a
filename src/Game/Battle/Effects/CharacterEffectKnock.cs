using System.Numerics;

namespace Eightfold;

/// <summary>
/// Pushes or throws a unit away from the attacker. Flight, landing and getting up belong to the unit's
/// <see cref="HitReaction"/>, so the effect itself ends at once. Only <see cref="EffectId.LaunchUp"/> stays on an enemy
/// for its duration, so that the enemy can't be launched again. For most ids, the value of the effect is the speed in
/// units per fixed step, and the duration is either the length of the push in seconds or the upward velocity.
/// </summary>
public sealed class CharacterEffectKnock(EffectId id) : CharacterEffect(id)
{
    public override bool CanAffect(BaseCharacterController unit) => Id switch
    {
        EffectId.LaunchUp => !unit.EffectManager.HasEffect(EffectId.LaunchUp),
        EffectId.Flinch when unit.Statuses.Has(UnitStatus.SoftCCImmune) => false,
        EffectId.Flinch or EffectId.HeavyFlinch or EffectId.HeavyFlinchDuplicate => !unit.IsCCImmune && !unit.HitReaction.IsKnockedOffFeet && !unit.IsStunned(),
        _ => unit.CanBeHeld,
    };

    protected override void ApplyChanges(bool isFirst)
    {
        var (reaction, movement) = (Unit.HitReaction, Unit.Movement);
        var (force, duration, isLeft) = (EffectData.Value, EffectData.Duration, IsPushedLeft());
        switch (Id)
        {
            case EffectId.KnockBack when force != 0: reaction.Slide(force, duration, isLeft); break;
            case EffectId.KnockBackInArc when force != 0: reaction.Throw(new Vector2(force, MathF.CopySign(duration, force)), isLeft); break;
            case EffectId.KnockBack or EffectId.KnockBackInArc: Unit.KnockBack(HitWeight.Heavy, isLeft); break;
            case EffectId.KnockUp: reaction.Lift(force, duration, isLeft); break;
            case EffectId.KnockDown: reaction.Slam(force, duration, isLeft); break;
            case EffectId.HoldInAir: reaction.Float(force, duration, isLeft); break;
            case EffectId.FallForwardAndGetUp or EffectId.FallBackwardAndGetUp: reaction.LieDown(isLeft, liesOnFace: Id == EffectId.FallForwardAndGetUp); break;
            case EffectId.LaunchUp:
                movement.AddImpulse(new Vector2(0, force * duration));
                if (Unit.OrNull() is EnemyController) return;
                break;
            case EffectId.ThrowAtAngle:
                // For this id, the duration is the angle in degrees, measured from straight up, and also the strength.
                var velocity = UtilityGame.DegreeToVector2(90 - duration) * duration;
                // A hero only reacts on landing.
                if (Unit.OrNull() is EnemyController) reaction.Throw(velocity, isLeft);
                else movement.AddImpulse(isLeft ? velocity with { X = -velocity.X } : velocity, losesControl: true);
                break;
            default: reaction.Flinch(Id == EffectId.Flinch ? HitWeight.Normal : HitWeight.Heavy, isLeft); break;
        }
        End();
    }

    private bool IsPushedLeft()
    {
        var attacker = SourceHit?.SourceHitbox.OrNull()?.Owner.OrNull() ?? Source;
        return attacker.OrNull()?.Transform.Position.X > Unit.Transform.Position.X;
    }
}
