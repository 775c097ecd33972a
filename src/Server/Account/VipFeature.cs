namespace Eightfold.Server;

/// <summary>Rewards of the two VIP tracks, and whether others see the player's VIP level.</summary>
public sealed class VipFeature : Feature
{
    public VipFeature()
    {
        On(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, request => Claim(
            request, Loaders.VipData, (info, level) => info.CanClaimVipReward(level), row => row.FirstTime, info => info.VipRewardStates));
        On(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, request => Claim(
            request, Loaders.VipIaaData, (info, level) => info.CanClaimVipIAAReward(level), row => row.FirstTime, info => info.VipIaaRewardStates));
        On(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, request => Claim(
            request, Loaders.VipData, (info, level) => level == info.VipLevel && info.CanClaimVipIAPDailyReward(level),
            row => row.Daily, info => info.VipIapDailyRewardStates));
        On(OpCode.VIP_CHANGE_DISPLAY_STATUS, request => Show(request, (info, isShown) => info.IsShowVip = isShown));
        On(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, request => Show(request, (info, isShown) => info.IsShowVipIaa = isShown));
    }

    protected internal override void BeginDay(Account account) => account.Info.UpdateVipBenefits(Server.Book);

    private LogicCode Claim(
        Request request, Loader<VipData> ladder, Func<PlayerBasicInfo, int, bool> canClaim, Func<VipRewards, List<Resource>> rewardsOf,
        Func<PlayerBasicInfo, Dictionary<int, int>> statesOf)
    {
        var level = request.Body.GetInt();
        var info = request.Account.Info;
        if (Server.Rules(ladder).GetRewards(level) is not { } row || rewardsOf(row) is not { Count: > 0 } rewards || !canClaim(info, level))
            return LogicCode.INVALID_INPUT_DATA;
        statesOf(info)[level] = PlayerBasicInfo.ClaimedState;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, rewards));
        request.Answer.PutInt(level);
        return LogicCode.SUCCESS;
    }

    private static LogicCode Show(Request request, Action<PlayerBasicInfo, bool> show)
    {
        show(request.Account.Info, request.Body.GetBool());
        return LogicCode.SUCCESS;
    }
}
