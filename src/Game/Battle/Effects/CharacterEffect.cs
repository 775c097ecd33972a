namespace Eightfold;

/// <summary>
/// Status effect on a unit. The unit's effect manager creates it, updates it each frame, notifies it of hits, and
/// removes it when it has ended.
/// </summary>
public abstract class CharacterEffect(EffectId id)
{
    private DamageAttacker? _attackerCopy;
    private DamageAttacker? _ownHit;

    public EffectId EffectTypeId => id;

    public EffectType EffectType { get; } = EffectHelper.GetEffectTypeById(id);

    /// <summary>Unit that has the effect.</summary>
    public BaseCharacterController Unit { get; private set; } = null!;

    /// <summary>Id of the source, for example an attacker or an item. The same effect from two sources counts as two effects.</summary>
    public Guid EffectSource { get; internal set; }

    /// <summary>Copy of the hit that applied the effect; null if it wasn't applied by a hit.</summary>
    public DamageAttacker? DamageAttacker { get; private set; }

    public EffectData EffectData { get; private set; } = null!;

    public bool IsRunning { get; private set; }

    /// <summary>Seconds since the effect was last applied.</summary>
    public float ElapseTime { get; protected set; }

    /// <summary>In seconds. At 0, <see cref="IsOpenEnded"/> decides whether the effect lasts.</summary>
    public float Duration { get; private set; }

    public int Stack { get; private set; } = 1;

    /// <summary>Number of events since the effect was last applied that bring it closer to its end. A certain number of them ends it.</summary>
    internal int EndEventCount { get; set; }

    protected virtual int MaxStack => EffectData.MaxStack;

    /// <summary>Whether an effect with a duration of 0 stays until something else ends it. Otherwise it ends at once.</summary>
    protected virtual bool IsOpenEnded => true;

    protected BaseCharacterController? Source => DamageAttacker?.Unit.OrNull();

    /// <summary>Visual of the effect; null for none. Effects of a unit that look the same share one visual.</summary>
    protected internal SceneObject? Visual { get; private set; }

    /// <summary>Whether the effect can be applied to the unit now. False if the unit is immune, for example.</summary>
    public virtual bool CanAffect(BaseCharacterController unit) => true;

    /// <summary>Applies the effect for the first time, or again.</summary>
    /// <param name="durationFactor">Factor for the duration, which is less than 1 for units with resistance.</param>
    public void ApplyEffect(BaseCharacterController unit, EffectData data, DamageAttacker? attacker = null, float durationFactor = 1)
    {
        (Unit, EffectData, DamageAttacker, ElapseTime, Duration, EndEventCount) = (unit, data, attacker, 0, data.Duration * durationFactor, 0);
        var isFirst = !IsRunning;
        if (isFirst)
        {
            (IsRunning, Stack) = (true, 1);
            unit.EffectManager.Register(this);
            ShowVisual();
        }
        Apply(isFirst);
        // Keeps a copy, because the attacker reuses the object for the next hit.
        if (IsRunning) DamageAttacker = attacker is null ? null : (_attackerCopy ??= new DamageAttacker()).CopyFrom(attacker);
    }

    /// <summary>Ends the effect and reverts its changes.</summary>
    public void BaseHide()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Unit.EffectManager.Unregister(this);
        UnApplyEffect();
        if (Visual != null && !Unit.EffectManager.IsShown(Visual)) HideVisual(Visual);
    }

    public virtual void OnEveryFrame(float delta)
    {
        ElapseTime += delta;
        if (ElapseTime > Duration && (Duration > 0 || !IsOpenEnded)) OnTimeOver();
    }

    /// <summary>Adds one to the stack, up to its maximum, when the effect is applied again. This may end the effect.</summary>
    public virtual void IncStack() => Stack = Math.Min(Math.Max(1, MaxStack), Stack + 1);

    /// <summary>Called before the unit takes a hit. Can change its damage.</summary>
    public virtual void ProcessDamageTake(FinalDamage damage) { }

    /// <summary>Called before a hit of the unit reaches the target. Can change its damage.</summary>
    public virtual void ProcessDamageDeal(TakeDamage target, FinalDamage damage) { }

    public virtual void OnTakeDamage(FinalDamage damage) { }

    public virtual void OnDealDamage(FinalDamage damage) { }

    /// <param name="isFirst">False if the effect was already active.</param>
    protected virtual void Apply(bool isFirst) { }

    protected virtual void UnApplyEffect() { }

    protected virtual void OnTimeOver() => BaseHide();

    protected virtual void HideVisual(SceneObject visual) => visual.ActiveSelf = false;

    /// <summary>Deals the damage that the effect's data define, based on the attacker's stats at the time when the effect was applied.</summary>
    protected void DealDamage(BaseCharacterController unit, DamageSource source = DamageSource.Effect) => DealDamageWith(unit, EffectData.Damage, source);

    protected void DealDamageWith(BaseCharacterController unit, ModifierDamage modifier, DamageSource source = DamageSource.Effect)
    {
        if (!unit.CanHurt) return;
        _ownHit ??= new DamageAttacker();
        (_ownHit.Unit, _ownHit.StatCollection, _ownHit.DamageSourceType) = (Source, DamageAttacker?.StatCollection, source);
        _ownHit.ListModifierDamage.Clear();
        _ownHit.ListModifierDamage.Add(modifier);
        unit.TakeDamage.Execute(_ownHit);
    }

    private void ShowVisual()
    {
        var key = EffectData.VfxEffectDisplay;
        Visual = Unit.GetEffectObject(key);
        if (Visual == null)
        {
            if (StatusVisuals.Find(key) is not { } template) return;
            Unit.AddEffectSceneObject(key, Visual = template.Create(Unit.Transform));
            StatusVisuals.Fit(Visual, Unit);
        }
        Visual.ActiveSelf = true;
    }
}
