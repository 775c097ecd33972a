namespace Eightfold;

/// <summary>Claims the reward for players who return after a long absence.</summary>
public static class WelcomeBackHandler
{
    public static void ClaimReward(Action<FullReward> claimed) =>
        Requests.Ask<FullRewardInbound>(OpCode.WELCOME_BACK_CLAIM_REWARD, onSuccess: answer =>
        {
            DataAccountPlayer.Account.Info.CanClaimWelcomeBackReward = false;
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            claimed(answer.FullReward);
        });
}
