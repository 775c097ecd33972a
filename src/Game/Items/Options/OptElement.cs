namespace Eightfold;

/// <summary>One thing that an option does, as numbers by what they mean.</summary>
public class OptElement
{
    /// <summary>What is meant where nothing is said.</summary>
    private static readonly Dictionary<OptParamType, float> Defaults = new()
    {
        [OptParamType.StatId] = 1, [OptParamType.Calculation] = 1, [OptParamType.ChanceApply] = 1, [OptParamType.AffectId] = -1,
        [OptParamType.TickTime] = 1, [OptParamType.DamageType] = 1, [OptParamType.TypeOpt] = 1, [OptParamType.Stack] = 1,
        [OptParamType.Attach] = -1, [OptParamType.Step] = 0.01f, [OptParamType.TriggerValueEnd] = 1, [OptParamType.Range] = 1,
        [OptParamType.ChanceActive] = 1, [OptParamType.VfxType] = -1, [OptParamType.MaxValue] = -1, [OptParamType.OtherStatId] = 1,
        [OptParamType.IsAutoUsing] = 1, [OptParamType.IsNew] = 1, [OptParamType.TypeRateDamageType] = 1,
    };

    public Dictionary<OptParamType, float> Statics { get; } = [];

    public static float GetDefaultValue(OptParamType param) => Defaults.GetValueOrDefault(param);

    public virtual bool IsContainParam(OptParamType param) => Statics.ContainsKey(param);

    public virtual float GetParamValue(OptParamType param) => Statics.TryGetValue(param, out var value) ? value : GetDefaultValue(param);

    /// <summary>The amount that was drawn for the player.</summary>
    public virtual float GetRolledValue(PlayerParamValue rolled) => rolled.GetValueSubOpt(OptParamType.Value);

    /// <summary>A value as a whole number; the rest is cut off.</summary>
    public int GetParamInt(OptParamType param) => (int)GetParamValue(param);
}
