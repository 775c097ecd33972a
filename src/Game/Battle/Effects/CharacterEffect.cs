namespace Eightfold;

/// <summary>
/// Something that is the matter with a unit for a while. Its manager makes it, lets it know of each frame and hit, and
/// forgets it when it has ended.
/// </summary>
public abstract class CharacterEffect(EffectId id)
{
    private DamageAttacker? _brought;
    private DamageAttacker? _hit;

    public EffectId EffectTypeId => id;

    public EffectType EffectType { get; } = EffectHelper.GetEffectTypeById(id);

    /// <summary>Who has it.</summary>
    public BaseCharacterController Bearer { get; private set; } = null!;

    /// <summary>As whose effect it counts: the same effect of two sources is two.</summary>
    public Guid EffectSource { get; internal set; }

    /// <summary>The hit that brought it, if one did.</summary>
    public DamageAttacker? DamageAttacker { get; private set; }

    public EffectData EffectData { get; private set; } = null!;

    public bool IsRunning { get; private set; }

    /// <summary>Since it last came.</summary>
    public float ElapseTime { get; protected set; }

    /// <summary>Seconds; 0 for none, see <see cref="IsOpenEnded"/>.</summary>
    public float Duration { get; private set; }

    public int Stack { get; private set; } = 1;

    /// <summary>Of the events that end it, how many have passed since it came.</summary>
    internal int EndEvents { get; set; }

    protected virtual int MaxStack => EffectData.MaxStack;

    /// <summary>Without a time of its own it stays until something else ends it.</summary>
    protected virtual bool IsOpenEnded => true;

    protected BaseCharacterController? Source => DamageAttacker?.Unit.OrNull();

    /// <summary>What is seen of it; effects of one look share it.</summary>
    protected internal SceneObject? Shown { get; private set; }

    /// <summary>Whether the unit is open to it now.</summary>
    public virtual bool CanAffect(BaseCharacterController unit) => true;

    /// <summary>It comes, or comes again.</summary>
    /// <param name="share">How much of its time it lasts with this bearer.</param>
    public void ApplyEffect(BaseCharacterController bearer, EffectData data, DamageAttacker? attacker = null, float share = 1)
    {
        (Bearer, EffectData, DamageAttacker, ElapseTime, Duration, EndEvents) = (bearer, data, attacker, 0, data.Duration * share, 0);
        var isFirst = !IsRunning;
        if (isFirst)
        {
            (IsRunning, Stack) = (true, 1);
            bearer.EffectManager.Remember(this);
            Show();
        }
        Apply(isFirst);
        // Whoever hits fills it anew for the next one.
        if (IsRunning) DamageAttacker = attacker is null ? null : (_brought ??= new DamageAttacker()).CopyFrom(attacker);
    }

    /// <summary>Takes back all that it changed, and is gone.</summary>
    public void BaseHide()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Bearer.EffectManager.Forget(this);
        UnApplyEffect();
        if (Shown != null && !Bearer.EffectManager.IsShown(Shown)) HideLook(Shown);
    }

    /// <summary>A frame passes.</summary>
    public virtual void OnEveryFrame(float delta)
    {
        ElapseTime += delta;
        if (ElapseTime > Duration && (Duration > 0 || !IsOpenEnded)) OnTimeOver();
    }

    /// <summary>It comes again, and the more for it. That may end it.</summary>
    public virtual void IncStack() => Stack = Math.Min(Math.Max(1, MaxStack), Stack + 1);

    /// <summary>May change a hit before it is taken.</summary>
    public virtual void ProcessDamageTake(FinalDamage damage) { }

    /// <summary>May change a hit before it lands.</summary>
    public virtual void ProcessDamageDeal(TakeDamage target, FinalDamage damage) { }

    public virtual void OnTakeDamage(FinalDamage damage) { }

    public virtual void OnDealDamage(FinalDamage damage) { }

    /// <param name="isFirst">It wasn't there before.</param>
    protected virtual void Apply(bool isFirst) { }

    protected virtual void UnApplyEffect() { }

    protected virtual void OnTimeOver() => BaseHide();

    protected virtual void HideLook(SceneObject look) => look.ActiveSelf = false;

    /// <summary>A hit of its own, as strong as whoever brought it was then.</summary>
    protected void DealDamage(BaseCharacterController unit, DamageSource kind = DamageSource.Effect) => Hit(unit, EffectData.Damage, kind);

    protected void Hit(BaseCharacterController unit, ModifierDamage line, DamageSource kind = DamageSource.Effect)
    {
        if (!unit.CanHurt) return;
        _hit ??= new DamageAttacker();
        (_hit.Unit, _hit.StatCollection, _hit.DamageSourceType) = (Source, DamageAttacker?.StatCollection, kind);
        _hit.ListModifierDamage.Clear();
        _hit.ListModifierDamage.Add(line);
        unit.TakeDamage.Execute(_hit);
    }

    private void Show()
    {
        var key = EffectData.VfxEffectDisplay;
        Shown = Bearer.GetEffectObject(key);
        if (Shown == null)
        {
            if (StatusLook.Find(key) is not { } template) return;
            Bearer.AddEffectSceneObject(key, Shown = template.Create(Bearer.Transform));
            StatusLook.Fit(Shown, Bearer);
        }
        Shown.ActiveSelf = true;
    }
}
