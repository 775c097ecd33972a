namespace Eightfold;

/// <summary>A hero has a higher level.</summary>
public sealed class ModuleUILevelUpHero : NewsPopup
{
    private static readonly StatType[] Grown = [StatType.PhysicalDamage, StatType.MagicalDamage, StatType.Health, StatType.PhysicalDefense, StatType.MagicResistance];

    public void Show(int heroId, int preLevel, int nextLevel)
    {
        var hero = HeroBannerInfo.Of(heroId);
        var levels = DataLevelConfig.Of(heroId);
        var (before, now) = (levels.GetDataLevel(preLevel), levels.GetDataLevel(nextLevel));
        var stats = Grown.Where(stat => now.GetStat(stat) > before.GetStat(stat))
            .Select(stat => (Name: OptHelper.GetNameStat(stat), Change: OptHelper.GetChangeOfStat(stat, before.GetStat(stat), now.GetStat(stat))))
            .Select(line => $"{line.Name} {line.Change.Now} → <color={Ink.Good}>{line.Change.Then}</color>");
        Tell(TypeSoundSE.LevelUpHero, hero.IconSquare, "level_up", hero.GetHeroNameLocalized(), $"{Change(Keys.LEVEL, preLevel, nextLevel)}\n{string.Join("     ", stats)}");
    }
}
