namespace Eightfold;

/// <summary>So much of a stat.</summary>
public readonly record struct StatValue(StatType Stat, float Value);
