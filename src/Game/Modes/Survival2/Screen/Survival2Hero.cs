namespace Eightfold;

/// <summary>The season's predefined Survival 2 hero, with his remaining health.</summary>
public sealed class Survival2Hero : SceneComponent
{
    [FromTemplate] private SkinGraphicUIPlayer? Figure { get; set; }
    [FromTemplate] private Text HeroNameTxt { get; set; } = null!;
    [FromTemplate] private Text? CostumeNameTxt { get; set; }
    [FromTemplate] private Text CombatPowerTxt { get; set; } = null!;
    [FromTemplate] private Text LevelTxt { get; set; } = null!;
    [FromTemplate] private ProgressBar HealthProgress { get; set; } = null!;
    [FromTemplate] private Text HealthProgressTxt { get; set; } = null!;
    [FromTemplate] private HealByAdButton Heal { get; set; } = null!;

    protected override void OnCreated() => SignalBase.Listen(this, Show, AccountSignals.GetDataPlayer, Survival2Signals.WatchAdRegenSuccess);

    protected override void OnActivated() => Show();

    private void Show()
    {
        if (DataAccountPlayer.PlayerSurvival2 is not { } run) return;
        HealthProgress.SetInstantly(run.HealthPercent);
        HealthProgressTxt.Content = $"{run.HealthPercent * 100:0}%";
        Heal.Show(isNextWave: true);
        if (PresetHeroes.ForMode(TypeMode.Survival2Mode) is not { } hero) return;
        Figure.OrNull()?.Show(hero.HeroId, previewHero: hero);
        HeroNameTxt.Content = HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized();
        CostumeNameTxt.OrNull()?.Content = ItemTexts.GetLocalizeFromType(TypeResources.Costume, hero.GetCostume());
        LevelTxt.Content = $"{"level".Localize()} {hero.Level}";
        CombatPowerTxt.Content = UtilityGame.Format("hero_power".Localize(), UnitStatsDisplay.GetCombatPower(hero).Format());
    }
}
