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

    /// <summary>Fraction by which all damage taken is reduced.</summary>
    ReduceDamage = 11,
    ReducePhysicalDamage,
    ReduceMagicalDamage,
    AttackRange,
    ArmorPenetration,
    MagicalPenetration,

    /// <summary>Protects from stun and knockback until it is depleted.</summary>
    Endurance,

    /// <summary>Time for the endurance to regenerate after it was depleted, in seconds.</summary>
    TimeRegenEndurance,
    CriticalDamageReduction,

    /// <summary>Resistance to crowd control: the fraction by which stuns are shortened.</summary>
    CCReduction,

    /// <summary>Fraction by which skill cooldowns are shortened.</summary>
    CoolDown,
    LifeSteal,

    /// <summary>Copy of the maximum health, for effects that scale with it.</summary>
    MaxHealth,
    BonusGold = 100,
    BonusExp,

    /// <summary>Speed of enemies that aren't in a hurry, instead of <see cref="MoveSpeed"/>.</summary>
    WalkSpeed = 103,
}
