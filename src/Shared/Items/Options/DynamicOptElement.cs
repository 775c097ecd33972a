namespace Eightfold;

/// <summary>A modifier element with value ranges. The actual values were rolled for the player's item.</summary>
public sealed class DynamicOptElement : OptElement
{
    public Dictionary<OptParamType, MinMaxRandom> Dynamics { get; } = [];

    public override bool IsContainParam(OptParamType param) => Dynamics.ContainsKey(param) || base.IsContainParam(param);

    /// <summary>Value of a parameter. If the parameter has a range, each call returns a new random value.</summary>
    public override float GetParamValue(OptParamType param) =>
        Dynamics.TryGetValue(param, out var range) ? range.GetRandomValue() : base.GetParamValue(param);

    public override float GetRolledValue(PlayerParamValue rolled) =>
        GetParamValue(OptParamType.Value, rolled.GetValueSubOpt(OptParamType.Value));

    /// <summary>Clamps a rolled value to the range of the parameter.</summary>
    public float GetParamValue(OptParamType param, float rolledValue) =>
        Dynamics.TryGetValue(param, out var range) ? range.GetValue(rolledValue) : base.GetParamValue(param);
}

/// <summary>A range with both ends included.</summary>
public readonly record struct MinMaxRandom(float Min, float Max)
{
    public float GetRandomValue() => RandNumber.Random(Min, Max);

    /// <summary>Rolls a value, rounded to the displayed precision. Short numbers also keep messages small.</summary>
    public float Roll(Random random)
    {
        var value = float.Lerp(Min, Max, random.NextSingle());
        return MathF.Round(value, value < 1 ? 4 : 1);
    }

    public float GetValue(float rolledValue) => rolledValue < Min ? Min : rolledValue > Max ? Max : rolledValue;
}
