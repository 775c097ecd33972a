namespace Eightfold;

/// <summary>Status effects of a unit.</summary>
public enum EffectId
{
    /// <summary>Damage over time without a particular cause.</summary>
    DamageOverTime,

    /// <summary>Changes a stat. Applied again, it replaces the previous change, and its value is multiplied by the number of stacks.</summary>
    StatChanger,
    Stun,
    Bleed,

    /// <summary>Has no function of its own. Attacks steal life through <see cref="StatType.LifeSteal"/>.</summary>
    LifeSteal,

    /// <summary>Damage over time while a beam touches the unit.</summary>
    Beamed,

    /// <summary>Throws an enemy away at a given angle. A hero is only pushed, without falling down.</summary>
    ThrowAtAngle,

    /// <summary>Airborne: launches a unit upwards with one impulse. An enemy can't be launched again until the effect ends.</summary>
    LaunchUp,

    /// <summary>Pushes a unit back along the ground. Compare <see cref="KnockBackInArc"/>.</summary>
    KnockBack,

    /// <summary>Unused.</summary>
    Throw,
    Freeze,
    Poison,
    Burn,

    /// <summary>Has no function yet: hits aren't blocked.</summary>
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

    /// <summary>Removes the helpful effects of a unit.</summary>
    DispelHelpful,

    /// <summary>Removes the harmful effects of a unit.</summary>
    DispelHarmful,

    /// <summary>Removes the helpful and harmful effects of a unit.</summary>
    Dispel,

    /// <summary>Harmful in spite of its name: removes the helpful effects of a unit. It is shown on the unit for its duration.</summary>
    DispelHelpfulVisibly,

    /// <summary>Unused.</summary>
    Curse,

    /// <summary>Only shows a text. The unit can still use its skills.</summary>
    SilencedText,

    /// <summary>Removes the harmful effects of a unit, like <see cref="DispelHarmful"/>, but shows no text.</summary>
    DispelHarmfulSilently,

    /// <summary>Knocks a unit down on its face. The unit then gets up by itself.</summary>
    FallForwardAndGetUp,

    /// <summary>Throws a unit back through the air, in an arc.</summary>
    KnockBackInArc,

    /// <summary>Lifts a unit at a constant speed, then lets it fall.</summary>
    KnockUp,

    /// <summary>Slams a unit down to the ground, also from the air.</summary>
    KnockDown,

    /// <summary>Makes a unit flinch, as after a normal hit.</summary>
    Flinch,

    /// <summary>Makes a unit flinch, as after a heavy hit.</summary>
    HeavyFlinch,

    /// <summary>Unused.</summary>
    ArmorBreak,

    /// <summary>Unused.</summary>
    Suck,

    /// <summary>Knocks a unit down on its back. The unit then gets up by itself.</summary>
    FallBackwardAndGetUp,

    /// <summary>Adds a damage component to the hits of a unit.</summary>
    DamageChanger,

    /// <summary>Does the same as <see cref="HeavyFlinch"/>. It is kept because tables can contain the numbers of the members.</summary>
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

    /// <summary>Increases the damage of a hero's next attack, once the duration of the effect has passed without interruption.</summary>
    IdleBonusDamage,

    /// <summary>Mark that stacks. At the maximum number, the marks burst and damage the unit and its allies nearby.</summary>
    ExplosionMark,

    /// <summary>Changes a stat in proportion to one other stat.</summary>
    StatFromOtherStat,

    /// <summary>Reduces all damage of each hit by a fraction. Any unit can have it, not only a boss.</summary>
    DamageReduction,

    /// <summary>Mark that stacks. At the maximum number, the marks burst, but damage only the marked unit.</summary>
    NotExplosionMark,

    /// <summary>Changes one stat. Applied again, it adds another change, while <see cref="StatChanger"/> replaces the previous one.</summary>
    MultipleStatsChanger,

    /// <summary>Prevents a unit from being healed.</summary>
    BlockHealing,

    /// <summary>Throws a unit up, and holds it in the air for the duration of the effect.</summary>
    HoldInAir,

    /// <summary>Protects a unit from damage over time, except from beams. It doesn't protect from crowd control.</summary>
    ImmuneToDamageOverTime,
}
