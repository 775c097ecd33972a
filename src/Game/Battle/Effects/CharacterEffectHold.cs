namespace Eightfold;

/// <summary>Stuns a unit, or keeps it in the grip of the unit that has grabbed it.</summary>
public sealed class CharacterEffectHold(EffectId id) : CharacterEffect(id)
{
    /// <summary>False, because full resistance reduces the duration to 0. The effect has to end at once then.</summary>
    protected override bool IsOpenEnded => false;

    /// <summary>Unit that holds the affected unit; null for a stun.</summary>
    public BaseCharacterController? Holder => IsGrabbed ? SourceHit?.SourceHitbox.OrNull()?.Owner.OrNull() : null;

    private bool IsGrabbed => Id == EffectId.Grabbed;

    public override bool CanAffect(BaseCharacterController unit) =>
        unit.CanBeHeld && (IsGrabbed || unit.CanLoseHealth && !unit.State.IsDead);

    /// <summary>Also releases a unit whose holder has died, for example because the unit reflected the damage of the grab.</summary>
    public override void OnEveryFrame(float delta)
    {
        base.OnEveryFrame(delta);
        if (Holder.OrNull() is { State.IsDead: true }) End();
    }

    protected override void ApplyChanges(bool isFirst)
    {
        if (!isFirst) return;
        Unit.HitReaction.End();
        // A grabbed unit is carried, so gravity doesn't affect it.
        Unit.Statuses.Request(this, UnitStatus.Stunned | UnitStatus.Rooted | (IsGrabbed ? UnitStatus.Weightless : 0));
        Unit.StopAllActions();
        Unit.Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        Unit.PlayStatusAnimation();
    }

    protected override void RevertChanges()
    {
        Unit.Statuses.Release(this);
        Unit.PlayStatusAnimation();
    }

    /// <summary>Plays the animation for being stunned or grabbed.</summary>
    public void PlayAnimation()
    {
        var (animator, names) = (Unit.Animator, Unit.Animator.Names);
        animator.ClearTracks();
        var isHanging = IsGrabbed && animator.GetAnimationDuration(names.GrabbedAnim) > 0;
        animator.SetAnimation(UnitAnimator.MainTrack,
            isHanging ? names.GrabbedAnim : names.StunnedAnim != "" ? names.StunnedAnim : names.IdleAnim, isLoop: true);
    }
}
