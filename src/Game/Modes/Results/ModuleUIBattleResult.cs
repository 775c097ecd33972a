namespace Eightfold;

/// <summary>How a stage ended: the stars, what the heroes have learned, and what there was to win.</summary>
public sealed class ModuleUIBattleResult : ModuleNonAnimatorPanel
{
    /// <summary>From one thing that appears to the next.</summary>
    private const float Step = 0.2f;

    /// <summary>After a defeat: nobody leaves by accident while he still strikes.</summary>
    private const float SecondsToButtons = 1.2f;

    private ManagerPVEMode _battle = null!;
    private FullReward _won = new();

    [FromTemplate] private Text Headline { get; set; } = null!;
    [FromTemplate] private Image Ribbon { get; set; } = null!;
    [FromTemplate] private Text LabelStage { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private SceneObject Light { get; set; } = null!;

    /// <summary>One star for each quest, in the same order.</summary>
    [FromTemplate] private Image[] Stars { get; set; } = [];

    [FromTemplate] private StageQuestRow[] QuestRows { get; set; } = [];

    /// <summary>One for each hero who was sent.</summary>
    [FromTemplate] private ItemHeroEarnExp[] EarnExp { get; set; } = [];

    /// <summary>Adverts that multiply the gold, and the experience.</summary>
    [FromTemplate] private Button GoldAdvert { get; set; } = null!;
    [FromTemplate] private Text GoldTimes { get; set; } = null!;
    [FromTemplate] private Button ExpAdvert { get; set; } = null!;
    [FromTemplate] private Text ExpTimes { get; set; } = null!;

    [FromTemplate] private SceneObject RewardPanel { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;
    [FromTemplate] private Text Advice { get; set; } = null!;

    /// <summary>After a defeat: where one becomes stronger.</summary>
    [FromTemplate] private SceneObject Ways { get; set; } = null!;

    [FromTemplate] private Group Buttons { get; set; } = null!;
    [FromTemplate] private SceneObject HomeButton { get; set; } = null!;
    [FromTemplate] private SceneObject RetryButton { get; set; } = null!;
    [FromTemplate] private SceneObject NextButton { get; set; } = null!;
    [FromTemplate] private Text RetryCost { get; set; } = null!;

    private static PlayerCampaign Campaign => DataAccountPlayer.PlayerCampaign!;

    /// <summary>A chapter ends with it.</summary>
    private static bool IsLastOfMap => Loaders.CampaignConfig.Get()!.GetNextStage(ManagerPVEMode.FullStageId) / 100 != ManagerPVEMode.FullStageId / 100;

    private static Sprite? Star(bool isWon) => World.Assets.Sprite(isWon ? "result/star" : "result/star_open");

    /// <summary>To be called before the reward is added: it shows how the heroes grow by it.</summary>
    public void ShowWin(ManagerPVEMode battle, bool isFirstWin, FullReward reward)
    {
        Show(battle, "victory");
        HomeButton.ActiveSelf = RetryButton.ActiveSelf =
            !isFirstWin || FirebaseRemoteConfigManager.Instance.Get(RemoteConfigParam.TestingOnlyButtonNextWinPopup) != 1;
        if (TutorialManager.IsInThisVariant && !TutorialManager.IsAllTutorialCompleted)
        {
            // A lesson begins at home.
            HomeButton.ActiveSelf = true;
            RetryButton.ActiveSelf = NextButton.ActiveSelf = false;
        }
        if (isFirstWin && IsLastOfMap) World.Sound.Play("signature/chapter");
        else SoundManager.Instance.PlayAudioSE(TypeSoundSE.Victory);
        ShowExperience(reward);
        ShowRewards(reward);
        OfferAdverts();
    }

    protected override void OnCreated()
    {
        GoldAdvert.Clicked.Add(_ => AdsManager.Instance.Earn("stage_gold", isSkipped => CampaignHandler.WatchAdsReward(ManagerPVEMode.FullStageId, isSkipped, more =>
        {
            GoldAdvert.Object.ActiveSelf = false;
            _won.Rewards = UtilityGame.CombineResource([.. _won.Rewards, .. more.Rewards]);
            ShowRewards(_won);
        })));
        ExpAdvert.Clicked.Add(_ => AdsManager.Instance.Earn("stage_exp", isSkipped => CampaignHandler.WatchAdsExp(
            ManagerPVEMode.FullStageId, _battle.UserInGame.DataPlay.ListPlayerHero.ConvertAll(hero => hero.HeroId), isSkipped, more =>
            {
                ExpAdvert.Object.ActiveSelf = false;
                ShowExperience(more);
                Start(LetGoOn());
            })));
    }

    /// <summary>The way on is never locked by a screen that is gone.</summary>
    protected override void OnDeactivated() => PopupManager_uGUI.Instance.MustWaitAnim = false;

    /// <summary>To be called before the account has it.</summary>
    private void ShowExperience(FullReward reward)
    {
        foreach (var (i, hero) in _battle.UserInGame.DataPlay.ListPlayerHero.Index())
            EarnExp[i].Show(hero, reward.Rewards.Where(earned => earned.Type == TypeResources.HeroExp && earned.Id == hero.HeroId).Sum(earned => earned.Value));
    }

    private void OfferAdverts()
    {
        var rules = StageResultAdsData.Instance;
        GoldAdvert.Object.ActiveSelf = Campaign.CanShowAdsReward(rules);
        ExpAdvert.Object.ActiveSelf = Campaign.CanShowAdsExp(rules);
        GoldTimes.Content = $"×{rules.GetAdsRewardMultiplier(Campaign.CurrentCountAdsReward)} {"gold".Localize()}";
        ExpTimes.Content = $"×{rules.GetAdsExpMultiplier(Campaign.CurrentCountAdsEXP)} {"exp".Localize()}";
    }

    private void ShowRewards(FullReward reward)
    {
        _won = reward;
        ModuleShowRewards.GenerateRewards([.. reward.Rewards.Where(earned => earned.Type is not (TypeResources.HeroExp or TypeResources.Hero)), .. reward.Items.Select(piece => new Resource(TypeResources.Equipment, piece.Id, 1))]);
    }

    public void ShowLose(ManagerPVEMode battle)
    {
        Show(battle, "defeat");
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Defeat);
    }

    /// <summary>There is nothing below it to go back to.</summary>
    public override void Close() => OnClickBackHome();

    public void OnClickNext() => _battle.NextToMap();

    public void OnClickRetry() => _battle.ReplayGame();

    public void OnClickBackHome() => _battle.BackMenu();

    public void OnClickUpgradeEquipment() => GoTo(TypeEventScene.OpenUpdateEquipment);

    public void OnClickSkill() => GoTo(TypeEventScene.OpenUpgradeSkill);

    public void OnClickShop() => GoTo(TypeEventScene.OpenGacha);

    /// <summary>The hub opens it, for who fought last.</summary>
    private void GoTo(TypeEventScene place)
    {
        (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (place, _battle.UserInGame.CurrentDataHero.HeroId);
        _battle.BackMenu();
    }

    private void Show(ManagerPVEMode battle, string headline)
    {
        _battle = battle;
        var isWon = battle.IsWinGame;
        SoundManager.Instance.BgmFade(fadeIn: false, 3);
        Headline.Key = headline;
        Ribbon.Sprite = World.Assets.Sprite(isWon ? "result/ribbon" : "result/ribbon_lost");
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(ManagerPVEMode.FullStageId);
        LabelStage.Content = $"{map}–{stage}  {UtilityGame.GetMapName(map)}  ·  {difficulty.ToString().ToLowerInvariant().Localize()}";
        Hero.Show(battle.UserInGame.CurrentDataHero.HeroId);
        var figure = Hero.Object.Get<SkinPlayer>()!;
        if (isWon) figure.PlayVictory();
        else figure.PlayLose();
        Light.ActiveSelf = RewardPanel.ActiveSelf = NextButton.ActiveSelf = isWon;
        for (var i = 0; i < EarnExp.Length; i++) EarnExp[i].Object.ActiveSelf = isWon && i < battle.UserInGame.DataPlay.ListPlayerHero.Count;
        Advice.Object.ActiveSelf = !isWon;
        // Lessons lead there themselves.
        Ways.ActiveSelf = !isWon && (!TutorialManager.IsInThisVariant || TutorialManager.IsAllTutorialCompleted);
        RetryCost.Content = $"−{battle.Entry.Value}";
        Start(Reveal());
    }

    private IEnumerator<Wait> Reveal()
    {
        Start(LetGoOn());
        for (var i = 0; i < Stars.Length; i++)
        {
            QuestRows[i].Object.ActiveSelf = false;
            Stars[i].Sprite = Star(isWon: false);
        }
        for (var i = 0; i < Stars.Length; i++)
        {
            yield return Wait.RealSeconds(Step);
            var isMet = _battle.IsWinGame && _battle.Quests.IsComplete(i);
            QuestRows[i].Show(_battle.Quests.Quests[i], isMet, _battle.Quests.Progress(i));
            if (!isMet) continue;
            Stars[i].Sprite = Star(isWon: true);
            // It comes in anew, with its motion.
            Stars[i].Object.ActiveSelf = false;
            Stars[i].Object.ActiveSelf = true;
        }
    }

    /// <summary>Whoever has risen is celebrated once his bar is full, one after the other, before the way on is open.</summary>
    private IEnumerator<Wait> LetGoOn()
    {
        var popups = PopupManager_uGUI.Instance;
        (Buttons.Alpha, Buttons.Interactable, popups.MustWaitAnim) = (0, false, true);
        yield return Wait.RealSeconds(_battle.IsWinGame ? ItemHeroEarnExp.SecondsInAll : SecondsToButtons);
        popups.MustWaitAnim = false;
        yield return Wait.For(() => !popups.HaveAnyQueuePopup() && _battle.MainCanvas.ControllerPanel.CurrentWindow == WindowType);
        Buttons.Interactable = true;
        Buttons.Object.Count(0, 1, 0.3f, alpha => Buttons.Alpha = alpha).InRealTime();
    }
}
