namespace Eightfold;

/// <summary>The stats of a unit, and what follows when its health changes.</summary>
public class StatController(BaseCharacterController unit)
{
    /// <summary>Seconds from one number to the next: who steals life with each blow would be covered with them.</summary>
    private const double BetweenNumbers = 0.6;

    private bool _isTriggerRegistered;
    private float _healed;
    private double _healShown;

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
        if (amount <= 0) return;
        unit.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnHeal);
        ShowHeal(Health.Value - before);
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

    private void ShowHeal(float amount)
    {
        if (!unit.Object.IsActive) return;
        _healed += amount;
        if (_healed < 1 || World.Time.Now < _healShown + BetweenNumbers) return;
        BattleFx.Instance.ShowHeal((int)_healed, unit.Head);
        (_healed, _healShown) = (0, World.Time.Now);
    }
}
