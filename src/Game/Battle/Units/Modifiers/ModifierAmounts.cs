/*
 * Stateless arithmetic: one method resolves a single modifier against either unit's stats, the
 * other totals a list through it.
 */
namespace Eightfold;

/// <summary>Calculates damage and similar values from the stats of two units, before any defence.</summary>
public static class ModifierAmounts
{
    /// <summary>
    /// Raw comes first and matches whatever the target, so no stat is read. A multiplier of 0.5 on
    /// a stat of 80 gives 40.
    /// </summary>
    public static float GetAmount(ModifierDamage modifier, StatCollection self, StatCollection other) => (modifier.CalculationType, modifier.StatTarget) switch
    {
        (CalculationType.Raw, _) => modifier.StatValue,
        (CalculationType.PercentMultiplier, StatTarget.Self) => modifier.StatValue * self.GetValue(modifier.StatType),
        (CalculationType.PercentMultiplier, StatTarget.Other) => modifier.StatValue * other.GetValue(modifier.StatType),
        _ => 0,
    };

    /// <summary>
    /// Gives 0 for null or empty; negative amounts reduce the sum.
    /// </summary>
    public static float SumAmounts(IEnumerable<ModifierDamage>? modifiers, StatCollection self, StatCollection other) =>
        modifiers?.Sum(modifier => GetAmount(modifier, self, other)) ?? 0;
}
