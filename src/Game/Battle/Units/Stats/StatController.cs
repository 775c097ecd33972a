namespace Eightfold;

/// <summary>The stats of a unit, and what follows when its health changes.</summary>
public class StatController(BaseCharacterController unit)
{
    private bool _isTriggerRegistered;
    private DamageNumber? _healed;

    public StatCollection StatCollection { get; } = new();

    public HealthStat Health => (HealthStat)Get(StatType.Health);

    /// <summary>Empty for a unit without any.</summary>
    public EnduranceStat Endurance => (EnduranceStat)Get(StatType.Endurance);

    public BaseStat PhysicalDamage => Get(StatType.PhysicalDamage);

    public BaseStat MagicDamage => Get(StatType.MagicalDamage);

    public BaseStat AttackSpeed => Get(StatType.AttackSpeed);

    public BaseStat MoveSpeed => Get(StatType.MoveSpeed);

    public BaseStat WalkSpeed => Get(StatType.WalkSpeed);

    public BaseStat TimeRegenEndurance => Get(StatType.TimeRegenEndurance);

    protected BaseCharacterController Unit => unit;

    /// <summary>The stat; one that the unit wasn't given comes with its usual value.</summary>
    public BaseStat Get(StatType stat)
    {
        if (StatCollection.TryGet((int)stat, out var found)) return found;
        StatCollection.InitStat(stat, StatCollection.GetValue(stat));
        return Get(stat);
    }

    public void ReduceHealth(float amount)
    {
        Health.Minus(amount);
        if (amount > 0) unit.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnMissingHeal);
    }

    public void ReduceEndurance(float amount) => Endurance.Minus(amount);

    /// <summary>Nothing heals a unit whose wounds are kept open.</summary>
    public void AddHealth(float amount)
    {
        if (unit.EffectManager.HaveEffect(EffectId.BlockHealing)) return;
        var before = Health.Value;
        Health.Heal(amount);
        if (amount > 0) unit.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnHeal);
        // Who lacked nothing has gained nothing.
        if (unit.Object.IsActive && Health.Value > before) ShowHeal(amount);
    }

    public void SetFullHp() => Health.FullRegen();

    /// <summary>Another pool of health, and full.</summary>
    public void SetNewValueToHealth(float value) => Health.ChangeHealthTotal(value);

    /// <summary>Lets the unit know of every change of its health.</summary>
    protected void RegisterTrigger()
    {
        if (_isTriggerRegistered) return;
        _isTriggerRegistered = true;
        Health.OnChange += unit.OnHeathChange;
    }

    /// <summary>Who steals life with each blow would be covered with numbers, so that one goes on counting.</summary>
    private void ShowHeal(float amount)
    {
        if (_healed.OrNull()?.Add(amount, this) != true) _healed = BattleFx.Instance.ShowHeal(amount, unit.Head, this);
    }
}
