namespace Eightfold;

/// <summary>The account's two VIP level tracks: by in-app purchases (IAP), and by in-app ads watched (IAA).</summary>
public sealed partial class PlayerBasicInfo
{
    /// <summary>State of a claimed reward. Any other value means unclaimed.</summary>
    public const int ClaimedState = 2;

    /// <summary>Lowest VIP level by purchases that has a daily reward.</summary>
    private const int FirstDailyRewardLevel = 5;

    public bool CanClaimVipReward(int level) => CanClaim(VipRewardStates, level, VipLevel);

    public bool CanClaimVipIAAReward(int level) => CanClaim(VipIaaRewardStates, level, VipIaaLevel);

    public bool CanClaimVipIAPDailyReward(int level) => CanClaim(VipIapDailyRewardStates, level, VipLevel);

    public bool CanClaimAnyVipReward() => Enumerable.Range(1, VipLevel).Any(CanClaimVipReward);

    public bool CanClaimAnyVipIAAReward() => Enumerable.Range(1, VipIaaLevel).Any(CanClaimVipIAAReward);

    /// <summary>Whether today's reward of the current VIP level can be claimed. Lower levels no longer give a daily reward.</summary>
    public bool CanClaimTodaysVipReward() => VipLevel >= FirstDailyRewardLevel && CanClaimVipIAPDailyReward(VipLevel);

    public bool IsVipRewardClaimed(int level) => VipRewardStates.GetValueOrDefault(level) == ClaimedState;

    public bool IsVipIAARewardClaimed(int level) => VipIaaRewardStates.GetValueOrDefault(level) == ClaimedState;

    public void ClaimVipReward(int level) => VipRewardStates[level] = ClaimedState;

    public void ClaimVipIAAReward(int level) => VipIaaRewardStates[level] = ClaimedState;

    public void ClaimVipIAPDailyReward(int level) => VipIapDailyRewardStates[level] = ClaimedState;

    public void ToggleVipVisibility() => IsVipVisible = !IsVipVisible;

    public void ToggleVipIaaVisibility() => IsVipIaaVisible = !IsVipIaaVisible;

    private static bool CanClaim(Dictionary<int, int> states, int level, int currentLevel) =>
        level <= currentLevel && states.GetValueOrDefault(level) != ClaimedState;
}
