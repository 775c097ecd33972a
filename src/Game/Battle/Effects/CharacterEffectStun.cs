/*
 * Interrupts its unit on the first application and may return it to idle when the effect ends.
 */
namespace Eightfold;

/// <summary>Its bearer can do nothing.</summary>
public sealed class CharacterEffectStun() : CharacterEffect(EffectId.Stun)
{
    public override bool CanAffect(BaseCharacterController unit) => !unit.IsCCImmune;

    protected override void Apply(bool isFirst)
    {
        // Reapplying must not call BeStunned again, because UnApplyEffect calls EndBeStunned only
        // once.
        if (!isFirst) return;
        Bearer.BeStunned();
        Bearer.Movement.Stop();
        Bearer.StopAllActions();
        var spine = Bearer.SpineController;
        spine.ClearTracks();
        spine.SetAnimation(SpineController.MainTrack, spine.View.Stunned, isLoop: true);
    }

    protected override void UnApplyEffect()
    {
        // A dead unit keeps its current animation.
        if (Bearer.EndBeStunned() == 0 && !Bearer.State.IsDead) Bearer.SetAnimIdle();
    }
}
