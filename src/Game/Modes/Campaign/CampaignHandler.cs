namespace Eightfold;

/// <summary>Starts stages of the campaign and of the hero lands, and reports their results to the server.</summary>
public static class CampaignHandler
{
    private const float RewardSeconds = 2;

    /// <param name="isWatchAds">Whether the player has watched an ad to strengthen the heroes.</param>
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartCampaign(LandStage stage, bool isWatchAds, Action<long> started, Action? refused = null)
    {
        var (asked, wish) = (PlayerContext.Local, new UnknownOutbound().PutInt(stage.Id));
        // Only the campaign offers this buff.
        if (stage.Land == Land.Campaign) wish.PutBool(isWatchAds);
        Requests.Ask<StartCampaignInBound>(stage.Land.Start, wish, answer =>
        {
            stage.Land.SettleEntry(asked, new BattleEntry(new(stage.Id), IsWatchAds: isWatchAds));
            ManagerPVEMode.IsBuff = isWatchAds;
            started(answer.BattleId);
        }, refused);
    }

    /// <param name="won">Shows the rewards. They are added to the account afterwards.</param>
    public static void CompleteCampaign(CompleteCampaignMessage result, Action<FullReward> won, Action refused)
    {
        var isFirst = result.Land.Collected?.CampaignProcess.IsPassed(result.StageId) == false;
        Requests.Ask<FullRewardInbound>(result.Land.Win, new UnknownOutbound().PutJson(result), answer =>
        {
            result.Land.SettleVictory(new(result.StageId), result, answer.FullReward, won);
            RaiseVictoryEvents();
        }, refused);
        // When the game is closed, the response won't arrive. The victory's follow-up messages are then raised at
        // once, and anything they unlock is announced at the next start.
        if (World.IsQuitting) RaiseVictoryEvents();

        void RaiseVictoryEvents()
        {
            if (result.Land != Land.Campaign) return;
            if (isFirst) RatingMoments.Note(RatingConditionType.PassStage, result.StageId);
            BattleSignals.StageWon.Post(new StageWon(result.StageId, isFirst));
        }
    }

    /// <summary>Claims the rewards of a stage for a ticket, without a battle.</summary>
    public static void SkipCampaign(int fullStageId, List<int> heroes, Action skipped, Action? refused = null) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_SKIP, new UnknownOutbound().PutInt(fullStageId).PutIntList(heroes).PutInt(Trials.StageRewards), answer =>
        {
            foreach (var cost in Loaders.StageReward.Get(fullStageId)!.CostToSkip) ResourcesUtil.Instance.SubCost(cost);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            RewardLists.ShowToastRewards(answer.FullReward);
            skipped();
        }, refused);

    /// <summary>Multiplies the gold of the latest victory after the player has watched an ad.</summary>
    public static void WatchAdsReward(int fullStageId, bool isSkipAds, Action<FullReward> multiplied) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_WATCH_ADS_REWARD, new UnknownOutbound().PutInt(fullStageId).PutBool(isSkipAds),
        answer => StageAdverts.Gold.Settle(answer.FullReward, multiplied));

    /// <summary>Multiplies the heroes' experience from the latest victory after the player has watched an ad.</summary>
    public static void WatchAdsExp(int fullStageId, List<int> heroes, bool isSkipAds, Action<FullReward> multiplied) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, new UnknownOutbound().PutInt(fullStageId).PutIntList(heroes).PutBool(isSkipAds),
        answer => StageAdverts.Experience.Settle(answer.FullReward, multiplied));

    public static void LoseCampaign(CompleteCampaignMessage result, Action lost, Action refused) =>
        Requests.Ask(result.Land.Lose!.Value, new UnknownOutbound().PutJson(result), lost, refused);

    /// <param name="rewardIndex">Index among the star rewards of that map.</param>
    public static void ClaimStarReward(Land land, int fullMapId, int rewardIndex, Action? refused = null) => Requests.Ask<ClaimStarRewardInbound>(
        land.ClaimStars, new UnknownOutbound().PutShort(fullMapId).PutByte(rewardIndex), answer =>
        {
            var rewards = land.Rewards.GetMapStarReward(fullMapId)[rewardIndex].RewardList;
            land.Collected?.RewardsClaimed.Claim(fullMapId, rewardIndex);
            ResourcesUtil.Instance.AddRewards(rewards);
            ResourcesUtil.Instance.AddItem(answer.ListItem);
            PopupManager_uGUI.Instance.OpenToastRewards(rewards, RewardSeconds);
            CampaignSignals.CampaignClaimMapStarReward.Post();
        }, refused);

    /// <summary>Claims the bonus rewards collected by winning with the land's hero.</summary>
    public static void ClaimBonusReward(Land land, Action claimed, Action refused) =>
        Requests.Ask<FullRewardInbound>(land.ClaimBonus!.Value, new UnknownOutbound(), answer =>
        {
            land.Player?.ClaimBonusReward();
            ShopHandler.Receive(answer.FullReward);
            claimed();
        }, refused);

    /// <summary>Claims the hidden artifact that the hero has just picked up. The battle continues meanwhile.</summary>
    public static void ClaimHiddenArtifact(int fullStageId) => Requests.AskQuietly<FullRewardAndIntIdInbound>(
        OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, new UnknownOutbound().PutInt(fullStageId), answer =>
        {
            if (!answer.IsSuccess)
            {
                PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
                return;
            }
            ResourcesUtil.Instance.AddEarnItemHidden(fullStageId);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            PopupManager_uGUI.Instance.OpenToastRewards(answer.FullReward.Rewards, RewardSeconds);
        });

    /// <summary>Pays for a revival in the current battle.</summary>
    /// <param name="isWatchAds">Whether the revival is paid by watching an ad.</param>
    public static void ReviveCampaign(LandStage stage, bool isWatchAds, bool isSkipAds, Action revived, Action refused) => Requests.Ask(
        stage.Land.Revive!.Value, new UnknownOutbound().PutInt(stage.Id).PutBool(isWatchAds).PutBool(isSkipAds), () =>
        {
            if (isWatchAds) ResourcesUtil.Instance.CountAdvert();
            else ResourcesUtil.Instance.SubCost(stage.Land.Config.ReviveConfig.CostRevive);
            revived();
        }, refused);
}
