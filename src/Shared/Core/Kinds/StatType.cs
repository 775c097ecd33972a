/*
 * Values are implicit except where a number restarts the count: 10, 24 to 99 and 102 name no stat,
 * so code can't treat the values as contiguous.
 */
namespace Eightfold;

/// <summary>Stats of a unit.</summary>
public enum StatType
{
    None,
    Health,
    PhysicalDamage,
    MagicalDamage,
    AttackSpeed,
    MoveSpeed,
    PhysicalDefense,
    MagicResistance,
    CriticalRate,
    CriticalDamage,
    ReduceDamage = 11,
    ReducePhysicalDamage,
    ReduceMagicalDamage,
    AttackRange,
    ArmorPenetration,
    MagicalPenetration,
    Endurance,
    TimeRegenEndurance,
    CriticalDamageReduction,
    CCReduction,
    CoolDown,
    LifeSteal,
    MaxHealth,
    BonusGold = 100,
    BonusExp,
    WalkSpeed = 103,
}
