namespace Eightfold;

/// <summary>How a stage ended: the stars, what the heroes have learned, and what there was to win.</summary>
public sealed class ModuleUIBattleResult : ModuleUIResult
{
    /// <summary>From one thing that appears to the next.</summary>
    private const float Step = 0.2f;

    /// <summary>By then one knows what is on sale.</summary>
    private const float SecondsToSale = 3;

    private ManagerStageMode _battle = null!;
    private FullReward _won = new();

    /// <summary>One star for each quest, in the same order.</summary>
    [FromTemplate] private Image[] Stars { get; set; } = [];

    [FromTemplate] private StageQuestRow[] QuestRows { get; set; } = [];

    /// <summary>One for each hero who was sent.</summary>
    [FromTemplate] private ItemHeroEarnExp[] EarnExp { get; set; } = [];

    [FromTemplate] private UIAccountEarnExp AccountEarnExp { get; set; } = null!;

    /// <summary>Adverts that multiply the gold, and the experience.</summary>
    [FromTemplate] private Button GoldAdvert { get; set; } = null!;
    [FromTemplate] private Text GoldTimes { get; set; } = null!;
    [FromTemplate] private Text GoldMore { get; set; } = null!;
    [FromTemplate] private Button ExpAdvert { get; set; } = null!;
    [FromTemplate] private Text ExpTimes { get; set; } = null!;
    [FromTemplate] private Text ExpMore { get; set; } = null!;

    [FromTemplate] private Text NextPlace { get; set; } = null!;

    /// <summary>A chapter ends with it.</summary>
    private static bool IsLastOfMap => ManagerStageMode.Land.Config.GetNextStage(ManagerStageMode.FullStageId) / 100 != ManagerStageMode.FullStageId / 100;

    protected override float SecondsOfReveal => _battle.IsWinGame ? ItemHeroEarnExp.SecondsInAll : SecondsToButtons;

    /// <summary>To be called before the reward is added: it shows how the heroes grow by it.</summary>
    public void ShowWin(ManagerStageMode battle, bool isFirstWin, FullReward reward)
    {
        Show(battle);
        HomeButton.Object.ActiveSelf = RetryButton.Object.ActiveSelf =
            !isFirstWin || FirebaseRemoteConfigManager.Instance.Get(RemoteConfigParam.TestingOnlyButtonNextWinPopup) != 1;
        if (TutorialManager.IsInThisVariant && !TutorialManager.IsAllTutorialCompleted)
        {
            // A lesson begins at home.
            HomeButton.Object.ActiveSelf = true;
            RetryButton.Object.ActiveSelf = NextButton.Object.ActiveSelf = false;
        }
        if (isFirstWin && IsLastOfMap) World.Sound.Play("signature/chapter");
        else SoundManager.Instance.PlayAudioSE(TypeSoundSE.Victory);
        ShowExperience(reward);
        AccountEarnExp.SetAccountEarnExp(reward.Rewards
            .Where(earned => earned.Type == TypeResources.Money && earned.Id == (int)MoneyType.AccountExp)
            .Sum(earned => earned.Value));
        _won = reward;
        OfferAdverts();
        ShowRewards(reward);
    }

    /// <summary>Behind the last stage there is only the way home.</summary>
    private void ShowNextPlace()
    {
        var next = ManagerStageMode.Land.Progress.GetStageAfter(ManagerStageMode.FullStageId);
        if (next == ManagerStageMode.FullStageId)
        {
            (HomeButton.Object.ActiveSelf, NextButton.Object.ActiveSelf) = (true, false);
            return;
        }
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(next);
        // Behind the last stage the same road begins anew, harder.
        var isHarder = difficulty != CampaignHelper.ExpandFullStageId(ManagerStageMode.FullStageId).Difficulty;
        NextPlace.Content = isHarder
            ? $"{map}–{stage}  ·  {UtilityGame.GetLocalizeTypeLevelMap(difficulty)}"
            : $"{map}–{stage}  {ManagerStageMode.Land.PlaceOf(map)}";
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ShopSignals.StartFlashSale3.Listen(this, () => After(Wait.RealSeconds(SecondsToSale), ShowFlashSale));
        GoldAdvert.Clicked.Add(_ =>
            AdsManager.Instance.Earn("stage_ads_reward", isSkipped => CampaignHandler.WatchAdsReward(ManagerStageMode.FullStageId, isSkipped, more =>
            {
                GoldAdvert.Object.ActiveSelf = false;
                AddRewards(more);
            })));
        ExpAdvert.Clicked.Add(_ => AdsManager.Instance.Earn("stage_ads_reward", isSkipped => CampaignHandler.WatchAdsExp(
            ManagerStageMode.FullStageId, _battle.UserInGame.DataPlay.HeroIds, isSkipped, more =>
            {
                ExpAdvert.Object.ActiveSelf = false;
                ShowExperience(more);
                Start(LetGoOn());
            })));
    }

