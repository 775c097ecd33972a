namespace Eightfold.Server;

/// <summary>
/// Grants the rewards for the two kinds of VIP levels, which players raise by purchases and by watching ads. Also
/// changes whether other players see the VIP level.
/// </summary>
public sealed class VipFeature : Feature
{
    /// <summary>Reward for reaching a VIP level by purchases.</summary>
    private static readonly VipReward PurchaseLevelReward = new()
    {
        Levels = AssetPaths.VipData,
        CanClaim = (info, level) => info.CanClaimVipReward(level),
        RewardsOf = level => level.OneTime,
        ClaimStatesOf = info => info.VipRewardStates,
    };

    /// <summary>Reward for reaching a VIP level by watching ads.</summary>
    private static readonly VipReward AdLevelReward = new()
    {
        Levels = AssetPaths.VipIaaData,
        CanClaim = (info, level) => info.CanClaimVipIAAReward(level),
        RewardsOf = level => level.OneTime,
        ClaimStatesOf = info => info.VipIaaRewardStates,
    };

    /// <summary>Daily reward of the current VIP level by purchases.</summary>
    private static readonly VipReward DailyReward = new()
    {
        Levels = AssetPaths.VipData,
        CanClaim = (info, level) => level == info.VipLevel && info.CanClaimVipIAPDailyReward(level),
        RewardsOf = level => level.Daily,
        ClaimStatesOf = info => info.VipIapDailyRewardStates,
    };

    public VipFeature()
    {
        On(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, request => Claim(request, PurchaseLevelReward));
        On(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, request => Claim(request, AdLevelReward));
        On(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, request => Claim(request, DailyReward));
        On(OpCode.VIP_CHANGE_DISPLAY_STATUS, request => ChangeVisibility(request, (info, isShown) => info.IsVipVisible = isShown));
        On(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, request => ChangeVisibility(request, (info, isShown) => info.IsVipIaaVisible = isShown));
    }

    protected internal override void BeginDay(Account account) => account.Info.UpdateVipBenefits(Server.RuleBook);

    private LogicCode Claim(Request request, VipReward reward)
    {
        var (info, level) = (request.Account.Info, request.Body.GetInt());
        if (Server.GetTable(reward.Levels).GetRewards(level) is not { } row || reward.RewardsOf(row) is not { Count: > 0 } resources
            || !reward.CanClaim(info, level))
            return LogicCode.INVALID_INPUT_DATA;
        reward.ClaimStatesOf(info)[level] = PlayerBasicInfo.ClaimedState;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, resources));
        request.Answer.PutInt(level);
        return LogicCode.SUCCESS;
    }

    private static LogicCode ChangeVisibility(Request request, Action<PlayerBasicInfo, bool> setVisibility)
    {
        setVisibility(request.Account.Info, request.Body.GetBool());
        return LogicCode.SUCCESS;
    }

    /// <summary>A kind of VIP reward. Players claim it separately for each VIP level.</summary>
    private sealed record VipReward
    {
        public required AssetPath<VipData> Levels { get; init; }

        public required Func<PlayerBasicInfo, int, bool> CanClaim { get; init; }

        public required Func<VipRewards, List<Resource>> RewardsOf { get; init; }

        /// <summary>Returns the claim states by level, where a claimed reward is recorded.</summary>
        public required Func<PlayerBasicInfo, Dictionary<int, int>> ClaimStatesOf { get; init; }
    }
}
