namespace Eightfold;

/// <summary>Formats stats and bonuses for display.</summary>
public static class StatFormatter
{
    private static readonly Dictionary<StatType, string> StatTextKeys = new()
    {
        [StatType.Health] = "hp", [StatType.PhysicalDamage] = "attack_dmg", [StatType.MagicalDamage] = "magic_pow",
        [StatType.AttackSpeed] = "speed_attack", [StatType.MoveSpeed] = "move_speed", [StatType.PhysicalDefense] = "armor",
        [StatType.MagicResistance] = "magic_res", [StatType.CriticalRate] = "critical_rate", [StatType.CriticalDamage] = "critical_damage",
        [StatType.LifeSteal] = "life_steal", [StatType.ReduceDamage] = "damage_reduction",
        [StatType.ReducePhysicalDamage] = "reduce_physical_damage", [StatType.ReduceMagicalDamage] = "reduce_magical_damage",
        [StatType.AttackRange] = "attack_range", [StatType.ArmorPenetration] = "armor_penetration",
        [StatType.MagicalPenetration] = "magical_penetration", [StatType.Endurance] = "endurance",
        [StatType.TimeRegenEndurance] = "time_regen_endurance", [StatType.CriticalDamageReduction] = "crit_dmg_reduction",
        [StatType.CCReduction] = "cc_reduction", [StatType.CoolDown] = "cd_reduction", [StatType.BonusGold] = "gold_gain",
        [StatType.BonusExp] = "exp_gain",
    };

    private static readonly HashSet<StatType> FractionalStats =
    [
        StatType.CriticalDamage, StatType.CriticalRate, StatType.ArmorPenetration, StatType.MagicalPenetration, StatType.LifeSteal,
        StatType.ReduceDamage, StatType.ReduceMagicalDamage, StatType.ReducePhysicalDamage, StatType.CoolDown, StatType.CCReduction,
        StatType.CriticalDamageReduction,
    ];

    /// <summary>
    /// Stats displayed as percentages: fractions, and factors around 1. Percentage bonuses are added to fractions, but
    /// multiply factors.
    /// </summary>
    private static readonly HashSet<StatType> PercentageStats = [.. FractionalStats, StatType.AttackSpeed, StatType.BonusGold, StatType.BonusExp];

    /// <summary>Minimum level of a piece of equipment that unlocks the bonus at an index.</summary>
    public static int GetRequiredLevel(int bonusIndex) => 5 * bonusIndex + 5;

    public static bool IsBonusUnlocked(int bonusIndex, int itemLevel) => itemLevel >= GetRequiredLevel(bonusIndex);

    /// <summary>Whether a stat is a fraction, such as the chance of a critical hit.</summary>
    public static bool IsFraction(StatType stat) => FractionalStats.Contains(stat);

    /// <summary>Localised name of a stat; empty if players don't see it.</summary>
    public static string GetStatName(StatType stat) => StatTextKeys.TryGetValue(stat, out var key) ? key.Localize() : "";

    public static string GetDamageTypeName(DamageType type) => (type switch
    {
        DamageType.PhysicalDamage => "physical_damage",
        DamageType.MagicalDamage => "magical_damage",
        DamageType.PureDamage => "pure_damage",
        _ => "damage",
    }).Localize();

    public static string FormatStat(StatType stat, float value) => PercentageStats.Contains(stat) ? FormatPercent(value) : value.Format();

    /// <summary>
    /// Rounds a value to the precision of <see cref="FormatStat"/>. Changes are calculated from rounded values, so that
    /// they are the difference between the displayed numbers. Whole numbers are formatted with halves rounded to even.
    /// </summary>
    public static float RoundAsDisplayed(StatType stat, float value) =>
        PercentageStats.Contains(stat) ? MathF.Round(value, 4, MidpointRounding.AwayFromZero) : MathF.Round(value);

    /// <summary>Formats a value that rises in equal steps. Below a step of 1 it has one decimal, so that steps of 0.1 are visible.</summary>
    public static string FormatSteppedStat(StatType stat, float value, float step) =>
        step < 1 && !PercentageStats.Contains(stat) ? value.ToString("0.0", Text.Culture) : FormatStat(stat, value);

    /// <summary>Formats a value before and after a change, with enough precision to show even a small difference.</summary>
    public static (string Old, string New) FormatChange(StatType stat, float oldValue, float newValue)
    {
        var texts = (Old: FormatStat(stat, oldValue), New: FormatStat(stat, newValue));
        return texts.Old != texts.New || oldValue == newValue || PercentageStats.Contains(stat)
            ? texts
            : (oldValue.ToString("0.##", Text.Culture), newValue.ToString("0.##", Text.Culture));
    }

    public static string FormatPercent(float fraction) => (fraction * 100).ToString("0.##", Text.Culture) + "%";

    /// <summary>Formats a bonus with its stat: +12 Attack, +3.5% Health.</summary>
    public static string FormatBonusWithStat(ModifierStat bonus) => $"{FormatBonus(bonus)} {GetStatName((StatType)bonus.StatId)}";

    /// <summary>Formats a bonus without its stat.</summary>
    public static string FormatBonus(ModifierStat bonus) =>
        (bonus.Value > 0 ? "+" : "")
            + (bonus.CalculationType == CalculationType.Raw ? FormatStat((StatType)bonus.StatId, bonus.Value) : FormatPercent(bonus.Value));
}
