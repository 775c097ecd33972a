namespace Eightfold;

/// <summary>Status effects of a unit.</summary>
public enum EffectId
{
    None,

    /// <summary>Changes a stat. The change is multiplied by the effect's number of stacks.</summary>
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

    /// <summary>Pushes a unit back along the ground.</summary>
    KnockBack,

    /// <summary>Unused.</summary>
    Throw,
    Freeze,
    Poison,
    Burn,
    Block,

    /// <summary>Unused. See <see cref="Immunity"/>.</summary>
    Immune,

    /// <summary>Unused. See <see cref="Immunity"/>.</summary>
    Immortal,

    /// <summary>Makes a unit ignore all hits.</summary>
    Immunity,

    /// <summary>Unused.</summary>
    Parry,

    /// <summary>Returns damage to the attacker.</summary>
    Reflect,

    /// <summary>Unused.</summary>
    CounterAttack,
    Healing,

    /// <summary>Removes helpful effects.</summary>
    PositiveDispel,

    /// <summary>Removes harmful effects.</summary>
    NegativeDispel,

    /// <summary>Removes helpful and harmful effects.</summary>
    Dispel,

    /// <summary>Removes helpful effects, then stays on the unit for its duration.</summary>
    Blessing,

    /// <summary>Unused.</summary>
    Curse,

    /// <summary>Only shows a text. It doesn't prevent the use of skills.</summary>
    Silent,

    /// <summary>Dispels harmful effects without a notice.</summary>
    Solve,

    /// <summary>Knocks a unit down on its face. The unit then gets up by itself.</summary>
    DownAndGetUp,

    /// <summary>Throws a unit back in an arc.</summary>
    KnockCurve,

    /// <summary>Lifts a unit off the ground.</summary>
    KnockUp,

    /// <summary>Slams a unit to the ground.</summary>
    KnockDown,

    /// <summary>Makes a unit flinch.</summary>
    KnockMini,

    /// <summary>Makes a unit flinch, as after a heavy hit.</summary>
    OnHardHit,

    /// <summary>Unused.</summary>
    ArmorBreak,

    /// <summary>Unused.</summary>
    Suck,

    /// <summary>Knocks a unit down on its back. The unit then gets up by itself.</summary>
    FallEndAndGetUp,

    /// <summary>Adds a damage modifier to the unit's attacks.</summary>
    DamageChanger,

    /// <summary>The same as <see cref="OnHardHit"/>.</summary>
    OnHardHitNoneStop,

    /// <summary>Holds a unit in place.</summary>
    Grabbed,

    /// <summary>Keeps health from dropping below a limit.</summary>
    LimitHpDrop,

    /// <summary>Strengthens a unit for each part of its health that is missing.</summary>
    Berserk,
    Dodge,
    AbsorbDamage,
    LightningStrike,

    /// <summary>Increases the damage of the next attack after the unit has been idle.</summary>
    IdleBonusDamage,

    /// <summary>Mark that stacks. At the maximum number, the marks burst and damage the unit and its allies nearby.</summary>
    ExplosionMark,

    /// <summary>Changes a stat in proportion to another stat.</summary>
    ChangingStatFollowEveryOtherStat,

    /// <summary>Reduces the damage of each hit by a fraction.</summary>
    Boss5Shield,

    /// <summary>Mark that stacks. At the maximum number, the marks burst and damage only the marked unit.</summary>
    NotExplosionMark,

    /// <summary>Changes a stat. Each time it is applied, it adds another change.</summary>
    MultipleStatsChanger,
    BlockHealing,

    /// <summary>Throws a unit up, and holds it in the air for a while.</summary>
    Gravity,

    /// <summary>Protects a unit from damage over time, except from beams.</summary>
    ImmuneToCc,
}
