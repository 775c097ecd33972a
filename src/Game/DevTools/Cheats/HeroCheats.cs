namespace Eightfold;

/// <summary>Stat cheats for heroes in battle. They end when the hero is revived or replaced.</summary>
public static class HeroCheats
{
    private const float OneHitDamage = 9999999;

    private static readonly ModifierStat[] OneHitModifiers =
    [
        new(StatType.PhysicalDamage, CalculationType.Raw, OneHitDamage),
        new(StatType.MagicalDamage, CalculationType.Raw, OneHitDamage),
    ];

    /// <summary>Makes the hero kill any enemy with one hit, if the game was started for developers.</summary>
    public static void ActivateOneHitKills(this PlayerController hero)
    {
        // Avoids adding the modifiers twice.
        hero.DeactivateOneHitKills();
        if (!Cheats.IsDeveloperMode) return;
        foreach (var modifier in OneHitModifiers) hero.AddStatModifier(modifier);
    }

    public static void DeactivateOneHitKills(this PlayerController hero)
    {
        foreach (var modifier in OneHitModifiers) hero.Stats.StatCollection.RemoveModifier(modifier);
    }

    public static bool HasOneHitKills(this PlayerController hero) => hero.Stats.StatCollection.GetValue(StatType.PhysicalDamage) >= OneHitDamage;

    public static void AddStatModifier(this PlayerController hero, ModifierStat modifier) => hero.Stats.StatCollection.AddModifier(modifier);
}
