namespace Eightfold;

/// <summary>Parameters of a modifier element. Tables name them in snake case.</summary>
public enum ModifierParam
{
    ElementId,
    StatId,
    Value,
    EffectType,
    Calculation,
    Duration,

    /// <summary>Probability that a unit gets the effect.</summary>
    ChanceApply,
    AffectType,
    AffectId,

    /// <summary>Unused.</summary>
    Limit,
    TickTime,

    /// <summary>Unused.</summary>
    IsMain,
    DamageType,
    StatTarget,

    /// <summary>Kind of the element: an <see cref="ModifierElementType"/>.</summary>
    TypeOpt,
    Stack,

    /// <summary>Element id of the effect that this one is attached to; −1 for none.</summary>
    Attach,

    /// <summary>Maximum number of marks, or number of lightning strikes. For berserk, the missing health fraction per step.</summary>
    Step,
    TriggerStart,
    TriggerEnd,
    TriggerValueStart,
    TriggerValueEnd,
    StackType,

    /// <summary>Radius of an area effect.</summary>
    Range,

    /// <summary>Probability that the active effect works each time, such as to dodge an attack.</summary>
    ChanceActive,

    /// <summary>Variant of the visual effect; −1 for the default.</summary>
    VfxType,
    MaxValue,

    /// <summary>Stat that the effect scales with.</summary>
    OtherStatId,

    /// <summary>Amount of the stat in <see cref="OtherStatId"/> for which the effect grants its value once.</summary>
    OtherValue,

    /// <summary>Whether hits and triggers apply the effect. Otherwise, only its skill does.</summary>
    IsAutoUsing,

    /// <summary>Unused.</summary>
    IsNew,

    /// <summary>Whether the effect scales with the stats of the hero's pet.</summary>
    IsPet,

    /// <summary>Unused.</summary>
    IsForceBuff,

    /// <summary>Whether the effect targets opponents even if its type is helpful.</summary>
    IsForceDebuff,

    /// <summary>Probability that a hit has the damage type in <see cref="TypeRateDamageType"/>.</summary>
    RateDamageType,

    /// <summary>Alternative damage type of a hit.</summary>
    TypeRateDamageType,
}
