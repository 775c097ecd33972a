namespace Eightfold;

/// <summary>
/// Status effect on a unit. The unit's effect manager creates it, updates it each frame, notifies it of hits, and
/// removes it when it has ended.
/// </summary>
public abstract class CharacterEffect(EffectId id)
{
    private AttackerDamage? _sourceHitCopy;

    /// <summary>Reused hit with which the effect deals its own damage.</summary>
    private AttackerDamage? _ownHit;

    public EffectId Id => id;

    public EffectType EffectType { get; } = EffectHelper.GetEffectType(id);

    /// <summary>Unit that has the effect.</summary>
    public BaseCharacterController Unit { get; private set; } = null!;

    /// <summary>Id of the source, for example an attacker or an item. The same effect from two sources counts as two effects.</summary>
    public Guid SourceId { get; internal set; }

    /// <summary>Copy of the hit that applied the effect; null if it wasn't applied by a hit.</summary>
    public AttackerDamage? SourceHit { get; private set; }

    public EffectData EffectData { get; private set; } = null!;

    public bool IsRunning { get; private set; }

    /// <summary>Seconds since the effect was last applied.</summary>
    public float ElapsedSeconds { get; protected set; }

    /// <summary>Duration in seconds. If it is 0, <see cref="IsOpenEnded"/> decides whether the effect stays or ends at once.</summary>
    public float Duration { get; private set; }

    public int StackCount { get; private set; } = 1;

    /// <summary>
    /// Number of events of the type that ends the effect, counted since it was last applied. The effect's data define
    /// how many are needed.
    /// </summary>
    internal int EndEventCount { get; set; }

    protected virtual int MaxStackCount => EffectData.MaxStack;

    /// <summary>Whether an effect with a duration of 0 stays until something else ends it. Otherwise it ends at once.</summary>
    protected virtual bool IsOpenEnded => true;

    protected BaseCharacterController? Source => SourceHit?.Attacker.OrNull();

    /// <summary>Visual of the effect; null for none. Effects of a unit that look the same share one visual.</summary>
    protected internal SceneObject? Visual { get; private set; }

    /// <summary>Whether the effect can be applied to the unit now. False if the unit is immune, for example.</summary>
    public virtual bool CanAffect(BaseCharacterController unit) => true;

    /// <summary>Applies the effect for the first time, or again.</summary>
    /// <param name="durationFactor">Factor for the duration, which is less than 1 for units with resistance.</param>
    public void ApplyEffect(BaseCharacterController unit, EffectData data, AttackerDamage? hit = null, float durationFactor = 1)
    {
        (Unit, EffectData, SourceHit, ElapsedSeconds, Duration, EndEventCount) = (unit, data, hit, 0, data.Duration * durationFactor, 0);
        var isFirst = !IsRunning;
        if (isFirst)
        {
            (IsRunning, StackCount) = (true, 1);
            unit.EffectManager.Register(this);
            ShowVisual();
        }
        ApplyChanges(isFirst);
        // Keeps a copy, because the attacker reuses the object for the next hit.
        if (IsRunning) SourceHit = hit is null ? null : (_sourceHitCopy ??= new AttackerDamage()).CopyFrom(hit);
    }

    /// <summary>Ends the effect and reverts its changes.</summary>
    public void End()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Unit.EffectManager.Unregister(this);
        RevertChanges();
        if (Visual != null && !Unit.EffectManager.IsVisualInUse(Visual)) HideVisual(Visual);
    }

    public virtual void OnEveryFrame(float delta)
    {
        ElapsedSeconds += delta;
        Visual.OrNull()?.ActiveSelf = !Unit.IsInvisible;
        if (ElapsedSeconds > Duration && (Duration > 0 || !IsOpenEnded)) OnTimeOver();
    }

    /// <summary>Adds one to the stack, up to its maximum, when the effect is applied again. This may end the effect.</summary>
    public virtual void AddToStack() => StackCount = Math.Min(Math.Max(1, MaxStackCount), StackCount + 1);

    /// <summary>Called before the unit takes a hit. Can change its damage.</summary>
    public virtual void ModifyDamageTaken(FinalDamage damage) { }

    /// <summary>Called before a hit of the unit reaches the target. Can change its damage.</summary>
    public virtual void ModifyDamageDealt(HitReceiver target, FinalDamage damage) { }

    public virtual void OnTakeDamage(FinalDamage damage) { }

    public virtual void OnDealDamage(FinalDamage damage) { }

    /// <param name="isFirst">False if the effect was already active.</param>
    protected virtual void ApplyChanges(bool isFirst) { }

    protected virtual void RevertChanges() { }

    protected virtual void OnTimeOver() => End();

    protected virtual void HideVisual(SceneObject visual) => visual.ActiveSelf = false;

    /// <summary>Deals the damage that the effect's data define, based on the attacker's stats at the time when the effect was applied.</summary>
    protected void DealDamage(BaseCharacterController unit, DamageSource source = DamageSource.Effect) => DealDamageWith(unit, EffectData.Damage, source);

    protected void DealDamageWith(BaseCharacterController unit, ModifierDamage modifier, DamageSource source = DamageSource.Effect)
    {
        if (!unit.CanLoseHealth) return;
        _ownHit ??= new AttackerDamage();
        (_ownHit.Attacker, _ownHit.StatCollection, _ownHit.Source) = (Source, SourceHit?.StatCollection, source);
        _ownHit.DamageModifiers.Clear();
        _ownHit.DamageModifiers.Add(modifier);
        unit.HitReceiver.Receive(_ownHit);
    }

    private void ShowVisual()
    {
        var key = EffectData.VfxEffectDisplay;
        Visual = Unit.GetStatusEffectVisual(key);
        if (Visual == null)
        {
            if (StatusVisuals.Find(key) is not { } template) return;
            Unit.AttachStatusEffectVisual(key, Visual = template.Create(Unit.Transform));
            StatusVisuals.Fit(Visual, Unit);
        }
        Visual.ActiveSelf = true;
    }
}
