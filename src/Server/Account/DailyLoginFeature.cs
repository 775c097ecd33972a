namespace Eightfold.Server;

/// <summary>Daily login rewards, which repeat after the last one, and a welcome-back reward after a longer absence.</summary>
public sealed class DailyLoginFeature : Feature
{
    public DailyLoginFeature()
    {
        RegisterPart<PlayerDailyLogin>(PlayerDataType.DAILY_LOGIN);
        On(OpCode.DAILY_REWARD_CLAIM, Claim);
        On(OpCode.WELCOME_BACK_CLAIM_REWARD, request =>
        {
            if (!request.Account.Info.CanClaimWelcomeBackReward) return LogicCode.INVALID_INPUT_DATA;
            request.Account.Info.CanClaimWelcomeBackReward = false;
            request.Answer.PutJson(Server.Rewards.Grant(request.Account, WelcomeBackReward.Rewards));
            return LogicCode.SUCCESS;
        });
    }

    /// <summary>Welcome-back reward, and the days of absence that it requires.</summary>
    private RewardStep WelcomeBackReward => Server.GetTable(AssetPaths.WelcomeBackData).Steps[0];

    private List<RewardStep> DailyRewards => Server.GetTable(AssetPaths.DailyRewards).Steps;

    protected internal override void BeginDay(Account account)
    {
        var daily = account.Get<PlayerDailyLogin>();
        if (!daily.HasUnclaimedReward) daily.ClaimedCount = (daily.ClaimedCount + 1) % DailyRewards.Count;
        daily.HasUnclaimedReward = true;
        // For a new account, the days passed are counted from 1970. Therefore, the age of the account is checked, too.
        var (requiredDays, info) = (WelcomeBackReward.RequiredAmount, account.Info);
        info.CanClaimWelcomeBackReward |= account.Get<LastDay>().DaysPassed >= requiredDays
            && Server.Now - info.CreatedTime >= requiredDays * TimeHelper.SecondsInDay;
    }

    private LogicCode Claim(Request request)
    {
        var (isAdWatched, daily) = (request.Body.GetBool(), request.Account.Get<PlayerDailyLogin>());
        if (!daily.HasUnclaimedReward || DailyRewards.ElementAtOrDefault(daily.ClaimedCount) is not { } today) return LogicCode.INVALID_INPUT_DATA;
        daily.HasUnclaimedReward = false;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, isAdWatched ? [.. today.Rewards, .. today.PremiumRewards] : today.Rewards));
        if (isAdWatched) Server.Treasury.CountAd(request.Account);
        return LogicCode.SUCCESS;
    }
}
