namespace Eightfold;

/// <summary>Tracks whether upgrades of heroes have become available that the player hasn't seen yet.</summary>
public static class GrowthNews
{
    private static readonly Func<PlayerHero, bool>[] Ways =
        [HeroHelper.IsNotifySoul, HeroHelper.IsNotifySkillActive, HeroHelper.IsNotifyPassive, hero => hero.SkillUnlockNew.Count > 0];

    /// <summary>Available upgrades that the player has seen.</summary>
    private static readonly HashSet<(int HeroId, int Check)> Known = [];

    /// <summary>
    /// Whether an upgrade is available that the player hasn't seen. An upgrade that was unavailable in between counts
    /// as new again.
    /// </summary>
    public static bool Find()
    {
        var isNew = false;
        foreach (var (hero, way, isOpen) in All())
            if (!isOpen) Known.Remove((hero, way));
            else isNew |= !Known.Contains((hero, way));
        return isNew;
    }

    /// <summary>Marks all available upgrades as seen.</summary>
    public static void Look()
    {
        foreach (var (hero, way, isOpen) in All())
            if (isOpen) Known.Add((hero, way));
    }

    /// <summary>Counts all available upgrades as new again. Called whenever the hub is entered.</summary>
    public static void Forget() => Known.Clear();

    private static IEnumerable<(int HeroId, int Check, bool IsAvailable)> All()
    {
        foreach (var hero in DataAccountPlayer.PlayerHeroes?.Heroes ?? [])
            for (var way = 0; way < Ways.Length; way++)
                yield return (hero.HeroId, way, Ways[way](hero));
    }
}
