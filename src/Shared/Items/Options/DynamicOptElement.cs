namespace Eightfold;

/// <summary>An element whose values were partly drawn by lot for the player, within bounds.</summary>
public sealed class DynamicOptElement : OptElement
{
    public Dictionary<OptParamType, MinMaxRandom> Dynamics { get; } = [];

    public override bool IsContainParam(OptParamType param) => Dynamics.ContainsKey(param) || base.IsContainParam(param);

    /// <summary>A new draw each time for what has bounds.</summary>
    public override float GetParamValue(OptParamType param) =>
        Dynamics.TryGetValue(param, out var range) ? range.GetRandomValue() : base.GetParamValue(param);

    public override float GetRolledValue(PlayerParamValue rolled) =>
        GetParamValue(OptParamType.Value, rolled.GetValueSubOpt(OptParamType.Value));

    /// <summary>What the player drew, kept within the bounds.</summary>
    public float GetParamValue(OptParamType param, float userValue) =>
        Dynamics.TryGetValue(param, out var range) ? range.GetValue(userValue) : base.GetParamValue(param);
}

/// <summary>A range, its ends included.</summary>
public readonly record struct MinMaxRandom(float Min, float Max)
{
    public float GetRandomValue() => RandNumber.Random(Min, Max);

    /// <summary>What a player gets of it, no finer than he reads it: shorter numbers let more pieces travel together.</summary>
    public float Draw(Random random)
    {
        var value = float.Lerp(Min, Max, random.NextSingle());
        return MathF.Round(value, value < 1 ? 4 : 1);
    }

    public float GetValue(float userValue) => userValue < Min ? Min : userValue > Max ? Max : userValue;
}
