namespace Eightfold;

/// <summary>A hero has a higher level.</summary>
public sealed class ModuleUILevelUpHero : NewsPopup
{
    public void Show(int heroId, int preLevel, int nextLevel)
    {
        var hero = HeroBannerInfo.Of(heroId);
        Tell(TypeSoundSE.LevelUpHero, hero.IconSquare, "level_up", hero.GetHeroNameLocalized(), Change(Keys.LEVEL, preLevel, nextLevel));
    }
}
