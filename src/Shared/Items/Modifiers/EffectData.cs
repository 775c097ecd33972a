namespace Eightfold;

/// <summary>Definition of a status effect: its values, duration and triggers.</summary>
public sealed class EffectData : OptElement
{
    private ModifierDamage? _damage;

    public EffectData() { }

    public EffectData(OptElement opt)
    {
        foreach (var (param, value) in opt.Statics) Statics[param] = value;
    }

    /// <summary>Creates the effect with the values that were rolled for the player's item.</summary>
    public EffectData(OptElement opt, PlayerParamValue rolled) : this(opt)
    {
        if (opt is not DynamicOptElement dynamic)
        {
            Statics[OptParamType.Value] = opt.GetRolledValue(rolled);
            return;
        }
        foreach (var (param, range) in dynamic.Dynamics) Statics[param] = range.GetValue(rolled.GetValueSubOpt(param));
    }

    /// <summary>Identifies this effect as the source of other effects.</summary>
    public Guid Guid { get; } = Guid.NewGuid();

    /// <summary>Effects that are attached to this one.</summary>
    public List<EffectData> AdditionEffect { get; } = [];

    public EffectId EffectId => (EffectId)GetParamInt(OptParamType.EffectType);

    public CharacterEventType CharacterEventTypeStart => (CharacterEventType)GetParamInt(OptParamType.TriggerStart);

    /// <summary>Number of events that start the effect. For health triggers, the health fraction.</summary>
    public float ValueTriggerStart => GetParamValue(OptParamType.TriggerValueStart);

    public CharacterEventType CharacterEventTypeEnd => (CharacterEventType)GetParamInt(OptParamType.TriggerEnd);

    /// <summary>Number of events that end the effect. For health triggers, the health fraction.</summary>
    public float ValueTriggerEnd => GetParamValue(OptParamType.TriggerValueEnd);

    public StackType StackType => (StackType)GetParamInt(OptParamType.StackType);

    public AffectType AffectType => (AffectType)GetParamInt(OptParamType.AffectType);

    /// <summary>Id of the affected skill; −1 for all.</summary>
    public int AffectId => GetParamInt(OptParamType.AffectId);

    /// <summary>Probability that a unit gets the effect.</summary>
    public float ChanceApply => GetParamValue(OptParamType.ChanceApply);

    /// <summary>Probability that the active effect works, such as to dodge an attack.</summary>
    public float ChanceActive => GetParamValue(OptParamType.ChanceActive);

    /// <summary>In seconds.</summary>
    public float Duration => GetParamValue(OptParamType.Duration);

    /// <summary>Interval between repeated applications, in seconds.</summary>
    public float TickTime => GetParamValue(OptParamType.TickTime);

    public int MaxStack => GetParamInt(OptParamType.Stack);

    public CalculationType CalculationType => (CalculationType)GetParamInt(OptParamType.Calculation);

    public float Value => GetParamValue(OptParamType.Value);

    /// <summary>Stat that the effect scales with.</summary>
    public int OtherStatId => GetParamInt(OptParamType.OtherStatId);

    /// <summary>Amount of the other stat for which the effect grants its value once.</summary>
    public float OtherValue => GetParamValue(OptParamType.OtherValue);

    /// <summary>Maximum of a value that scales with another stat; negative for none.</summary>
    public float MaxValue => GetParamValue(OptParamType.MaxValue);

    /// <summary>Whether the effect scales with the stats of the hero's pet.</summary>
    public bool IsPet => GetParamInt(OptParamType.IsPet) != 0;

    /// <summary>Unused.</summary>
    public bool IsForceBuff => GetParamInt(OptParamType.IsForceBuff) != 0;

    /// <summary>Whether the effect targets opponents, like a debuff, even if its type is helpful.</summary>
    public bool IsForceDebuff => GetParamInt(OptParamType.IsForceDebuff) != 0;

    /// <summary>Visual effect of the status effect.</summary>
    public VfxEffectDisplay VfxEffectDisplay => new(EffectId, GetParamInt(OptParamType.VfxType));

    /// <summary>The effect as a damage component. It damages or heals the target, or adds damage to the target's hits.</summary>
    public ModifierDamage Damage => _damage ??= new ModifierDamage(this);

    public void ReplaceValue(OptParamType param, float value)
    {
        Statics[param] = value;
        _damage = null;
    }
}
