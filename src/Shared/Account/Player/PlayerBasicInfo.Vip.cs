namespace Eightfold;

/// <summary>The two VIP ladders of the account: by spending, and by adverts watched.</summary>
public sealed partial class PlayerBasicInfo
{
    /// <summary>The state of a reward that is no more to be had.</summary>
    public const int Claimed = 2;

    /// <summary>The first level of the spending ladder with a reward every day.</summary>
    private const int FirstDailyLevel = 5;

    public bool CanClaimVipReward(int level) => CanClaim(VipRewardStates, level, VipLevel);

    public bool CanClaimVipIAAReward(int level) => CanClaim(VipIaaRewardStates, level, VipIaaLevel);

    public bool CanClaimVipIAPDailyReward(int level) => CanClaim(VipIapDailyRewardStates, level, VipLevel);

    public bool CanClaimAnyVipReward() => Enumerable.Range(1, VipLevel).Any(CanClaimVipReward);

    public bool CanClaimAnyVipIAAReward() => Enumerable.Range(1, VipIaaLevel).Any(CanClaimVipIAAReward);

    /// <summary>Those of the levels below are not handed out any more.</summary>
    public bool CanClaimAnyVipIAPDailyReward() => VipLevel >= FirstDailyLevel && CanClaimVipIAPDailyReward(VipLevel);

    public bool IsVipRewardClaimed(int level) => VipRewardStates.GetValueOrDefault(level) == Claimed;

    public bool IsVipIAARewardClaimed(int level) => VipIaaRewardStates.GetValueOrDefault(level) == Claimed;

    public void ClaimVipFirstReward(int level) => VipRewardStates[level] = Claimed;

    public void ClaimVipIAAFirstReward(int level) => VipIaaRewardStates[level] = Claimed;

    public void ClaimVipIAPDailyReward(int level) => VipIapDailyRewardStates[level] = Claimed;

    public void ChangeShowVipStatus() => IsShowVip = !IsShowVip;

    public void ChangeShowVipIaaStatus() => IsShowVipIaa = !IsShowVipIaa;

    private static bool CanClaim(Dictionary<int, int> states, int level, int reached) =>
        level <= reached && states.GetValueOrDefault(level) != Claimed;
}
