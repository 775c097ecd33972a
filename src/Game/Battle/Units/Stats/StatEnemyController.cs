namespace Eightfold;

/// <summary>The stats of an enemy, by its tables.</summary>
public sealed class StatEnemyController(BaseCharacterController enemy) : StatController(enemy)
{
    /// <summary>What a part of a larger enemy takes from the whole.</summary>
    private static readonly StatType[] OfParent =
    [
        StatType.MoveSpeed, StatType.WalkSpeed, StatType.PhysicalDamage, StatType.PhysicalDefense, StatType.CriticalDamage,
        StatType.CriticalRate, StatType.AttackSpeed, StatType.MagicResistance, StatType.CoolDown, StatType.Endurance,
        StatType.TimeRegenEndurance, StatType.ReduceDamage,
    ];

    public void InitStats(IReadOnlyList<StatValue> stats)
    {
        foreach (var (stat, value) in stats) StatCollection.InitStat(stat, value);
        StatCollection.InitStat(StatType.MaxHealth, Health.Max);
        RegisterTrigger();
    }

    /// <summary>Endurance too, if this kind has any or it is an elite.</summary>
    public void InitEndurance(EnduranceData endurance, int level, bool isSpecial)
    {
        if (!isSpecial && !endurance.IsDefault) return;
        StatCollection.InitStat(StatType.Endurance, endurance.GetValue(level));
        StatCollection.InitStat(StatType.TimeRegenEndurance, endurance.TimeRegen);
    }

    public void CopyStatOnParent(StatController parent)
    {
        foreach (var stat in OfParent) StatCollection.InitStat(stat, parent.StatCollection.GetValue(stat));
        StatCollection.InitStat(StatType.Health, parent.Health.Max);
        StatCollection.InitStat(StatType.MaxHealth, parent.Health.Max);
        RegisterTrigger();
    }
}
