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
            .Select(stat => $"{OptHelper.GetNameStat(stat)} {before.GetStat(stat):0} → <color=#7BE495>{now.GetStat(stat):0}</color>");
        Tell(TypeSoundSE.LevelUpHero, hero.IconSquare, "level_up", hero.GetHeroNameLocalized(), $"{Change(Keys.LEVEL, preLevel, nextLevel)}\n{string.Join("     ", stats)}");
    }
}
