using System.Numerics;

namespace Eightfold;

/// <summary>Visual reactions of a unit to hits, and its death.</summary>
public abstract partial class BaseCharacterController
{
    private const float CorpseFadeSeconds = 0.8f;

    private HitFeedback? _hitFeedback;
    private Routine? _fadeRoutine;

    /// <summary>Part that is severed when the unit dies. Null for none.</summary>
    public SplitPart? SplitPart { get; set; }

    /// <summary>Seconds for which the corpse lies on the ground before it fades out.</summary>
    protected virtual float CorpseSeconds => 0.9f;

    /// <summary>Animation event at which the part is severed.</summary>
    public string SeverEvent { get; set; } = "";

    /// <summary>Whether the killing hit went to the left.</summary>
    public bool WasKilledToLeft { get; private set; }

    /// <summary>Whether a severed part with its own skeleton is still in the air.</summary>
    public bool IsPartFalling { get; set; }

    /// <summary>Whether the death animation has ended, but the corpse waits for the severed part to land.</summary>
    public bool IsWaitingForSeveredPart { get; set; }

    /// <summary>Whether the last attacker stood to the right.</summary>
    public bool IsLastDamageFromRight { get; private set; }

    /// <summary>Whether the unit was hit since its last update.</summary>
    public bool WasHit { get; set; }

    /// <summary>Shows the effects of a hit that deals damage.</summary>
    /// <param name="direction">Direction of the hit.</param>
    public virtual void ShowHit(FinalDamage damage, DamageController source, Vector2 position, Vector3 direction)
    {
        BattleFx.Instance.ShowHit(source.Weight, position, direction.X < 0, source.Color);
        _hitFeedback.OrNull()?.Shake(source.Weight);
    }

    /// <summary>Applies knockback or a flinch, unless the unit is immune to it.</summary>
    protected void ReactToHit(HitWeight weight, bool isThrown, bool pushesLeft)
    {
        if (isThrown && !IsHardCCImmune) KnockBack(HitWeight.Heavy, pushesLeft);
        else if (!Statuses.Has(UnitStatus.SoftCCImmune)) HitReaction.Flinch(weight, pushesLeft);
    }

    /// <summary>Called after each hit, even if it dealt no damage.</summary>
    public virtual void OnHit(FinalDamage damage, DamageController? source) { }

    /// <summary>Shows blood. Damage by status effects, such as poison, doesn't cause any.</summary>
    public virtual void ShowBlood(DamageController? source, bool isCritical, Vector2 position)
    {
        if (source.OrNull() is not { } hitSource) return;
        var hitOrigin = hitSource.Owner.OrNull() is { } attacker ? attacker.Transform : hitSource.Transform;
        IsLastDamageFromRight = Position2D.X < hitOrigin.Position.X;
        ShowBloodStain(IsLastDamageFromRight);
        BattleFx.Instance.ShowHitBlood(position, isLeft: IsLastDamageFromRight, isCritical);
    }

    /// <summary>Shows blood stains on the ground.</summary>
    /// <param name="isHitFromRight">Whether the hit came from the right.</param>
    public void ShowBloodStain(bool isHitFromRight) => BattleFx.Instance.ShowStain(Position2D, isLeft: isHitFromRight);

    /// <summary>Makes the unit flash after a hit. Restores its colours instead if it is dead.</summary>
    public void FlashAfterHit()
    {
        if (State.IsDead) ResetColors();
        else _hitFeedback.OrNull()?.Flash();
    }

    /// <summary>Ends the flash of a hit.</summary>
    public void EndHitFlash() => _hitFeedback.OrNull()?.EndFlash();

    /// <summary>Restores the unit's original colours.</summary>
    public virtual void ResetColors()
    {
        EndHitFlash();
        SkeletonAnimation.Color = Color.White;
    }

    /// <summary>Plays the animation of getting up.</summary>
    /// <param name="isQueued">
    /// Whether to wait until the current animation has ended, and then for the delay. Otherwise the animation starts at
    /// once.
    /// </param>
    public TrackEntry PlayStandUp(bool isQueued, float delaySeconds, string anim) =>
        isQueued
            ? Animator.QueueAnimation(UnitAnimator.MainTrack, anim, delay: delaySeconds)
            : Animator.SetAnimation(UnitAnimator.MainTrack, anim);

    /// <summary>Called when the unit has lost all its health.</summary>
    /// <param name="direction">Direction of the killing hit.</param>
    public virtual void OnDead(Vector3 direction)
    {
        WasKilledToLeft = direction.X < 0;
        State.IsUsingSkill = false;
        Movement.StopWalking();
        SetDead(true);
        EffectManager.ClearAll();
        HitReaction.End();
        Died?.Invoke();
    }

    /// <summary>Severs the part that the unit loses when it dies.</summary>
    /// <param name="fliesOff">
    /// Whether the part flies off in the direction of the hit, with the forces of the unit's template. Otherwise it
    /// drops.
    /// </param>
    public virtual void SeverPart(bool fliesOff)
    {
        if (SplitPart.OrNull() is not { } part) return;
        var (speed, angularSpeed) = fliesOff ? (Links.SeveredPartSpeed, Links.SeveredPartAngularSpeed) : default;
        part.Sever(this, WasKilledToLeft, speed, angularSpeed);
        IsPartFalling = part.Figure != null && part.Object.IsActive;
    }

    public virtual void ReattachPart()
    {
        IsPartFalling = IsWaitingForSeveredPart = false;
        SplitPart.OrNull()?.Reset();
    }

    /// <summary>Called when the death animation has ended.</summary>
    public void OnDeathAnimationEnded() => FadeOutCorpse();

    /// <summary>Fades out the corpse after a while, and returns the unit to the pool.</summary>
    public void FadeOutCorpse()
    {
        if (_fadeRoutine is { IsRunning: true } || !Object.IsActive) return;
        _fadeRoutine = Start(RunCorpseFade());
    }

    private IEnumerator<Wait> RunCorpseFade()
    {
        yield return Wait.Seconds(CorpseSeconds);
        for (var secondsLeft = CorpseFadeSeconds; secondsLeft > 0; secondsLeft -= World.Time.Delta)
        {
            SkeletonAnimation.Color = SkeletonAnimation.Color with { A = secondsLeft / CorpseFadeSeconds };
            yield return Wait.NextFrame;
        }
        ReturnToPool();
    }

    public void ReturnToPool()
    {
        Reset();
        CombatEvents.RemoveTemporaryListeners();
        Died = null;
        SmartPool.Instance.Despawn(Object);
    }
}
