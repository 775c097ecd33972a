namespace Eightfold;

/// <summary>Shows how a hero grows by what was learned in a battle.</summary>
public sealed class ItemHeroEarnExp : EarnedExperience
{
    [FromTemplate] private Text HeroName { get; set; } = null!;

    /// <param name="hero">As he was before it.</param>
    public void Show(PlayerHero hero, long gained)
    {
        var (levels, banner) = (DataLevelConfig.Of(hero.HeroId), HeroBannerInfo.Of(hero.HeroId));
        HeroName.Content = banner.GetHeroNameLocalized().ToUpper();
        Play(banner.IconSquare, Share((hero.Level, hero.Exp)), Share(levels.Gain(hero.Level, hero.Exp, gained)), gained);

        (int, float) Share((int Level, long Exp) at) => (at.Level, (float)at.Exp / levels.GetDataLevel(at.Level).NextExp);
    }
}
