/*
 * Turns each damage line into a number by itself and adds the numbers up, keeping no state between
 * calls.
 */
namespace Eightfold;

/// <summary>Calculates damage and similar values from the stats of two units, before any defence.</summary>
public static class EffectStatValueCalculator
{
    /// <summary>
    /// A raw line ignores both units; a factor of 1.5 on a stat of 200 gives 300. Unmatched
    /// combinations count as 0 instead of throwing.
    /// </summary>
    public static float GetStatValueByType(ModifierDamage line, StatCollection self, StatCollection other) => (line.CalculationType, line.StatTarget) switch
    {
        (CalculationType.Raw, _) => line.StatValue,
        (CalculationType.PercentMultiplier, StatTarget.Self) => line.StatValue * self.GetValue(line.StatType),
        (CalculationType.PercentMultiplier, StatTarget.Other) => line.StatValue * other.GetValue(line.StatType),
        _ => 0,
    };

    /// <summary>
    /// Null or empty lines give 0.
    /// </summary>
    public static float SumStatValues(IEnumerable<ModifierDamage>? lines, StatCollection self, StatCollection other) =>
        lines?.Sum(line => GetStatValueByType(line, self, other)) ?? 0;
}
