namespace Eightfold;

/// <summary>Result screen of a stage: stars, experience, rewards, and ads that multiply them.</summary>
public sealed class StageResultScreen : BattleResultScreen
{
    /// <summary>Delay between the stars, in seconds.</summary>
    private const float StarIntervalSeconds = 0.2f;

    /// <summary>Delay before a flash sale is shown, in seconds. Its packs are still being loaded from the server.</summary>
    private const float FlashSaleDelaySeconds = 3;

    private StageBattle _battle = null!;
    private FullReward _reward = new();

    /// <summary>Stars of the quests, in the order of the quests.</summary>
    [FromTemplate] private Image[] Stars { get; set; } = [];

    [FromTemplate] private StageQuestRow[] QuestRows { get; set; } = [];

    /// <summary>Experience bars, one for each hero of the team.</summary>
    [FromTemplate] private HeroExperienceBar[] HeroExperience { get; set; } = [];

    [FromTemplate] private AccountExperienceBar AccountExperience { get; set; } = null!;

    /// <summary>Shows an ad that multiplies the gold.</summary>
    [FromTemplate] private Button GoldAdButton { get; set; } = null!;

    /// <summary>Multiplier of the gold for watching the ad.</summary>
    [FromTemplate] private Text GoldMultiplier { get; set; } = null!;

    /// <summary>Gold that the ad adds.</summary>
    [FromTemplate] private Text AdditionalGold { get; set; } = null!;

    /// <summary>Shows an ad that multiplies the experience.</summary>
    [FromTemplate] private Button ExpAdButton { get; set; } = null!;

    /// <summary>Multiplier of the experience for watching the ad.</summary>
    [FromTemplate] private Text ExpMultiplier { get; set; } = null!;

    /// <summary>Experience that the ad adds for each hero.</summary>
    [FromTemplate] private Text AdditionalExp { get; set; } = null!;

    [FromTemplate] private Text NextStage { get; set; } = null!;

    /// <summary>Whether the next stage is on another map, so that this one completes a chapter.</summary>
    private static bool IsLastStageOfMap => StageBattle.Land.Config.GetNextStageId(StageBattle.FullStageId) / 100 != StageBattle.FullStageId / 100;

    protected override float ButtonRevealSeconds => _battle.HasWon ? HeroExperienceBar.TotalSeconds : MinButtonDelaySeconds;

