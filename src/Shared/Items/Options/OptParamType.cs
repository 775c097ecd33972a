namespace Eightfold;

/// <summary>Parameters of an option element.</summary>
public enum OptParamType
{
    ElementId,
    StatId,
    Value,
    EffectType,
    Calculation,
    Duration,
    ChanceApply,
    AffectType,
    AffectId,
    Limit,
    TickTime,
    IsMain,
    DamageType,
    StatTarget,
    TypeOpt,
    Stack,

    /// <summary>Element id of the effect that this one is attached to; −1 for none.</summary>
    Attach,
    Step,
    TriggerStart,
    TriggerEnd,
    TriggerValueStart,
    TriggerValueEnd,
    StackType,
    Range,
    ChanceActive,
    VfxType,
    MaxValue,
    OtherStatId,
    OtherValue,

    /// <summary>Whether hits and triggers apply the effect. Otherwise, only its skill does.</summary>
    IsAutoUsing,
    IsNew,
    IsPet,
    IsForceBuff,
    IsForceDebuff,
    RateDamageType,
    TypeRateDamageType,
}
