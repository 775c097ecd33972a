namespace Eightfold;

/// <summary>Its bearer can do nothing: stunned, or in somebody's grip.</summary>
public sealed class CharacterEffectHold(EffectId id) : CharacterEffect(id)
{
    /// <summary>Who resists it wholly is free at once.</summary>
    protected override bool IsOpenEnded => false;

    /// <summary>Who has its bearer in his grip.</summary>
    public BaseCharacterController? Holder => IsGrip ? DamageAttacker?.SourceDamageController.OrNull()?.CharacterController.OrNull() : null;

    private bool IsGrip => EffectTypeId == EffectId.Grabbed;

    public override bool CanAffect(BaseCharacterController unit) =>
        unit.CanBeHeld && (IsGrip || unit.CanHurt && !unit.State.IsDead);

    protected override void Apply(bool isFirst)
    {
        if (!isFirst) return;
        Bearer.HitReaction.End();
        // Whoever grips it carries it.
        Bearer.Holds.Request(this, IsGrip ? Hold.Stunned | Hold.Weightless : Hold.Stunned);
        Bearer.StopAllActions();
        Bearer.Movement.StopWithForces(ForceType.X, ForceType.Y);
        Bearer.ShowWhatHoldsIt();
    }

    protected override void UnApplyEffect()
    {
        Bearer.Holds.Release(this);
        Bearer.ShowWhatHoldsIt();
    }

    /// <summary>How its bearer stands or hangs in it.</summary>
    public void Pose()
    {
        var (spine, view) = (Bearer.SpineController, Bearer.SpineController.View);
        spine.ClearTracks();
        var isHanging = IsGrip && spine.GetAnimationDuration(view.Grabbed) > 0;
        spine.SetAnimation(SpineController.MainTrack, isHanging ? view.Grabbed : view.Stunned != "" ? view.Stunned : view.IdleAnim, isLoop: true);
    }
}
