namespace Eightfold;

/// <summary>Shows the experience that a hero has earned in a battle.</summary>
public sealed class HeroExperienceBar : ExperienceBar
{
    [FromTemplate] private Text HeroName { get; set; } = null!;

    /// <param name="hero">The hero before the experience is added.</param>
    /// <param name="previousGain">Experience that the hero already has from this battle, if an ad has now multiplied it.</param>
    public void Show(PlayerHero hero, long gained, long previousGain)
    {
        var (levels, profile) = (HeroLevelConfig.Of(hero.HeroId), HeroProfile.Of(hero.HeroId));
        HeroName.Content = profile.GetLocalizedName().ToUpper();
        var (level, exp) = levels.AddExp(hero.Level, hero.Exp, gained);
        Play(profile.SquareIcon, (hero.Level, levels.GetProgress(hero.Level, hero.Exp)), (level, levels.GetProgress(level, exp)), gained, previousGain);
    }
}
