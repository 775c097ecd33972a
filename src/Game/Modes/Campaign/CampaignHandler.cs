namespace Eightfold;

/// <summary>Begins the stages of the campaign and of the lands beside it, and tells the server how they ended.</summary>
public static class CampaignHandler
{
    private const float RewardSeconds = 2;

    /// <param name="isWatchAds">An advert was watched for a stronger hero.</param>
    /// <param name="started">Told the battle's id once the player is let in.</param>
    public static void StartCampaign(LandStage stage, bool isWatchAds, Action<long> started, Action? refused = null)
    {
        var (asked, wish) = (PlayerContext.Local, new UnknownOutbound().PutInt(stage.Id));
        // Elsewhere nobody is made stronger.
        if (stage.Land == Land.Campaign) wish.PutBool(isWatchAds);
        Requests.Ask<StartCampaignInBound>(stage.Land.Start, wish, answer =>
        {
            stage.Land.SettleEntry(asked, new BattleEntry(new(stage.Id), IsWatchAds: isWatchAds));
            ManagerPVEMode.IsBuff = isWatchAds;
            started(answer.BattleId);
        }, refused);
    }

    /// <param name="won">Shows what it brought; the account has it afterwards.</param>
    public static void CompleteCampaign(CompleteCampaignMessage result, Action<FullReward> won, Action refused)
    {
        var isFirst = result.Land.Collected?.CampaignProcess.IsPassed(result.StageId) == false;
        Requests.Ask<FullRewardInbound>(result.Land.Win, new UnknownOutbound().PutJson(result), answer =>
        {
            result.Land.SettleVictory(new(result.StageId), result, answer.FullReward, won);
            Tell();
        }, refused);
        // Who closes the window doesn't hear the answer. What his victory opens is told when he comes back.
        if (World.IsQuitting) Tell();

        void Tell()
        {
            if (result.Land != Land.Campaign) return;
            if (isFirst) RatingMoments.Note(RatingConditionType.PassStage, result.StageId);
            BattleSignals.StageWon.Post(new StageWon(result.StageId, isFirst));
        }
    }

    /// <summary>What a victory would bring, for a ticket instead of a fight.</summary>
    public static void SkipCampaign(int fullStageId, List<int> heroes, Action skipped, Action? refused = null) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_SKIP, new UnknownOutbound().PutInt(fullStageId).PutIntList(heroes).PutInt(Trials.StageRewards), answer =>
        {
            foreach (var cost in Loaders.StageReward.Get(fullStageId)!.CostToSkip) ResourcesUtil.Instance.SubCost(cost);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            RewardLists.ShowToastRewards(answer.FullReward);
            skipped();
        }, refused);

    /// <summary>An advert was watched: the gold of the latest victory is paid several times.</summary>
    public static void WatchAdsReward(int fullStageId, bool isSkipAds, Action<FullReward> multiplied) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_WATCH_ADS_REWARD, new UnknownOutbound().PutInt(fullStageId).PutBool(isSkipAds),
        answer => StageAdverts.Gold.Settle(answer.FullReward, multiplied));

    /// <summary>The same for the experience of those who fought.</summary>
    public static void WatchAdsExp(int fullStageId, List<int> heroes, bool isSkipAds, Action<FullReward> multiplied) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, new UnknownOutbound().PutInt(fullStageId).PutIntList(heroes).PutBool(isSkipAds),
        answer => StageAdverts.Experience.Settle(answer.FullReward, multiplied));

    public static void LoseCampaign(CompleteCampaignMessage result, Action lost, Action refused) =>
        Requests.Ask(result.Land.Lose!.Value, new UnknownOutbound().PutJson(result), lost, refused);

    /// <param name="rewardIndex">Which of the rewards for the stars of that map.</param>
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

    /// <summary>All that winning with the land's hero has earned.</summary>
    public static void ClaimBonusReward(Land land, Action claimed, Action refused) =>
        Requests.Ask<FullRewardInbound>(land.ClaimBonus!.Value, new UnknownOutbound(), answer =>
        {
            land.Player?.ClaimBonusReward();
            ShopHandler.Receive(answer.FullReward);
            claimed();
        }, refused);

    /// <summary>What the hero has just found in a stage; the fight goes on meanwhile.</summary>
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

    /// <summary>Pays for another life in the battle that runs.</summary>
    /// <param name="isWatchAds">With an advert.</param>
    public static void ReviveCampaign(LandStage stage, bool isWatchAds, bool isSkipAds, Action revived, Action refused) => Requests.Ask(
        stage.Land.Revive!.Value, new UnknownOutbound().PutInt(stage.Id).PutBool(isWatchAds).PutBool(isSkipAds), () =>
        {
            if (isWatchAds) ResourcesUtil.Instance.CountAdvert();
            else ResourcesUtil.Instance.SubCost(stage.Land.Config.ReviveConfig.CostRevive);
            revived();
        }, refused);
}
