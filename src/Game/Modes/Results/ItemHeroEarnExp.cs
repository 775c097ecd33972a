namespace Eightfold;

/// <summary>Shows the experience that a hero has earned in a battle.</summary>
public sealed class ItemHeroEarnExp : ExperienceBar
{
    [FromTemplate] private Text HeroName { get; set; } = null!;

    /// <param name="hero">The hero before the experience is added.</param>
    public void Show(PlayerHero hero, long gained)
    {
        var (levels, banner) = (DataLevelConfig.Of(hero.HeroId), HeroBannerInfo.Of(hero.HeroId));
        HeroName.Content = banner.GetHeroNameLocalized().ToUpper();
        var (level, exp) = levels.AddExp(hero.Level, hero.Exp, gained);
        Play(banner.IconSquare, (hero.Level, levels.GetProgress(hero.Level, hero.Exp)), (level, levels.GetProgress(level, exp)), gained);
    }
}
