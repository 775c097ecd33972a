namespace Eightfold;

/// <summary>Its bearer can do nothing: stunned, or in somebody's grip.</summary>
public sealed class CharacterEffectHold(EffectId id) : CharacterEffect(id)
{
    /// <summary>Who resists it wholly is free at once.</summary>
    protected override bool IsOpenEnded => false;

    private bool IsGrip => EffectTypeId == EffectId.Grabbed;

    public override bool CanAffect(BaseCharacterController unit) =>
        unit.CanBeHeld && (IsGrip || unit.CanHurt && !unit.State.IsDead);

    protected override void Apply(bool isFirst)
    {
        if (!isFirst) return;
        Bearer.HitReaction.End();
        Bearer.BeStunned();
        Bearer.StopAllActions();
        Bearer.Movement.Stop();
        Bearer.Movement.ClearListForceOnCollide(ForceType.X);
        Bearer.Movement.ClearListForceOnCollide(ForceType.Y);
        var (spine, view) = (Bearer.SpineController, Bearer.SpineController.View);
        spine.ClearTracks();
        spine.SetAnimation(SpineController.MainTrack, IsGrip ? view.Grabbed : view.Stunned != "" ? view.Stunned : view.IdleAnim, isLoop: true);
        if (!IsGrip) return;
        // Whoever grips it carries it, and it is nobody else's.
        Bearer.Movement.GravityModifier = 0;
        Bearer.SourceMakeDamageWhenIsCC = DamageAttacker?.SourceDamageController.OrNull()?.CharacterController;
    }

    protected override void UnApplyEffect()
    {
        if (IsGrip)
        {
            Bearer.Movement.GravityModifier = UnitMovement.BaseGravityModifier;
            Bearer.SourceMakeDamageWhenIsCC = null;
        }
        if (Bearer.EndBeStunned() == 0 && !Bearer.State.IsDead) Bearer.SetAnimIdle();
    }
}