    /// <summary>Call this before the reward is added to the account, because it animates the gained experience.</summary>
    public void ShowWin(StageBattle battle, bool isFirstWin, FullReward reward)
    {
        Show(battle);
        HomeButton.Object.ActiveSelf = RetryButton.Object.ActiveSelf =
            !isFirstWin || StageBattle.Land != Land.Campaign || RemoteConfig.Instance.Get(AbTest.OnlyContinueAfterFirstVictory) != 1;
        if (TutorialManager.HasNumberedTutorial && !TutorialManager.IsCompleted)
        {
            // The tutorial continues on the home screen.
            HomeButton.Object.ActiveSelf = true;
            RetryButton.Object.ActiveSelf = NextButton.Object.ActiveSelf = false;
        }
        if (isFirstWin && IsLastStageOfMap) SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("signature/chapter"));
        else SoundManager.Instance.PlaySound(SoundType.Victory);
        ShowExperience(reward, previousReward: new());
        AccountExperience.Show(reward.Resources
            .Where(earned => earned.Type == ResourceType.Money && earned.Id == (int)MoneyType.AccountExp)
            .Sum(earned => earned.Value));
        _reward = reward;
        OfferAds();
        ShowRewards(reward);
    }

    /// <summary>Shows the name of the next stage. After the last one, the player can only go home.</summary>
    private void ShowNextStage()
    {
        var next = StageBattle.Land.Progress.GetStageAfter(StageBattle.FullStageId);
        if (next == StageBattle.FullStageId)
        {
            (HomeButton.Object.ActiveSelf, NextButton.Object.ActiveSelf) = (true, false);
            return;
        }
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(next);
        // After the last stage of a difficulty, the campaign restarts on the next difficulty.
        var isHarder = difficulty != CampaignHelper.ExpandFullStageId(StageBattle.FullStageId).Difficulty;
        NextStage.Content = isHarder
            ? $"{map}–{stage}  ·  {UtilityGame.GetDifficultyName(difficulty)}"
            : $"{map}–{stage}  {StageBattle.Land.GetMapName(map)}";
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ShopSignals.FlashSaleStarted.Listen(this, () => After(Wait.RealSeconds(FlashSaleDelaySeconds), ShowFlashSale));
        GoldAdButton.Clicked.Add(_ =>
            AdsManager.Instance.WatchForReward("stage_ads_reward",
                isSkipped => CampaignHandler.MultiplyGold(StageBattle.FullStageId, isSkipped, additional =>
            {
                GoldAdButton.Object.ActiveSelf = false;
                AddRewards(additional);
            })));
        ExpAdButton.Clicked.Add(_ => AdsManager.Instance.WatchForReward("stage_ads_reward", isSkipped => CampaignHandler.MultiplyExperience(
            StageBattle.FullStageId, _battle.PlayerTeam.Data.HeroIds, isSkipped, additional =>
            {
                ExpAdButton.Object.ActiveSelf = false;
                ShowExperience(additional, previousReward: _reward);
                Start(EnableButtons());
            })));
    }

    /// <summary>Call this before the reward is added to the account.</summary>
    private void ShowExperience(FullReward reward, FullReward previousReward)
    {
        foreach (var (i, hero) in _battle.PlayerTeam.Data.Heroes.Index())
            HeroExperience[i].Show(hero, ExpOf(hero, reward), ExpOf(hero, previousReward));

        static long ExpOf(PlayerHero hero, FullReward reward) =>
            reward.Resources.Where(earned => earned.Type == ResourceType.HeroExp && earned.Id == hero.HeroId).Sum(earned => earned.Value);
    }

    /// <summary>Opens a flash sale that this victory has triggered. Waits until level-up popups are closed.</summary>
    private static void ShowFlashSale()
    {
        if (!PackFamily.FlashSales.IsOffered(PlayerContext.Local)) return;
        PopupManager.Instance.QueuePopup(PanelType.FlashSale, () => MainMenuCanvas.Open(PanelType.FlashSale));
    }

    private void OfferAds()
    {
        OfferAd(StageAdBonuses.Gold, GoldAdButton, GoldMultiplier, AdditionalGold, "gold");
        OfferAd(StageAdBonuses.Experience, ExpAdButton, ExpMultiplier, AdditionalExp, "exp");
        // Centres the rewards if no ads are offered.
        if (!GoldAdButton.Object.ActiveSelf && !ExpAdButton.Object.ActiveSelf) ModuleShowRewards.Rect.FillParent(16, 8, 16, 16);
    }

    /// <summary>
    /// Shows an ad's multiplier and the additional amount, if the ad is offered and useful. For experience, the amount
    /// applies to each hero.
    /// </summary>
    private void OfferAd(AdBonus bonus, Button adButton, Text multiplierText, Text additional, string labelKey)
    {
        var isUseful = _reward.Resources.Exists(earned => bonus.SelectsReward(earned) && !DataAccountPlayer.Account.Heroes.IsWastedExp(earned));
        var multiplier = isUseful && StageBattle.Land.AdBonuses.Contains(bonus) ? bonus.GetMultiplier(PlayerContext.Local, default) : 1;
        adButton.Object.ActiveSelf = multiplier > 1;
        multiplierText.Content = $"×{multiplier} {labelKey.Localize()}";
        additional.Content = $"+{(_reward.Resources.Find(bonus.SelectsReward)?.Value * (multiplier - 1) ?? 0).Format()}";
    }

    public void ShowLose(StageBattle battle)
    {
        Show(battle);
        // The description of the stage contains a hint for winning it.
        Advice.Content = battle.StageRules.DescriptionKey.Localize();
        SoundManager.Instance.PlaySound(SoundType.Defeat);
    }

    protected override bool IsListed(Resource earned) => LootDrops.CanDrop(earned);

    protected override void OnClickNext() => _battle.ReturnToMap();

    private void Show(StageBattle battle)
    {
        _battle = battle;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(StageBattle.FullStageId);
        Show(battle, $"{map}–{stage}  {StageBattle.Land.GetMapName(map)}  ·  {UtilityGame.GetDifficultyName(difficulty)}", battle.EntryPrice);
        AccountExperience.Object.ActiveSelf = battle.HasWon;
        for (var i = 0; i < HeroExperience.Length; i++) HeroExperience[i].Object.ActiveSelf = battle.HasWon && i < battle.PlayerTeam.Data.Heroes.Count;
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
            yield return Wait.RealSeconds(StarIntervalSeconds);
            var isMet = _battle.HasWon && _battle.Quests.IsComplete(i);
            QuestRows[i].Show(_battle.Quests.Quests[i], isMet, _battle.Quests.DescribeShortfall(i));
            if (!isMet) continue;
            Stars[i].Sprite = IconHelper.GetStageStar(isWon: true);
            // Restarts the star's appearance animation.
            Stars[i].Object.Restart();
        }
        // The victory is recorded right after this screen has opened. Only then is the next stage unlocked.
        if (_battle.HasWon) ShowNextStage();
    }
}
