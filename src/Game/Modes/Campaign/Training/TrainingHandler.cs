namespace Eightfold;

/// <summary>Requests to the server about hero training.</summary>
public static class TrainingHandler
{
    private static PlayerTraining CurrentTraining => DataAccountPlayer.PlayerCampaign!.PlayerTraining;

    /// <summary>Starts the training of a hero at a stage. The rewards earned so far are claimed first.</summary>
    public static void StartTraining(int heroId, int fullStageId) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_TRAIN_BIND, new OutboundBuilder().PutByte(heroId).PutInt(fullStageId), answer =>
            RestartTraining(heroId, fullStageId, answer.FullReward));

    /// <param name="hasWatchedAd">Whether the player has watched an ad, which doubles the rewards.</param>
    /// <param name="isAdSkipped">Whether the ad was skipped, because the player has paid for that.</param>
    public static void Claim(bool hasWatchedAd, bool isAdSkipped) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_TRAIN_CLAIM, new OutboundBuilder().PutBool(hasWatchedAd).PutBool(isAdSkipped), answer =>
        {
            if (hasWatchedAd) ResourcesUtil.Instance.HandleWatchedAd();
            RestartTraining(CurrentTraining.HeroId, CurrentTraining.StageId, answer.FullReward);
        });

    private static void RestartTraining(int heroId, int fullStageId, FullReward earned)
    {
        ResourcesUtil.Instance.AddFullReward(earned);
        // A level-up has its own popup, which replaces the toast.
        if (!PopupManager.Instance.HasQueuedPopups()) RewardHelper.ShowToastRewards(earned);
        CurrentTraining.Begin(heroId, fullStageId, DataAccountPlayer.Rules);
        AccountSignals.TrainingChanged.Post();
    }
}
