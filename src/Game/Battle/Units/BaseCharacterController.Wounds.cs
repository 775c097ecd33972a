using System.Numerics;

namespace Eightfold;

/// <summary>What is seen and heard of a unit that is hit, and how it dies.</summary>
public abstract partial class BaseCharacterController
{
    private const float Fades = 0.8f;

    private HitShock? _shock;
    private Routine? _deSpawning;

    /// <summary>What comes off it when it dies.</summary>
    public SplitPart? SplitPart { get; set; }

    /// <summary>Seconds that it lies about when it is dead, before it fades.</summary>
    protected virtual float Lies => 0.9f;

    /// <summary>The event of an animation at which it does.</summary>
    public string ESplitPart { get; set; } = "";

    /// <summary>The blow that killed it went to the left.</summary>
    public bool IsSplitLeft { get; private set; }

    /// <summary>A part with a figure of its own is still in the air.</summary>
    public bool IsPartFalling { get; set; }

    /// <summary>It has died and waits for that part.</summary>
    public bool IsMarkedAnimDieFinish { get; set; }

    /// <summary>What drew its blood last stood to its right.</summary>
    public bool IsLastDamageFromRight { get; private set; }

    /// <summary>Something has hit it since its last step.</summary>
    public bool IsHurting { get; set; }

    /// <summary>A blow has met it and hurts it.</summary>
    /// <param name="direction">The way of the blow.</param>
    public virtual void ShowHit(FinalDamage damage, DamageController source, Vector2 place, Vector3 direction)
    {
        BattleFx.Instance.Hit(source.Weight, place, direction.X < 0, source.Color);
        _shock.OrNull()?.Tremble(source.Weight);
    }

    /// <summary>A blow throws it or shakes it, as far as it isn't proof against that.</summary>
    protected void Stagger(HitWeight weight, bool isThrown, bool isLeft)
    {
        if (isThrown && !IsHardCCImmune) KnockAway(HitWeight.Heavy, isLeft);
        else if (!Holds.Has(Hold.SoftCCImmune)) HitReaction.Flinch(weight, isLeft);
    }

    /// <summary>A hit is over, whatever came of it.</summary>
    public virtual void OnHit(FinalDamage damage, DamageController? source) { }

    /// <summary>Only what meets it draws blood: poison and fire don't.</summary>
    public virtual void ShowBlood(DamageController? source, bool isCritical, Vector2 place)
    {
        if (source.OrNull() is not { } blow) return;
        var from = blow.CharacterController.OrNull() is { } attacker ? attacker.Transform : blow.Transform;
        IsLastDamageFromRight = Position2D.X < from.Position.X;
        ShowBloodVfx(IsLastDamageFromRight);
        BattleFx.Instance.Bleed(place, isLeft: IsLastDamageFromRight, isCritical);
    }

    /// <summary>Its blood reaches the ground.</summary>
    /// <param name="isRight">It was hit from there.</param>
    public void ShowBloodVfx(bool isRight) => BattleFx.Instance.ShowStain(Position2D, isLeft: isRight);

    /// <summary>It has been hurt: the living glow for a moment.</summary>
    public void OnTakeDamageChangeColor()
    {
        if (State.IsDead) ClearColorObject();
        else _shock.OrNull()?.Glow();
    }

    /// <summary>Something else is to be seen in place of a hit.</summary>
    public void StopTakeDamageColor() => _shock.OrNull()?.EndGlow();

    /// <summary>It looks as it was drawn.</summary>
    public virtual void ClearColorObject()
    {
        StopTakeDamageColor();
        SkeletonAnimation.Color = Color.White;
    }

    /// <summary>It gets up.</summary>
    /// <param name="addAnim">When what it does now is over, or after so many seconds.</param>
    public TrackEntry CallAnimStandUp(bool addAnim, float timeDelay, string anim) =>
        addAnim
            ? SpineController.AddAnimation(SpineController.MainTrack, anim, delay: timeDelay)
            : SpineController.SetAnimation(SpineController.MainTrack, anim);

    /// <summary>It has no health left.</summary>
    /// <param name="direction">Of the blow that killed it.</param>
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

    /// <summary>A part comes off.</summary>
    /// <param name="usePredefinedForce">It flies off with the blow, as its template says; otherwise it drops.</param>
    public virtual void OnSplitPart(bool usePredefinedForce)
    {
        if (SplitPart.OrNull() is not { } part) return;
        var (power, turn) = usePredefinedForce ? (LinksHelper.SplitPartForcePower, LinksHelper.SplitPartForceRotatePower) : default;
        part.Release(this, IsSplitLeft, power, turn);
        IsPartFalling = part.Figure != null && part.Object.IsActive;
    }

    public virtual void ResetSplitPart()
    {
        IsPartFalling = IsMarkedAnimDieFinish = false;
        SplitPart.OrNull()?.Reset();
    }

    /// <summary>Its death has been seen to the end.</summary>
    public void GetDieColor() => SetDeActive();

    /// <summary>Lets the body lie for a while before it goes back to the pool: those who live shall be seen.</summary>
    public void SetDeActive()
    {
        if (_deSpawning is { IsRunning: true } || !Object.IsActive) return;
        _deSpawning = Start(Fade());
    }

    private IEnumerator<Wait> Fade()
    {
        yield return Wait.Seconds(Lies);
        for (var left = Fades; left > 0; left -= World.Time.Delta)
        {
            SkeletonAnimation.Color = SkeletonAnimation.Color with { A = left / Fades };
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
