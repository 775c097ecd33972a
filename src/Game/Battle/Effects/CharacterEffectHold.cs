namespace Eightfold;

/// <summary>Stuns a unit, or keeps it in the grip of another one.</summary>
public sealed class CharacterEffectHold(EffectId id) : CharacterEffect(id)
{
    /// <summary>Full resistance reduces the duration to 0, which has to end the effect at once.</summary>
    protected override bool IsOpenEnded => false;

    /// <summary>Unit that has grabbed this one; null for a stun.</summary>
    public BaseCharacterController? Holder => IsGrip ? DamageAttacker?.SourceDamageController.OrNull()?.CharacterController.OrNull() : null;

    private bool IsGrip => EffectTypeId == EffectId.Grabbed;

    public override bool CanAffect(BaseCharacterController unit) =>
        unit.CanBeHeld && (IsGrip || unit.CanHurt && !unit.State.IsDead);

    protected override void Apply(bool isFirst)
    {
        if (!isFirst) return;
        Bearer.HitReaction.End();
        // A grabbed unit is carried, so gravity doesn't affect it.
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

    /// <summary>Plays the animation of a stunned or grabbed unit.</summary>
    public void Pose()
    {
        var (spine, view) = (Bearer.SpineController, Bearer.SpineController.View);
        spine.ClearTracks();
        var isHanging = IsGrip && spine.GetAnimationDuration(view.Grabbed) > 0;
        spine.SetAnimation(SpineController.MainTrack, isHanging ? view.Grabbed : view.Stunned != "" ? view.Stunned : view.IdleAnim, isLoop: true);
    }
}
