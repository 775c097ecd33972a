namespace Eightfold;

/// <summary>Requests to the server about hero training.</summary>
public static class TrainingHandler
{
    private static PlayerTraining Trained => DataAccountPlayer.PlayerCampaign!.PlayerTraining;

    /// <summary>Starts the training of a hero at a stage. The rewards earned so far are claimed first.</summary>
    public static void Bind(int heroId, int stage) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_TRAIN_BIND, new UnknownOutbound().PutByte(heroId).PutInt(stage), answer => Begin(heroId, stage, answer.FullReward));

    /// <param name="isWatchAds">Whether the player watches an ad, which doubles the rewards.</param>
    /// <param name="isSkipAds">Whether the player has bought the right to skip ads.</param>
    public static void Claim(bool isWatchAds, bool isSkipAds) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_TRAIN_CLAIM, new UnknownOutbound().PutBool(isWatchAds).PutBool(isSkipAds), answer =>
        {
            if (isWatchAds) ResourcesUtil.Instance.CountAdvert();
            Begin(Trained.HeroId, Trained.StageId, answer.FullReward);
        });

    private static void Begin(int heroId, int stage, FullReward earned)
    {
        ResourcesUtil.Instance.AddFullReward(earned);
        // A level-up has its own popup, which replaces the toast.
        if (!PopupManager_uGUI.Instance.HaveAnyQueuePopup()) RewardLists.ShowToastRewards(earned);
        Trained.Begin(heroId, stage, DataAccountPlayer.Rules);
        AccountSignals.ChangeTrainingInfo.Post();
    }
}
