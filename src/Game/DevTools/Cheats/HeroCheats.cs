namespace Eightfold;

/// <summary>Stat cheats for heroes in battle. They end when the hero is revived or replaced.</summary>
public static class HeroCheats
{
    private const float Everything = 9999999;

    private static readonly ModifierStat[] OneHit =
    [
        new(StatType.PhysicalDamage, CalculationType.Raw, Everything),
        new(StatType.MagicalDamage, CalculationType.Raw, Everything),
    ];

    /// <summary>Makes the hero kill any enemy with one hit, if the game was started for developers.</summary>
    public static void ActiveCheatOneHit(this PlayerController hero)
    {
        // Avoids adding the modifiers twice.
        hero.DeActiveCheatOneHit();
        if (!Cheats.IsForDevelopers) return;
        foreach (var modifier in OneHit) hero.CheatModifierStat(modifier);
    }

    public static void DeActiveCheatOneHit(this PlayerController hero)
    {
        foreach (var modifier in OneHit) hero.Stat.StatCollection.RemoveModifier(modifier);
    }

    public static bool HasCheatOneHit(this PlayerController hero) => hero.Stat.StatCollection.GetValue(StatType.PhysicalDamage) >= Everything;

    public static void CheatModifierStat(this PlayerController hero, ModifierStat modifier) => hero.Stat.StatCollection.AddModifier(modifier);
}
