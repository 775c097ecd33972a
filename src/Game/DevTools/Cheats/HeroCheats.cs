namespace Eightfold;

/// <summary>What developers do to heroes on the field. It is gone with the hero's next life.</summary>
public static class HeroCheats
{
    private const float Everything = 9999999;

    private static readonly ModifierStat[] OneHit =
    [
        new(StatType.PhysicalDamage, CalculationType.Raw, Everything),
        new(StatType.MagicalDamage, CalculationType.Raw, Everything),
    ];

    /// <summary>Whoever he hits falls, in a game for developers.</summary>
    public static void ActiveCheatOneHit(this PlayerController hero)
    {
        // Once is enough.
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
