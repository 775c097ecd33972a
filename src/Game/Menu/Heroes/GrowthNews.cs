namespace Eightfold;

/// <summary>Which heroes could grow since the player looked at them.</summary>
public static class GrowthNews
{
    private static readonly Func<PlayerHero, bool>[] Ways =
        [HeroHelper.IsNotifySoul, HeroHelper.IsNotifySkillActive, HeroHelper.IsNotifyPassive, hero => hero.SkillUnlockNew.Count > 0];

    /// <summary>What he knows of.</summary>
    private static readonly HashSet<(int Hero, int Way)> Known = [];

    /// <summary>Whether there is something that he doesn't know of. What can't be done any more is news again when it can.</summary>
    public static bool Find()
    {
        var isNew = false;
        foreach (var (hero, way, isOpen) in All())
            if (!isOpen) Known.Remove((hero, way));
            else isNew |= !Known.Contains((hero, way));
        return isNew;
    }

    /// <summary>He looks at them.</summary>
    public static void Look()
    {
        foreach (var (hero, way, isOpen) in All())
            if (isOpen) Known.Add((hero, way));
    }

    /// <summary>He comes from elsewhere, and may have forgotten.</summary>
    public static void Forget() => Known.Clear();

    private static IEnumerable<(int Hero, int Way, bool IsOpen)> All()
    {
        foreach (var hero in DataAccountPlayer.PlayerHeroes?.Heroes ?? [])
            for (var way = 0; way < Ways.Length; way++)
                yield return (hero.HeroId, way, Ways[way](hero));
    }
}
