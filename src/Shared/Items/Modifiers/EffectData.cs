namespace Eightfold;

/// <summary>Definition of a status effect: its values, duration and triggers.</summary>
public sealed class EffectData : ModifierElement
{
    private ModifierDamage? _damage;

    public EffectData() { }

    public EffectData(ModifierElement element)
    {
        foreach (var (param, value) in element.Values) Values[param] = value;
    }

    /// <summary>Creates the effect with the values that were rolled for the player's item.</summary>
    public EffectData(ModifierElement element, RolledModifierElement rolled) : this(element)
    {
        if (element is not RangedModifierElement rangedElement)
        {
            Values[ModifierParam.Value] = element.GetRolledValue(rolled);
            return;
        }
        foreach (var (param, range) in rangedElement.Ranges) Values[param] = range.Clamp(rolled.GetValue(param));
    }

    /// <summary>Identifies this effect as the source of other effects.</summary>
    public Guid Guid { get; } = Guid.NewGuid();

    /// <summary>Effects that the unit gets when this effect's duration has passed. Only <see cref="EffectId.IdleBonusDamage"/> uses them.</summary>
    public List<EffectData> AttachedEffects { get; } = [];

    public EffectId EffectId => (EffectId)GetParamInt(ModifierParam.EffectType);

    public CharacterEventType StartEvent => (CharacterEventType)GetParamInt(ModifierParam.TriggerStart);

    /// <summary>Number of events that start the effect. For health triggers, the health fraction.</summary>
    public float StartThreshold => GetParamValue(ModifierParam.TriggerValueStart);

    public CharacterEventType EndEvent => (CharacterEventType)GetParamInt(ModifierParam.TriggerEnd);

    /// <summary>Number of events that end the effect. For health triggers, the health fraction.</summary>
    public float EndThreshold => GetParamValue(ModifierParam.TriggerValueEnd);

    public StackType StackType => (StackType)GetParamInt(ModifierParam.StackType);

    public AffectType AffectType => (AffectType)GetParamInt(ModifierParam.AffectType);

    /// <summary>Id of the affected skill; −1 for all.</summary>
    public int AffectedSkillId => GetParamInt(ModifierParam.AffectId);

    /// <summary>Probability that a unit gets the effect.</summary>
    public float ApplyChance => GetParamValue(ModifierParam.ChanceApply);

    /// <summary>Probability that the active effect works, such as to dodge an attack.</summary>
    public float ActivationChance => GetParamValue(ModifierParam.ChanceActive);

    /// <summary>In seconds.</summary>
    public float Duration => GetParamValue(ModifierParam.Duration);

    /// <summary>Interval between repeated applications, in seconds.</summary>
    public float TickInterval => GetParamValue(ModifierParam.TickTime);

    public int MaxStack => GetParamInt(ModifierParam.Stack);

    public CalculationType CalculationType => (CalculationType)GetParamInt(ModifierParam.Calculation);

    public float Value => GetParamValue(ModifierParam.Value);

    /// <summary>Stat that the effect scales with.</summary>
    public int ScalingStatId => GetParamInt(ModifierParam.OtherStatId);

    /// <summary>Amount of the stat in <see cref="ScalingStatId"/> for which the effect grants its value once.</summary>
    public float ScalingStatUnit => GetParamValue(ModifierParam.OtherValue);

    /// <summary>Maximum of a value that scales with another stat; negative for none.</summary>
    public float MaxValue => GetParamValue(ModifierParam.MaxValue);

    /// <summary>Whether the effect scales with the stats of the hero's pet.</summary>
    public bool ScalesWithPet => GetParamInt(ModifierParam.IsPet) != 0;

    /// <summary>Unused.</summary>
    public bool IsForceBuff => GetParamInt(ModifierParam.IsForceBuff) != 0;

    /// <summary>Whether the effect targets opponents, like a debuff, even if its type is helpful.</summary>
    public bool AlwaysTargetsOpponents => GetParamInt(ModifierParam.IsForceDebuff) != 0;

    /// <summary>Visual effect of the status effect.</summary>
    public VfxEffectDisplay VfxEffectDisplay => new(EffectId, GetParamInt(ModifierParam.VfxType));

    /// <summary>The effect as a damage component. It damages or heals the target, or adds damage to the target's hits.</summary>
    public ModifierDamage Damage => _damage ??= new ModifierDamage(this);

    public void ReplaceValue(ModifierParam param, float value)
    {
        Values[param] = value;
        _damage = null;
    }
}