    /// <summary>To be called before the account has it.</summary>
    private void ShowExperience(FullReward reward)
    {
        foreach (var (i, hero) in _battle.UserInGame.DataPlay.ListPlayerHero.Index())
            EarnExp[i].Show(hero, reward.Rewards.Where(earned => earned.Type == TypeResources.HeroExp && earned.Id == hero.HeroId).Sum(earned => earned.Value));
    }

    /// <summary>One that begins just now is seen here. Who has grown is celebrated first.</summary>
    private static void ShowFlashSale()
    {
        if (!PurchaseFamily.FlashSales.IsOffered(PlayerContext.Local)) return;
        PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.FlashSale, () => MainMenuCanvas.Open(MainMenuPanelType.FlashSale));
    }

    private void OfferAdverts()
    {
        Offer(StageAdverts.Gold, GoldAdvert, GoldTimes, GoldMore, "gold");
        Offer(StageAdverts.Experience, ExpAdvert, ExpTimes, ExpMore, "exp");
        // What was won stands in the middle where nothing else does.
        if (!GoldAdvert.Object.ActiveSelf && !ExpAdvert.Object.ActiveSelf) ModuleShowRewards.Rect.Fill(16, 8, 16, 16);
    }

    /// <summary>How many times over an advert pays, and what that comes to; each hero learns the same.</summary>
    private void Offer(AdBonus encore, Button advert, Text times, Text more, string what)
    {
        var isOfUse = _won.Rewards.Exists(earned => encore.Filter(earned) && !DataAccountPlayer.Own.Heroes.IsTooLate(earned));
        var multiplier = isOfUse && ManagerStageMode.Land.AdBonuses.Contains(encore) ? encore.GetMultiplier(PlayerContext.Local, default) : 1;
        advert.Object.ActiveSelf = multiplier > 1;
        times.Content = $"×{multiplier} {what.Localize()}";
        more.Content = $"+{(_won.Rewards.Find(encore.Filter)?.Value * (multiplier - 1) ?? 0).Format()}";
    }

    public void ShowLose(ManagerStageMode battle)
    {
        Show(battle);
        // What the stage says of itself is how it is won.
        Advice.Content = battle.Stage.Description.Localize();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Defeat);
    }

    protected override bool IsShown(Resource earned) => Finds.IsThing(earned);

    protected override void OnClickNext() => _battle.NextToMap();

    private void Show(ManagerStageMode battle)
    {
        _battle = battle;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(ManagerStageMode.FullStageId);
        Show(battle, $"{map}–{stage}  {ManagerStageMode.Land.PlaceOf(map)}  ·  {UtilityGame.GetLocalizeTypeLevelMap(difficulty)}", battle.Entry);
        AccountEarnExp.Object.ActiveSelf = battle.IsWinGame;
        for (var i = 0; i < EarnExp.Length; i++) EarnExp[i].Object.ActiveSelf = battle.IsWinGame && i < battle.UserInGame.DataPlay.ListPlayerHero.Count;
        Start(Reveal());
    }

    private IEnumerator<Wait> Reveal()
    {
        for (var i = 0; i < Stars.Length; i++)
        {
            QuestRows[i].Object.ActiveSelf = false;
            Stars[i].Sprite = IconHelper.GetStageStar(isWon: false);
        }
        for (var i = 0; i < Stars.Length; i++)
        {
            yield return Wait.RealSeconds(Step);
            var isMet = _battle.IsWinGame && _battle.Quests.IsComplete(i);
            QuestRows[i].Show(_battle.Quests.Quests[i], isMet, _battle.Quests.Shortfall(i));
            if (!isMet) continue;
            Stars[i].Sprite = IconHelper.GetStageStar(isWon: true);
            // It comes in anew, with its motion.
            Stars[i].Object.Restart();
        }
        // By now the account has the victory, and what it opens.
        if (_battle.IsWinGame) ShowNextPlace();
    }
}
