namespace Eightfold;

/// <summary>Sends heroes to train, and fetches what they have earned.</summary>
public static class TrainingHandler
{
    private static PlayerTraining Trained => DataAccountPlayer.PlayerCampaign!.PlayerTraining;

    /// <summary>Who trained until now comes home with what he has.</summary>
    public static void Bind(int heroId, int stage) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_TRAIN_BIND, new UnknownOutbound().PutByte(heroId).PutInt(stage), answer => Begin(heroId, stage, answer.FullReward));

    /// <param name="isWatchAds">A video doubles it.</param>
    /// <param name="isSkipAds">Whoever has bought that needn't watch it.</param>
    public static void Claim(bool isWatchAds, bool isSkipAds) => Requests.Ask<FullRewardInbound>(
        OpCode.CAMPAIGN_TRAIN_CLAIM, new UnknownOutbound().PutBool(isWatchAds).PutBool(isSkipAds), answer =>
        {
            if (isWatchAds) ResourcesUtil.Instance.CountAdvert();
            Begin(Trained.HeroId, Trained.StageId, answer.FullReward);
        });

    private static void Begin(int heroId, int stage, FullReward earned)
    {
        ResourcesUtil.Instance.AddFullReward(earned);
        // Who has reached a level says that himself.
        if (!PopupManager_uGUI.Instance.HaveAnyQueuePopup()) RewardLists.ShowToastRewards(earned);
        Trained.Begin(heroId, stage, DataAccountPlayer.Rules);
        AccountSignals.ChangeTrainingInfo.Post();
    }
}
