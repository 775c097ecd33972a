/*
 * Fills the hero display from two sources: the player's run gives the health, the preset hero of
 * the mode gives figure, name, costume, level and power. Show runs on activation and again after
 * an answered parts request or a heal by ad, so it sets everything anew from the current data.
 */
namespace Eightfold;

/// <summary>The season's predefined Survival 2 hero, with his remaining health.</summary>
public sealed class Survival2Hero : SceneComponent
{
    [FromTemplate] private UiHeroFigure? Figure { get; set; }
    [FromTemplate] private Text HeroNameTxt { get; set; } = null!;
    [FromTemplate] private Text? CostumeNameTxt { get; set; }
    [FromTemplate] private Text CombatPowerTxt { get; set; } = null!;
    [FromTemplate] private Text LevelTxt { get; set; } = null!;
    [FromTemplate] private ProgressBar HealthProgress { get; set; } = null!;
    [FromTemplate] private Text HealthProgressTxt { get; set; } = null!;
    [FromTemplate] private HealByAdButton HealButton { get; set; } = null!;

    protected override void OnCreated() => SignalBase.Listen(this, Show, AccountSignals.PartsRequestAnswered, Survival2Signals.HealedByAd);

    protected override void OnActivated() => Show();

    private void Show()
    {
        if (DataAccountPlayer.PlayerSurvival2 is not { } run) return;
        // Health comes before the check for a preset hero, so it's also updated when the mode has
        // none. A fraction of 0.456 is shown as 46%.
        HealthProgress.SetInstantly(run.HealthFraction);
        HealthProgressTxt.Content = $"{run.HealthFraction * 100:0}%";
        HealButton.Show(isNextWave: true);
        if (PresetHeroes.ForMode(TypeMode.Survival2Mode) is not { } hero) return;
        // Figure and costume name are optional in the template, hence the null checks here and
        // below.
        Figure.OrNull()?.Show(hero.HeroId, previewHero: hero);
        HeroNameTxt.Content = HeroProfile.Of(hero.HeroId).GetLocalizedName();
        CostumeNameTxt.OrNull()?.Content = ItemTexts.GetName(ResourceType.Costume, hero.GetVisibleCostumeId());
        LevelTxt.Content = $"{"level".Localize()} {hero.Level}";
        CombatPowerTxt.Content = UtilityGame.Format("hero_power".Localize(), HeroStatCalculator.GetCombatPower(hero).Format());
    }
}
