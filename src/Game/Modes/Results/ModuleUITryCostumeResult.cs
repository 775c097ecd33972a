namespace Eightfold;

/// <summary>A trial is over: once more, or back to where the hero or his costume is to be had.</summary>
public sealed class ModuleUITryCostumeResult : ModuleNonAnimatorPanel
{
    private ManagerTryCostumeMode _battle = null!;

    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Text LabelStage { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;

    public void ShowWin(ManagerTryCostumeMode battle)
    {
        _battle = battle;
        var hero = battle.UserInGame.DataPlay.ListPlayerHero[0];
        Hero.Show(hero.HeroId, previewHero: hero);
        Hero.Object.Get<SkinPlayer>()!.PlayVictory();
        LabelStage.Content = (ModeManager.Instance.ModeId == 1 ? "try_hero_title" : "try_costume_title").Localize();
        HeroName.Content = HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized().ToUpper();
        SoundManager.Instance.BgmFade(fadeIn: false, 3);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Victory);
    }

    /// <summary>There is nothing below it to go back to.</summary>
    public override void Close() => OnClickBackHome();

    public void OnClickBackHome() => _battle.BackMenu();

    public void OnClickRetry() => _battle.ReplayGame();
}
