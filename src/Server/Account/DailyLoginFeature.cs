namespace Eightfold.Server;

/// <summary>A reward for every day on which the player comes; after the last one it begins anew. Who was missed finds another one.</summary>
public sealed class DailyLoginFeature : Feature
{
    public DailyLoginFeature()
    {
        Sends<PlayerDailyLogin>(PlayerDataType.DAILY_LOGIN);
        On(OpCode.DAILY_REWARD_CLAIM, Claim);
        On(OpCode.WELCOME_BACK_CLAIM_REWARD, request =>
        {
            if (!request.Account.Info.IsCanClaimWelcomeBackReward) return LogicCode.INVALID_INPUT_DATA;
            request.Account.Info.IsCanClaimWelcomeBackReward = false;
            request.Answer.PutJson(Server.Rewards.Grant(request.Account, Missed.Rewards));
            return LogicCode.SUCCESS;
        });
    }

    /// <summary>For so many days away.</summary>
    private RewardStep Missed => Server.Rules(Loaders.WelcomeBackData).Steps[0];

    private List<RewardStep> Days => Server.Rules(Loaders.DailyRewardData).Steps;

    protected internal override void BeginDay(Account account)
    {
        var daily = account.Get<PlayerDailyLogin>();
        if (!daily.IsOpen) daily.LandMark = (daily.LandMark + 1) % Days.Count;
        daily.IsOpen = true;
        // A new account wasn't away.
        var (missed, info) = (Missed.Required, account.Info);
        info.IsCanClaimWelcomeBackReward |= account.Get<LastDay>().Passed >= missed && Server.Now - info.CreatedTime >= missed * TimeHelper.SecondsInDay;
    }

    private LogicCode Claim(Request request)
    {
        var (isWatchAd, daily) = (request.Body.GetBool(), request.Account.Get<PlayerDailyLogin>());
        if (!daily.IsOpen || Days.ElementAtOrDefault(daily.LandMark) is not { } today) return LogicCode.INVALID_INPUT_DATA;
        daily.IsOpen = false;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, isWatchAd ? [.. today.Rewards, .. today.Premium] : today.Rewards));
        if (isWatchAd) Server.Treasury.CountAdvert(request.Account);
        return LogicCode.SUCCESS;
    }
}
