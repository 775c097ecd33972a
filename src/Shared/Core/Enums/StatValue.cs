namespace Eightfold;

/// <summary>Amount of a stat.</summary>
public readonly record struct StatValue(StatType Stat, float Value);
