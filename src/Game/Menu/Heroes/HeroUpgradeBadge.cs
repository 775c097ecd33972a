namespace Eightfold;

/// <summary>Tracks whether upgrades of heroes have become available that the player hasn't seen yet.</summary>
public static class HeroUpgradeBadge
{
    private static readonly Func<PlayerHero, bool>[] UpgradeChecks =
        [HeroHelper.CanUpgradeAnyStat, HeroHelper.CanUpgradeAnySkill, HeroHelper.CanLearnAnyPassive, hero => hero.NewSkillIds.Count > 0];

    /// <summary>Available upgrades that the player has seen.</summary>
    private static readonly HashSet<(int HeroId, int CheckIndex)> SeenUpgrades = [];

    /// <summary>
    /// Whether an upgrade is available that the player hasn't seen. An upgrade that was unavailable in between counts
    /// as new again.
    /// </summary>
    public static bool HasUnseen()
    {
        var hasUnseen = false;
        foreach (var (hero, checkIndex, isAvailable) in AllUpgrades())
            if (!isAvailable) SeenUpgrades.Remove((hero, checkIndex));
            else hasUnseen |= !SeenUpgrades.Contains((hero, checkIndex));
        return hasUnseen;
    }

    /// <summary>Marks all available upgrades as seen.</summary>
    public static void MarkAllSeen()
    {
        foreach (var (hero, checkIndex, isAvailable) in AllUpgrades())
            if (isAvailable) SeenUpgrades.Add((hero, checkIndex));
    }

    /// <summary>Counts all available upgrades as new again. Called whenever the hub is entered.</summary>
    public static void Reset() => SeenUpgrades.Clear();

    private static IEnumerable<(int HeroId, int CheckIndex, bool IsAvailable)> AllUpgrades()
    {
        foreach (var hero in DataAccountPlayer.PlayerHeroes?.Heroes ?? [])
            for (var checkIndex = 0; checkIndex < UpgradeChecks.Length; checkIndex++)
                yield return (hero.HeroId, checkIndex, UpgradeChecks[checkIndex](hero));
    }
}
