namespace Eightfold;

/// <summary>
/// Something that is the matter with a unit for a while. Its manager makes it, lets it know of each frame and hit, and
/// forgets it when it has ended.
/// </summary>
public abstract class CharacterEffect(EffectId id)
{
    private SceneObject? _shown;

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

    public int Stack { get; private set; } = 1;

    protected BaseCharacterController? Source => DamageAttacker?.Unit.OrNull();

    /// <summary>Whether the unit is open to it now.</summary>
    public virtual bool CanAffect(BaseCharacterController unit) => true;

    /// <summary>It comes, or comes again.</summary>
    public void ApplyEffect(BaseCharacterController bearer, EffectData data, DamageAttacker? attacker)
    {
        (Bearer, EffectData, DamageAttacker, ElapseTime) = (bearer, data, attacker, 0);
        var isFirst = !IsRunning;
        IsRunning = true;
        if (isFirst) Show();
        Apply(isFirst);
        // Whoever hits fills it anew for the next one.
        if (IsRunning) DamageAttacker = attacker?.Clone();
    }

    /// <summary>Takes back all that it changed, and is gone.</summary>
    public void BaseHide()
    {
        if (!IsRunning) return;
        IsRunning = false;
        UnApplyEffect();
        Bearer.EffectManager.Forget(this);
        if (_shown != null && !Bearer.EffectManager.IsShown(EffectData.VfxEffectDisplay)) _shown!.ActiveSelf = false;
    }

    /// <summary>A frame passes. Nothing without a duration ends by itself.</summary>
    public virtual void OnEveryFrame(float delta)
    {
        ElapseTime += delta;
        if (EffectData.Duration > 0 && ElapseTime > EffectData.Duration) OnTimeOver();
    }

    public virtual void IncStack() => Stack = Math.Min(Math.Max(1, EffectData.MaxStack), Stack + 1);

    /// <summary>May change a hit before it is taken.</summary>
    public virtual void ProcessDamageTake(FinalDamage damage) { }

    /// <summary>May change a hit before it lands.</summary>
    public virtual void ProcessDamageDeal(TakeDamage target, FinalDamage damage) { }

    public virtual void OnTakeDamage(FinalDamage damage) { }

    public virtual void OnDealDamage(FinalDamage damage) { }

    /// <param name="isFirst">It wasn't there before.</param>
    protected abstract void Apply(bool isFirst);

    protected abstract void UnApplyEffect();

    protected virtual void OnTimeOver() => BaseHide();

    /// <summary>All effects of one look share what is seen of them.</summary>
    private void Show()
    {
        var key = EffectData.VfxEffectDisplay;
        _shown = Bearer.GetEffectObject(key);
        if (_shown == null)
        {
            if (World.Assets.Try<Template>($"effects/status/{key.EffectId}") is not { } template) return;
            Bearer.AddEffectSceneObject(key, _shown = template.Create(Bearer.Transform));
        }
        _shown!.ActiveSelf = true;
    }
}
