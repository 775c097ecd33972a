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

    /// <summary>Fraction by which physical damage taken is reduced.</summary>
    ReducePhysicalDamage,

    /// <summary>Fraction by which magical damage taken is reduced.</summary>
    ReduceMagicalDamage,

    /// <summary>Without effect.</summary>
    AttackRange,
    ArmorPenetration,
    MagicalPenetration,

    /// <summary>Protects from stun and knockback until it is depleted.</summary>
    Endurance,

    /// <summary>Seconds until a depleted endurance is restored.</summary>
    TimeRegenEndurance,
    CriticalDamageReduction,

    /// <summary>Resistance to crowd control: the fraction by which stuns are shortened.</summary>
    CCReduction,

    /// <summary>Cooldown reduction: the fraction by which skill cooldowns are shortened.</summary>
    CoolDown,
    LifeSteal,

    /// <summary>Copy of the maximum of <see cref="Health"/>, for effects that scale with the maximum health.</summary>
    MaxHealth,

    /// <summary>Without effect: only VIP levels raise the rewards of victories.</summary>
    BonusGold = 100,

    /// <inheritdoc cref="BonusGold"/>
    BonusExp,

    /// <summary>Walking speed of enemies. <see cref="MoveSpeed"/> is their running speed.</summary>
    WalkSpeed = 103,
}
