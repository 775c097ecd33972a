namespace Eightfold;

/// <summary>A trial is over: once more, or back to where the hero or his costume is to be had.</summary>
public sealed class ModuleUITryCostumeResult : ModuleNonAnimatorPanel
{
    /// <summary>Nobody leaves by accident while he still strikes.</summary>
    private const float SecondsToQuest = 0.5f, SecondsToButtons = 0.6f;

    private ManagerTryCostumeMode _battle = null!;

    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Text LabelStage { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;

    [FromTemplate] private StageQuestRow Quest { get; set; } = null!;
    [FromTemplate] private Group Buttons { get; set; } = null!;

    public void ShowWin(ManagerTryCostumeMode battle)
    {
        _battle = battle;
        var hero = battle.UserInGame.DataPlay.ListPlayerHero[0];
        Hero.Show(hero.HeroId, previewHero: hero);
        Hero.Object.Get<SkinPlayer>()!.PlayVictory();
        // Of a hero whom one has only the costume is new.
        var isAboutCostume = !hero.IsCostumeDefault() && (ModeManager.Instance.ModeId != 1 || DataAccountPlayer.PlayerHeroes?.IsUnlock(hero.HeroId) == true);
        LabelStage.Content = (isAboutCostume ? "try_costume_title" : "try_hero_title").Localize();
        HeroName.Content = (isAboutCostume
            ? ItemRecords.Find(TypeResources.Costume, hero.Skin)!.Name
            : HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized()).ToUpper();
        SoundManager.Instance.BgmFade(fadeIn: false, 3);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Victory);
        Start(Reveal());
    }

    /// <summary>There is nothing below it to go back to.</summary>
    public override void Close()
    {
        if (Buttons.Interactable) OnClickBackHome();
    }

    public void OnClickBackHome() => _battle.BackMenu();

    public void OnClickShop() => _battle.GoToShop();

    public void OnClickRetry() => _battle.ReplayGame();

    private IEnumerator<Wait> Reveal()
    {
        (Quest.Object.ActiveSelf, Buttons.Alpha, Buttons.Interactable) = (false, 0, false);
        yield return Wait.RealSeconds(SecondsToQuest);
        Quest.Show(new StageQuestData(StageQuestType.WinStage, QuestValue: 0), isMet: true);
        yield return Wait.RealSeconds(SecondsToButtons);
        Buttons.Interactable = true;
        Buttons.FadeTo(1, 0.3f).InRealTime();
    }
}
