namespace Eightfold;

/// <summary>Stats of a unit, and the events that health changes cause.</summary>
public class UnitStats(BaseCharacterController unit)
{
    private bool _isSubscribedToHealth;
    private DamageNumber? _healingNumber;

    public StatCollection StatCollection { get; } = new();

    public HealthStat Health => (HealthStat)Get(StatType.Health);

    /// <summary>Has a maximum of 0 for units without endurance.</summary>
    public EnduranceStat Endurance => (EnduranceStat)Get(StatType.Endurance);

    public BaseStat PhysicalDamage => Get(StatType.PhysicalDamage);

    public BaseStat MagicDamage => Get(StatType.MagicalDamage);

    public BaseStat AttackSpeed => Get(StatType.AttackSpeed);

    public BaseStat MoveSpeed => Get(StatType.MoveSpeed);

    public BaseStat WalkSpeed => Get(StatType.WalkSpeed);

    public BaseStat EnduranceRegenSeconds => Get(StatType.TimeRegenEndurance);

    protected BaseCharacterController Unit => unit;

    /// <summary>Returns a stat. A missing stat is created with its default value.</summary>
    public BaseStat Get(StatType stat)
    {
        if (StatCollection.TryGet((int)stat, out var found)) return found;
        StatCollection.InitStat(stat, StatCollection.GetValue(stat));
        return Get(stat);
    }

    public void ReduceHealth(float amount)
    {
        Health.Reduce(amount);
        if (amount > 0) unit.CombatEvents.RaiseEvent(CharacterEventType.OnMissingHeal);
    }

    public void ReduceEndurance(float amount) => Endurance.Reduce(amount);

    /// <summary>Heals the unit, unless a status effect blocks healing.</summary>
    public void Heal(float amount)
    {
        if (unit.EffectManager.HasEffect(EffectId.BlockHealing)) return;
        var before = Health.Value;
        Health.Heal(amount);
        if (amount > 0) unit.CombatEvents.RaiseEvent(CharacterEventType.OnHeal);
        // No number is shown if the unit was at full health.
        if (unit.Object.IsActive && Health.Value > before) ShowHeal(amount);
    }

    public void RefillHealth() => Health.Refill();

    /// <summary>Replaces the maximum health and fills it up.</summary>
    public void ReplaceMaxHealth(float value) => Health.ReplaceMax(value);

    /// <summary>Notifies the unit of all changes of its health.</summary>
    protected void SubscribeToHealth()
    {
        if (_isSubscribedToHealth) return;
        _isSubscribedToHealth = true;
        Health.Changed += unit.OnHealthChanged;
    }

    /// <summary>
    /// Shows the amount of a healing, including any excess over the maximum health. Adds it to the number that is still
    /// visible, so that life steal doesn't cover the unit with numbers.
    /// </summary>
    private void ShowHeal(float amount)
    {
        if (_healingNumber.OrNull()?.Add(amount, this) != true) _healingNumber = BattleFx.Instance.ShowHeal(amount, unit.HeadPosition, this);
    }
}
