namespace Eightfold;

/// <summary>A modifier element with value ranges. The actual values were rolled for the player's item.</summary>
public sealed class RangedModifierElement : ModifierElement
{
    public Dictionary<ModifierParam, ValueRange> Ranges { get; } = [];

    public override bool HasParam(ModifierParam param) => Ranges.ContainsKey(param) || base.HasParam(param);

    /// <summary>Value of a parameter. If the parameter has a range, each call returns a new random value.</summary>
    public override float GetParamValue(ModifierParam param) =>
        Ranges.TryGetValue(param, out var range) ? range.GetRandomValue() : base.GetParamValue(param);

    public override float GetRolledValue(RolledModifierElement rolled) =>
        GetParamValue(ModifierParam.Value, rolled.GetValue(ModifierParam.Value));

    /// <summary>
    /// Returns the rolled value, clamped to the parameter's range. A parameter without a range has a fixed value, which
    /// is returned instead.
    /// </summary>
    public float GetParamValue(ModifierParam param, float rolledValue) =>
        Ranges.TryGetValue(param, out var range) ? range.Clamp(rolledValue) : base.GetParamValue(param);
}

/// <summary>A range with both ends included.</summary>
public readonly record struct ValueRange(float Min, float Max)
{
    /// <summary>Draws an unrounded value from the client's random numbers.</summary>
    public float GetRandomValue() => RandNumber.Random(Min, Max);

    /// <summary>Rolls a value, rounded to the displayed precision. Short numbers also keep messages small.</summary>
    public float Roll(Random random)
    {
        var value = float.Lerp(Min, Max, random.NextSingle());
        return MathF.Round(value, value < 1 ? 4 : 1);
    }

    public float Clamp(float rolledValue) => rolledValue < Min ? Min : rolledValue > Max ? Max : rolledValue;
}
