namespace Eightfold;

public static class CalculationDamageHelper
{
    /// <summary>Defence value that halves the damage.</summary>
    private const float HalvingDefence = 100;

    /// <summary>Maximum random deviation of the damage, as a fraction.</summary>
    private const float MaxDeviation = 0.1f;

    /// <summary>Calculates the damage of a hit to a unit with the given stats.</summary>
    public static void Calculate(DamageAttacker attacker, StatCollection defender, FinalDamage result)
    {
        result.Begin(attacker);
        foreach (var line in attacker.ListModifierDamage) AddDamage(line, attacker, defender, result);
        result.ListEffect.AddRange(attacker.ListEffect);
    }

    public static float GetFinalHealing(ModifierDamage line, StatCollection target) =>
        line.CalculationType == CalculationType.Raw ? line.StatValue : line.StatValue * target.GetValue(line.StatType);

    private static void AddDamage(ModifierDamage line, DamageAttacker attacker, StatCollection defender, FinalDamage result)
    {
        var baseDamage = attacker.DamageFraction * BaseDamage(line, attacker, defender);
        // A random number is drawn even if it has no effect, so that replays of recorded battles stay in sync.
        var isCritical = RandNumber.Random01() < attacker.GetStat(StatType.CriticalRate);
        var factor = isCritical ? attacker.GetStat(StatType.CriticalDamage) - defender.GetValue(StatType.CriticalDamageReduction) : 1;
        result.IsCritical |= isCritical;
        switch (line.DrawDamageType())
        {
            case DamageType.PureDamage:
                result.PureDamage += Math.Max(0, baseDamage);
                break;
            case DamageType.MagicalDamage:
                result.MagicalDamage += ApplyDefence(
                    baseDamage * factor, defender.GetValue(StatType.MagicResistance), attacker.GetStat(StatType.MagicalPenetration),
                    defender.GetValue(StatType.ReduceMagicalDamage) + defender.GetValue(StatType.ReduceDamage));
                break;
            case DamageType.PhysicalDamage:
                result.PhysicalDamage += ApplyDefence(
                    baseDamage * factor, defender.GetValue(StatType.PhysicalDefense), attacker.GetStat(StatType.ArmorPenetration),
                    defender.GetValue(StatType.ReducePhysicalDamage) + defender.GetValue(StatType.ReduceDamage));
                break;
        }
    }

    private static float BaseDamage(ModifierDamage line, DamageAttacker attacker, StatCollection defender)
    {
        if (line.CalculationType == CalculationType.Raw) return line.StatValue;
        return line.StatValue * (line.StatTarget == StatTarget.Other ? defender.GetValue(line.StatType) : attacker.GetStat(line.StatType));
    }

    /// <summary>Returns the damage after defence, as a whole number of at least 0.</summary>
    private static float ApplyDefence(float amount, float defence, float penetration, float reduction)
    {
        var randomized = amount * (1 - MaxDeviation + 2 * MaxDeviation * RandNumber.Random01());
        var divisor = Math.Max(1, defence * (1 - Math.Min(1, penetration)) + HalvingDefence);
        return MathF.Truncate(Math.Max(0, (1 - reduction) * (randomized * HalvingDefence / divisor)));
    }
}
