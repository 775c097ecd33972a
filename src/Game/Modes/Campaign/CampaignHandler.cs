namespace Eightfold;

/// <summary>Starts stages of the campaign and of the hero lands, and reports their results to the server.</summary>
public static class CampaignHandler
{
    private const float RewardToastSeconds = 2;

    /// <param name="hasWatchedAd">Whether the player has watched an ad to strengthen the heroes.</param>
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartStage(LandStage stage, bool hasWatchedAd, Action<long> started, Action? refused = null)
    {
        var (playerAtRequest, request) = (PlayerContext.Local, new OutboundBuilder().PutInt(stage.Id));
        // Only the campaign offers a buff for watching an ad.
        if (stage.Land == Land.Campaign) request.PutBool(hasWatchedAd);
        Requests.Ask<StartCampaignInBound>(stage.Land.StartRequest, request, answer =>
        {
            stage.Land.ApplyEntry(playerAtRequest, new BattleEntry(new(stage.Id), HasWatchedAd: hasWatchedAd));
            ManagerPVEMode.IsNextBattleBuffed = hasWatchedAd;
            started(answer.BattleId);
        }, refused);
    }

    /// <param name="showRewards">Called to show the rewards, before they are added to the account.</param>
    public static void ReportVictory(BattleResultMessage result, Action<FullReward> showRewards, Action refused)
    {
        var isFirstVictory = result.Land.StarProgress?.QuestMasks.IsCleared(result.StageId) == false;
        Requests.Ask<FullRewardInbound>(result.Land.WinRequest, new OutboundBuilder().PutJson(result), answer =>
        {
            result.Land.ApplyVictory(new(result.StageId), result, answer.FullReward, showRewards);
            RaiseVictoryEvents();
        }, refused);
        // If the game is being closed, the response won't arrive. The signals for the victory are then raised
        // immediately, and anything that the victory unlocks is announced at the next start.
        if (World.IsQuitting) RaiseVictoryEvents();

        void RaiseVictoryEvents()
        {
            if (result.Land != Land.Campaign) return;
            if (isFirstVictory) RatingTriggers.Report(RatingConditionType.PassStage, result.StageId);
            BattleSignals.StageWon.Post(new StageWon(result.StageId, isFirstVictory));
        }
    }

    /// <summary>Claims the rewards of a stage for a ticket, without a battle.</summary>
    public static void SkipStage(int fullStageId, List<int> heroIds, Action skipped, Action? refused = null) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_SKIP, new OutboundBuilder().PutInt(fullStageId).PutIntList(heroIds).PutInt(AbTests.StageRewardVariant), answer =>
        {
            foreach (var cost in AssetPaths.StageDefinition.Get(fullStageId)!.CostToSkip) ResourcesUtil.Instance.TryPay(cost);
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            RewardHelper.ShowToastRewards(answer.FullReward);
            skipped();
        }, refused);

    /// <summary>Multiplies the gold of the latest victory after the player has watched an ad.</summary>
    public static void MultiplyGold(int fullStageId, bool isAdSkipped, Action<FullReward> showRewards) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_WATCH_ADS_REWARD, new OutboundBuilder().PutInt(fullStageId).PutBool(isAdSkipped),
        answer => StageAdBonuses.Gold.Apply(answer.FullReward, showRewards));

    /// <summary>Multiplies the heroes' experience from the latest victory after the player has watched an ad.</summary>
    public static void MultiplyExperience(int fullStageId, List<int> heroIds, bool isAdSkipped, Action<FullReward> showRewards) =>
        Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, new OutboundBuilder().PutInt(fullStageId).PutIntList(heroIds).PutBool(isAdSkipped),
        answer => StageAdBonuses.Experience.Apply(answer.FullReward, showRewards));

    public static void ReportDefeat(BattleResultMessage result, Action reported, Action refused) =>
        Requests.Ask(result.Land.LoseRequest!.Value, new OutboundBuilder().PutJson(result), reported, refused);

    /// <param name="rewardIndex">Index among the star rewards of that map.</param>
    public static void ClaimStarReward(Land land, int fullMapId, int rewardIndex, Action? refused = null) => Requests.Ask<ClaimStarRewardInbound>(
        land.StarRewardRequest, new OutboundBuilder().PutShort(fullMapId).PutByte(rewardIndex), answer =>
        {
            var rewards = land.StarRewards.GetTiers(fullMapId)[rewardIndex].Rewards;
            land.StarProgress?.ClaimedRewardMasks.Claim(fullMapId, rewardIndex);
            ResourcesUtil.Instance.AddRewards(rewards);
            ResourcesUtil.Instance.AddGear(answer.Items);
            PopupManager.Instance.OpenToastRewards(rewards, RewardToastSeconds);
            CampaignSignals.StarRewardClaimed.Post();
        }, refused);

    /// <summary>Claims the bonus rewards collected by winning with the land's hero.</summary>
    public static void ClaimBonusReward(Land land, Action claimed, Action refused) =>
        Requests.Ask<FullRewardInbound>(land.HeroBonusRequest!.Value, new OutboundBuilder(), answer =>
        {
            land.Player?.ClaimHeroBonus();
            ShopHandler.ReceiveReward(answer.FullReward);
            claimed();
        }, refused);

    /// <summary>Claims the hidden artifact that the hero has just picked up. The battle continues meanwhile.</summary>
    public static void ClaimHiddenArtifact(int fullStageId) => Requests.AskInBackground<FullRewardAndIntIdInbound>(
        OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, new OutboundBuilder().PutInt(fullStageId), answer =>
        {
            if (!answer.IsSuccess)
            {
                PopupManager.Instance.ShowLogicCode(answer.LogicCode);
                return;
            }
            ResourcesUtil.Instance.AddFoundArtifact(fullStageId);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            PopupManager.Instance.OpenToastRewards(answer.FullReward.Resources, RewardToastSeconds);
        });

    /// <summary>Pays for a revival in the current battle.</summary>
    /// <param name="hasWatchedAd">Whether the revival is paid by watching an ad.</param>
    public static void PayForRevival(LandStage stage, bool hasWatchedAd, bool isAdSkipped, Action paid, Action refused) => Requests.Ask(
        stage.Land.ReviveRequest!.Value, new OutboundBuilder().PutInt(stage.Id).PutBool(hasWatchedAd).PutBool(isAdSkipped), () =>
        {
            if (hasWatchedAd) ResourcesUtil.Instance.HandleWatchedAd();
            else ResourcesUtil.Instance.TryPay(stage.Land.Config.ReviveConfig.Cost);
            paid();
        }, refused);
}
