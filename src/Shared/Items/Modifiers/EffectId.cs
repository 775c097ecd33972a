namespace Eightfold;

/// <summary>Status effects of a unit.</summary>
public enum EffectId
{
    None,

    /// <summary>Changes a stat. The change scales with the stack.</summary>
    StatChanger,
    Stun,
    Bleed,
    LifeSteal,

    /// <summary>Damage over time from a beam.</summary>
    Beamed,

    /// <summary>Pushes a unit away at an angle.</summary>
    Force,

    /// <summary>Launches a unit into the air.</summary>
    AirBone,
    KnockBack,
    Throw,
    Freeze,
    Poison,
    Burn,
    Block,
    Immune,
    Immortal,
    Immunity,
    Parry,
    Reflect,
    CounterAttack,
    Healing,
    PositiveDispel,
    NegativeDispel,
    Dispel,
    Blessing,
    Curse,
    Silent,

    /// <summary>Dispels harmful effects without a notice.</summary>
    Solve,

    /// <summary>Knocks a unit down on its face. The unit then gets up by itself.</summary>
    DownAndGetUp,

    /// <summary>Throws a unit back in an arc.</summary>
    KnockCurve,
    KnockUp,
    KnockDown,

    /// <summary>Makes a unit flinch.</summary>
    KnockMini,

    /// <summary>Makes a unit flinch, as after a heavy hit.</summary>
    OnHardHit,
    ArmorBreak,
    Suck,

    /// <summary>Knocks a unit down on its back. The unit then gets up by itself.</summary>
    FallEndAndGetUp,

    /// <summary>Adds a damage modifier to the unit's attacks.</summary>
    DamageChanger,

    /// <summary>The same as <see cref="OnHardHit"/>.</summary>
    OnHardHitNoneStop,
    Grabbed,

    /// <summary>Keeps health from dropping below a limit.</summary>
    LimitHpDrop,
    Berserk,
    Dodge,
    AbsorbDamage,
    LightningStrike,

    /// <summary>Increases the damage of the next attack after the unit has been idle.</summary>
    IdleBonusDamage,

    /// <summary>Mark that stacks. The last one bursts and also damages nearby units of the same side.</summary>
    ExplosionMark,

    /// <summary>Changes a stat in proportion to another stat.</summary>
    ChangingStatFollowEveryOtherStat,

    /// <summary>Reduces the damage of each hit by a fraction.</summary>
    Boss5Shield,

    /// <summary>Mark that stacks. The last one bursts and only damages the marked unit.</summary>
    NotExplosionMark,

    /// <summary>Changes a stat again each time the effect is applied.</summary>
    MultipleStatsChanger,
    BlockHealing,

    /// <summary>Throws a unit up, and holds it in the air for a while.</summary>
    Gravity,
    ImmuneToCc,
}
