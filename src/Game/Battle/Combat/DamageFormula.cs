/*
 * Turns a hit and the target's stats into physical, magical and pure damage, added up in a result
 * object that the caller supplies. Each damage modifier passes separately through base amount,
 * critical roll and damage type, and pure damage alone skips defence. Healing takes a shorter path
 * that uses the target's stats without any random roll.
 */
namespace Eightfold;

public static class DamageFormula
{
    /// <summary>Defence value that halves the damage.</summary>
    private const float HalvingDefence = 100;

    /// <summary>Maximum random deviation of the damage, as a fraction.</summary>
    private const float MaxDeviation = 0.1f;

    /// <summary>Calculates the damage of a hit to a unit with the given stats.</summary>
    public static void Calculate(AttackerDamage hit, StatCollection defender, FinalDamage result)
    {
        // Must come first, because the amounts and the critical flag are only accumulated
        // afterwards.
        result.ResetFor(hit);
        foreach (var modifier in hit.DamageModifiers) AddDamage(modifier, hit, defender, result);
        result.Effects.AddRange(hit.Effects);
    }

    /// <summary>
    /// A raw value of 50 heals 50; otherwise 0.2 of a stat of 500 heals 100.
    /// </summary>
    public static float GetHealing(ModifierDamage modifier, StatCollection target) =>
        modifier.CalculationType == CalculationType.Raw ? modifier.StatValue : modifier.StatValue * target.GetValue(modifier.StatType);

    private static void AddDamage(ModifierDamage modifier, AttackerDamage hit, StatCollection defender, FinalDamage result)
    {
        var baseDamage = hit.DamageFraction * BaseDamage(modifier, hit, defender);
        // Pure damage can make the hit critical, too, although its own amount stays the same.
        var isCritical = RandNumber.Random01() < hit.GetStat(StatType.CriticalRate);
        // Critical damage of 1.5 against a reduction of 0.2 multiplies by 1.3.
        var factor = isCritical ? hit.GetStat(StatType.CriticalDamage) - defender.GetValue(StatType.CriticalDamageReduction) : 1;
        // Each modifier rolls separately, so one critical part marks the whole hit.
        result.IsCritical |= isCritical;
        switch (modifier.RollDamageType())
        {
            case DamageType.PureDamage:
                result.PureDamage += Math.Max(0, baseDamage);
                break;
            case DamageType.MagicalDamage:
                result.MagicalDamage += ApplyDefence(
                    baseDamage * factor, defender.GetValue(StatType.MagicResistance), hit.GetStat(StatType.MagicalPenetration),
                    defender.GetValue(StatType.ReduceMagicalDamage) + defender.GetValue(StatType.ReduceDamage));
                break;
            case DamageType.PhysicalDamage:
                result.PhysicalDamage += ApplyDefence(
                    baseDamage * factor, defender.GetValue(StatType.PhysicalDefense), hit.GetStat(StatType.ArmorPenetration),
                    defender.GetValue(StatType.ReducePhysicalDamage) + defender.GetValue(StatType.ReduceDamage));
                break;
        }
    }

    private static float BaseDamage(ModifierDamage modifier, AttackerDamage hit, StatCollection defender)
    {
        if (modifier.CalculationType == CalculationType.Raw) return modifier.StatValue;
        // Any target except Other reads the attacker's stat.
        return modifier.StatValue * (modifier.StatTarget == StatTarget.Other ? defender.GetValue(modifier.StatType) : hit.GetStat(modifier.StatType));
    }

    /// <summary>Returns the damage after defence, as a whole number of at least 0.</summary>
    private static float ApplyDefence(float amount, float defence, float penetration, float reduction)
    {
        var randomized = amount * (1 - MaxDeviation + 2 * MaxDeviation * RandNumber.Random01());
        // Defence 100 with penetration 0.5 counts as 50, so 300 damage becomes 300 * 100 / 150 =
        // 200. The minimum of 1 prevents division by zero or a flipped sign when defence is very
        // negative.
        var divisor = Math.Max(1, defence * (1 - Math.Min(1, penetration)) + HalvingDefence);
        // Truncated per modifier, so a part below 1 adds nothing.
        return MathF.Truncate(Math.Max(0, (1 - reduction) * (randomized * HalvingDefence / divisor)));
    }
}
