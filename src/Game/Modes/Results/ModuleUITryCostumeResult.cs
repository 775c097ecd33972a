namespace Eightfold;

/// <summary>Result screen after trying out a hero or costume, with buttons to retry or to buy it.</summary>
public sealed class ModuleUITryCostumeResult : UnanimatedPanel
{
    /// <summary>Delays of the quest row and of the buttons, in seconds. The delay of the buttons prevents accidental clicks.</summary>
    private const float QuestDelaySeconds = 0.5f, ButtonDelaySeconds = 0.6f;

    private ManagerTryCostumeMode _battle = null!;

    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Text LabelStage { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;

    [FromTemplate] private StageQuestRow Quest { get; set; } = null!;
    [FromTemplate] private UiGroup Buttons { get; set; } = null!;

    public void ShowWin(ManagerTryCostumeMode battle)
    {
        _battle = battle;
        var hero = battle.PlayerTeam.Data.Heroes[0];
        Hero.Show(hero.HeroId, previewHero: hero);
        Hero.Object.Get<HeroFigure>()!.PlayVictory();
        // If the player owns the hero, only the costume was tried out.
        var isAboutCostume = !hero.HasDefaultCostume()
            && (ModeManager.Instance.TryoutKind != 1 || DataAccountPlayer.PlayerHeroes?.IsUnlocked(hero.HeroId) == true);
        LabelStage.Content = (isAboutCostume ? "try_costume_title" : "try_hero_title").Localize();
        HeroName.Content = (isAboutCostume
            ? ItemRecords.Find(ResourceType.Costume, hero.CostumeId)!.Name
            : HeroProfile.Of(hero.HeroId).GetLocalizedName()).ToUpper();
        SoundManager.Instance.FadeMusic(fadeIn: false, 3);
        SoundManager.Instance.PlaySound(SoundType.Victory);
        Start(Reveal());
    }

    /// <summary>Leaves the battle, because there is no other screen below.</summary>
    public override void Close()
    {
        if (Buttons.Interactable) OnClickBackHome();
    }

    public void OnClickBackHome() => _battle.ReturnToHub();

    public void OnClickShop() => _battle.GoToShop();

    public void OnClickRetry() => _battle.Restart();

    private IEnumerator<Wait> Reveal()
    {
        (Quest.Object.ActiveSelf, Buttons.Alpha, Buttons.Interactable) = (false, 0, false);
        yield return Wait.RealSeconds(QuestDelaySeconds);
        Quest.Show(new StageQuestData(StageQuestType.WinStage, QuestValue: 0), isMet: true);
        yield return Wait.RealSeconds(ButtonDelaySeconds);
        Buttons.Interactable = true;
        Buttons.FadeTo(1, 0.3f).InRealTime();
    }
}
