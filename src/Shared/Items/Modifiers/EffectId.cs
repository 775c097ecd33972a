namespace Eightfold;

/// <summary>Status effects of a unit.</summary>
public enum EffectId
{
    /// <summary>Damage over time without a particular cause. Also the default of tables that name no effect.</summary>
    DamageOverTime,

    /// <summary>Changes a stat by a value times the number of stacks. Applied again, the new change replaces the old one.</summary>
    StatChanger,
    Stun,
    Bleed,

    /// <summary>Marks a unit, without an effect of its own. Attacks steal life through <see cref="StatType.LifeSteal"/>.</summary>
    LifeSteal,

    /// <summary>Damage over time while a beam touches the unit.</summary>
    Beamed,

    /// <summary>Throws a unit away at a given angle. It falls down when it lands.</summary>
    ThrowAtAngle,

    /// <summary>Launches a unit upwards with one impulse. An enemy can't be launched again until the effect ends.</summary>
    LaunchUp,

    /// <summary>Pushes a unit back along the ground. Compare <see cref="KnockBackInArc"/>.</summary>
    KnockBack,

    /// <summary>Unused.</summary>
    Throw,
    Freeze,
    Poison,
    Burn,

    /// <summary>Marks a unit, without an effect of its own: hits are not blocked.</summary>
    Block,

    /// <summary>Unused. The effect that makes a unit ignore hits is <see cref="Immunity"/>.</summary>
    Immune,

    /// <summary>Unused. The effect that makes a unit ignore hits is <see cref="Immunity"/>.</summary>
    Immortal,

    /// <summary>Makes a unit ignore all hits.</summary>
    Immunity,

    /// <summary>Unused.</summary>
    Parry,

    /// <summary>Returns a fraction of the damage that a unit takes to the attacker.</summary>
    Reflect,

    /// <summary>Unused.</summary>
    CounterAttack,

    /// <summary>Heals a unit at regular intervals.</summary>
    Healing,
    DispelHelpful,
    DispelHarmful,

    /// <summary>Removes the helpful and harmful effects of a unit.</summary>
    Dispel,

    /// <summary>Removes the helpful effects of a unit, like <see cref="DispelHelpful"/>, but stays visible on the unit for its duration.</summary>
    DispelHelpfulVisibly,

    /// <summary>Unused.</summary>
    Curse,

    /// <summary>Only shows the text "Silent Skill". The unit can still use its skills.</summary>
    SilencedText,

    /// <summary>Removes the harmful effects of a unit, like <see cref="DispelHarmful"/>, but shows no text.</summary>
    DispelHarmfulSilently,
    FallForwardAndGetUp,
    KnockBackInArc,

    /// <summary>Lifts a unit at a constant speed, then lets it fall.</summary>
    KnockUp,

    /// <summary>Slams a unit down to the ground, also from the air.</summary>
    KnockDown,
    Flinch,
    HeavyFlinch,

    /// <summary>Unused.</summary>
    ArmorBreak,

    /// <summary>Unused.</summary>
    Suck,
    FallBackwardAndGetUp,

    /// <summary>Adds a damage component to the hits of a unit.</summary>
    DamageChanger,

    /// <summary>Same as <see cref="HeavyFlinch"/>. Kept because tables can contain the numbers of the members.</summary>
    HeavyFlinchDuplicate,

    /// <summary>Keeps a unit in the grip of its attacker.</summary>
    Grabbed,

    /// <summary>Keeps the health of a unit from dropping below a fraction of the maximum.</summary>
    HealthFloor,

    /// <summary>Raises a stat of a unit as it loses health.</summary>
    Berserk,

    /// <summary>Gives a unit a chance to dodge attacks, but not skills.</summary>
    Dodge,

    /// <summary>Shield against one type of damage. It absorbs a total amount, or a fraction of each hit.</summary>
    AbsorbDamage,

    /// <summary>Chain lightning: strikes a unit, then jumps to nearby units of the same side.</summary>
    LightningStrike,

    /// <summary>Waits for its duration, then increases the damage of the hero's next attack.</summary>
    IdleBonusDamage,

    /// <summary>Mark that stacks. At the maximum number, the marks burst and damage the unit and its allies nearby.</summary>
    ExplosionMark,

    /// <summary>Changes a stat in proportion to one other stat.</summary>
    StatFromOtherStat,

    /// <summary>Reduces all damage of each hit by a fraction.</summary>
    DamageReduction,

    /// <summary>Mark that stacks. At the maximum number, the marks burst and damage only the marked unit.</summary>
    NotExplosionMark,

    /// <summary>Changes a stat. Applied again, it adds another change, while <see cref="StatChanger"/> replaces the old one.</summary>
    MultipleStatsChanger,

    /// <summary>Prevents a unit from being healed.</summary>
    BlockHealing,

    /// <summary>Throws a unit up, and holds it in the air for the duration of the effect.</summary>
    HoldInAir,

    /// <summary>Protects a unit from damage over time, except from beams.</summary>
    ImmuneToDamageOverTime,
}
