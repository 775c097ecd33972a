namespace Eightfold;

/// <summary>Begins the stages of the campaign, and tells the server how they ended.</summary>
public sealed class CampaignHandler : AbstractHandler
{
    private const float RewardSeconds = 2;

    public CampaignHandler(Connector connector) : base(connector)
    {
        RegisterReceiver(OpCode.CAMPAIGN_STAGE_START, new StartCampaignInBound(), CampaignSignals.StartCampaign.Post);
        RegisterReceiver(OpCode.CAMPAIGN_STAGE_COMPLETE, new FullRewardInbound(), OnReceiveCompleteCampaignInbound);
        RegisterReceiver(OpCode.CAMPAIGN_STAGE_LOSE, new LogicCodeInBound(), answer =>
        {
            if (IsAccepted(answer)) CampaignSignals.LoseCampaign.Post();
        });
        RegisterReceiver(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, new ClaimStarRewardInbound(), OnReceiveClaimStarRewardInbound);
        RegisterReceiver(OpCode.CAMPAIGN_REVIVE, new LogicCodeInBound(), answer => CampaignSignals.ReviveCampaign.Post(answer.LogicCode));
    }

    /// <param name="isWatchAds">An advert was watched for a stronger hero.</param>
    public void StartCampaign(int fullStageId, bool isWatchAds) =>
        TryResend(OpCode.CAMPAIGN_STAGE_START, new UnknownOutbound().PutInt(fullStageId).PutBool(isWatchAds));

    public void CompleteCampaign(CompleteCampaignMessage result) => Tell(OpCode.CAMPAIGN_STAGE_COMPLETE, result);

    public void LoseCampaign(CompleteCampaignMessage result) => Tell(OpCode.CAMPAIGN_STAGE_LOSE, result);

    /// <param name="rewardIndex">Which of the rewards for the stars of that map.</param>
    public void ClaimStarReward(int fullMapId, int rewardIndex) =>
        TryResend(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, new UnknownOutbound().PutShort(fullMapId).PutByte(rewardIndex));

    /// <summary>Pays for another life in the battle that runs.</summary>
    public void ReviveCampaign(int fullStageId) =>
        TryResend(OpCode.CAMPAIGN_REVIVE, new UnknownOutbound().PutInt(fullStageId).PutBool(false).PutBool(false));

    private static void Tell(OpCode opCode, CompleteCampaignMessage result) =>
        TryResend(opCode, new UnknownOutbound().PutLongString(StringCompressor.CompressString(Json.Write(result))));

    private static void OnReceiveCompleteCampaignInbound(FullRewardInbound answer)
    {
        if (!IsAccepted(answer)) return;
        CampaignSignals.CompleteCampaign.Post(answer.FullReward);
        NetworkController.PlayerDataHandler!.GetPlayerData(PlayerDataType.STATISTICS);
    }

    private static void OnReceiveClaimStarRewardInbound(ClaimStarRewardInbound answer)
    {
        if (!answer.IsSuccess)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            return;
        }
        var rewards = Loaders.GameStarReward.Get()!.GetMapStarReward(answer.FullMapId)[answer.IndexReward].RewardList;
        DataAccountPlayer.PlayerCampaign?.ClaimStarReward(answer.FullMapId, answer.IndexReward);
        ResourcesUtil.Instance.AddRewards(rewards);
        ResourcesUtil.Instance.AddItem(answer.ListItem);
        PopupManager_uGUI.Instance.OpenToastRewards(rewards, RewardSeconds);
        CampaignSignals.CampaignClaimMapStarReward.Post(answer);
    }

    /// <summary>Nobody is left standing in a battle that is over: who closes the message is home.</summary>
    private static bool IsAccepted(AbstractLogicCode answer)
    {
        if (!answer.IsSuccess) PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode, () => ManagerModeBase.Instance?.BackMenu());
        return answer.IsSuccess;
    }
}
