using System.Numerics;

namespace Eightfold;

/// <summary>Visual reactions of a unit to hits, and its death.</summary>
public abstract partial class BaseCharacterController
{
    private const float FadeSeconds = 0.8f;

    private HitFeedback? _hitFeedback;
    private Routine? _fadeRoutine;

    /// <summary>Part that is severed when the unit dies. Null for none.</summary>
    public SplitPart? SplitPart { get; set; }

    /// <summary>Seconds for which the corpse lies on the ground before it fades out.</summary>
    protected virtual float CorpseSeconds => 0.9f;

    /// <summary>Animation event at which the part is severed.</summary>
    public string ESplitPart { get; set; } = "";

    /// <summary>Whether the killing hit went to the left.</summary>
    public bool IsSplitLeft { get; private set; }

    /// <summary>Whether a severed part with its own skeleton is still in the air.</summary>
    public bool IsPartFalling { get; set; }

    /// <summary>Whether the death animation has ended, but the corpse waits for the severed part to land.</summary>
    public bool IsMarkedAnimDieFinish { get; set; }

    /// <summary>Whether the last attacker stood to the right.</summary>
    public bool IsLastDamageFromRight { get; private set; }

    /// <summary>Whether the unit was hit since its last update.</summary>
    public bool IsHurting { get; set; }

    /// <summary>Shows the effects of a hit that deals damage.</summary>
    /// <param name="direction">Direction of the hit.</param>
    public virtual void ShowHit(FinalDamage damage, DamageController source, Vector2 position, Vector3 direction)
    {
        BattleFx.Instance.ShowHit(source.Weight, position, direction.X < 0, source.Color);
        _hitFeedback.OrNull()?.Shake(source.Weight);
    }

    /// <summary>Applies knockback or a flinch, unless the unit is immune to it.</summary>
    protected void ReactToHit(HitWeight weight, bool isThrown, bool isLeft)
    {
        if (isThrown && !IsHardCCImmune) KnockBack(HitWeight.Heavy, isLeft);
        else if (!Statuses.Has(UnitStatus.SoftCCImmune)) HitReaction.Flinch(weight, isLeft);
    }

    /// <summary>Called after each hit, even if it dealt no damage.</summary>
    public virtual void OnHit(FinalDamage damage, DamageController? source) { }

    /// <summary>Shows blood. Damage by status effects, such as poison, doesn't cause any.</summary>
    public virtual void ShowBlood(DamageController? source, bool isCritical, Vector2 position)
    {
        if (source.OrNull() is not { } hitSource) return;
        var from = hitSource.CharacterController.OrNull() is { } attacker ? attacker.Transform : hitSource.Transform;
        IsLastDamageFromRight = Position2D.X < from.Position.X;
        ShowBloodVfx(IsLastDamageFromRight);
        BattleFx.Instance.ShowHitBlood(position, isLeft: IsLastDamageFromRight, isCritical);
    }

    /// <summary>Shows blood stains on the ground.</summary>
    /// <param name="isRight">Whether the hit came from the right.</param>
    public void ShowBloodVfx(bool isRight) => BattleFx.Instance.ShowStain(Position2D, isLeft: isRight);

    /// <summary>Makes the unit flash after a hit. Restores its colours instead if it is dead.</summary>
    public void OnTakeDamageChangeColor()
    {
        if (State.IsDead) ClearColorObject();
        else _hitFeedback.OrNull()?.Flash();
    }

    /// <summary>Ends the flash of a hit.</summary>
    public void StopTakeDamageColor() => _hitFeedback.OrNull()?.EndFlash();

    /// <summary>Restores the unit's original colours.</summary>
    public virtual void ClearColorObject()
    {
        StopTakeDamageColor();
        SkeletonAnimation.Color = Color.White;
    }

    /// <summary>Plays the animation of getting up.</summary>
    /// <param name="addAnim">Whether to queue the animation after the current one, or after the given delay.</param>
    public TrackEntry CallAnimStandUp(bool addAnim, float timeDelay, string anim) =>
        addAnim
            ? SpineController.AddAnimation(SpineController.MainTrack, anim, delay: timeDelay)
            : SpineController.SetAnimation(SpineController.MainTrack, anim);

    /// <summary>Called when the unit has lost all its health.</summary>
    /// <param name="direction">Direction of the killing hit.</param>
    public virtual void OnDead(Vector3 direction)
    {
        IsSplitLeft = direction.X < 0;
        State.IsSkill = false;
        Movement.ClearMoveInput();
        SetDead(true);
        EffectManager.ClearAll();
        HitReaction.End();
        OnDeadEvent?.Invoke();
    }

    /// <summary>Severs the part that the unit loses when it dies.</summary>
    /// <param name="usePredefinedForce">
    /// Whether the part flies off in the direction of the hit, with the forces of the unit's template. Otherwise it
    /// drops.
    /// </param>
    public virtual void OnSplitPart(bool usePredefinedForce)
    {
        if (SplitPart.OrNull() is not { } part) return;
        var (speed, angularSpeed) = usePredefinedForce ? (LinksHelper.SplitPartForcePower, LinksHelper.SplitPartForceRotatePower) : default;
        part.Release(this, IsSplitLeft, speed, angularSpeed);
        IsPartFalling = part.Figure != null && part.Object.IsActive;
    }

    public virtual void ResetSplitPart()
    {
        IsPartFalling = IsMarkedAnimDieFinish = false;
        SplitPart.OrNull()?.Reset();
    }

    /// <summary>Called when the death animation has ended.</summary>
    public void GetDieColor() => SetDeActive();

    /// <summary>Fades out the corpse after a while, and returns the unit to the pool.</summary>
    public void SetDeActive()
    {
        if (_fadeRoutine is { IsRunning: true } || !Object.IsActive) return;
        _fadeRoutine = Start(Fade());
    }

    private IEnumerator<Wait> Fade()
    {
        yield return Wait.Seconds(CorpseSeconds);
        for (var secondsLeft = FadeSeconds; secondsLeft > 0; secondsLeft -= World.Time.Delta)
        {
            SkeletonAnimation.Color = SkeletonAnimation.Color with { A = secondsLeft / FadeSeconds };
            yield return Wait.NextFrame;
        }
        DeSpawnSceneObject();
    }

    public void DeSpawnSceneObject()
    {
        Reset();
        CharacterTriggerEvent.Clear();
        OnDeadEvent = null;
        SmartPool.Instance.Despawn(Object);
    }
}
