namespace Eightfold;

/// <summary>Stats of an enemy, from its tables.</summary>
public sealed class EnemyStats(BaseCharacterController enemy) : UnitStats(enemy)
{
    /// <summary>Stats that a part of a larger enemy copies from the whole.</summary>
    private static readonly StatType[] InheritedStats =
    [
        StatType.MoveSpeed, StatType.WalkSpeed, StatType.PhysicalDamage, StatType.PhysicalDefense, StatType.CriticalDamage,
        StatType.CriticalRate, StatType.AttackSpeed, StatType.MagicResistance, StatType.CoolDown, StatType.Endurance,
        StatType.TimeRegenEndurance, StatType.ReduceDamage,
    ];

    public void InitStats(IReadOnlyList<StatValue> stats)
    {
        foreach (var (stat, value) in stats) StatCollection.InitStat(stat, value);
        StatCollection.InitStat(StatType.MaxHealth, Health.Max);
        SubscribeToHealth();
    }

    /// <summary>Sets the endurance if the enemy type has any, or if the enemy is an elite.</summary>
    public void InitEndurance(EnduranceData endurance, int level, bool isElite)
    {
        if (!isElite && !endurance.AppliesToNormalEnemies) return;
        StatCollection.InitStat(StatType.Endurance, endurance.GetValue(level));
        StatCollection.InitStat(StatType.TimeRegenEndurance, endurance.RegenSeconds);
    }

    public void CopyFrom(UnitStats parent)
    {
        foreach (var stat in InheritedStats) StatCollection.InitStat(stat, parent.StatCollection.GetValue(stat));
        StatCollection.InitStat(StatType.Health, parent.Health.Max);
        StatCollection.InitStat(StatType.MaxHealth, parent.Health.Max);
        SubscribeToHealth();
    }
}
