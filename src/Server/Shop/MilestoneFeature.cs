/*
 * Pays out two reward tracks on request, one reached by account level and one by VIP points. Both
 * handlers look up the step, let PlayerShop decide whether it can be claimed, record the claim and
 * only then grant the rewards and write the answer.
 */
namespace Eightfold.Server;

/// <summary>Grants the rewards of the growth fund, and the rewards for collected VIP points.</summary>
public sealed class MilestoneFeature : Feature
{
    public MilestoneFeature()
    {
        On(OpCode.SHOP_CLAIM_GROWTH, ClaimGrowthReward);
        On(OpCode.SHOP_CLAIM_ACCUMULATE, ClaimVipPointReward);
    }

    /// <summary>Claims the reward of the growth fund for an account level.</summary>
    private LogicCode ClaimGrowthReward(Request request)
    {
        var (isPremium, level) = (request.Body.GetBool(), request.Body.GetShort());
        var shop = request.Account.Get<PlayerShop>();
        // A level without a step of its own is refused, as is one that PlayerShop rejects for the
        // chosen track and the account's current level.
        if (Server.GetTable(AssetPaths.GrowthFundRewards)[level] is not { } step || !shop.CanClaimGrowthReward(step, isPremium, request.Account.Info.Level))
            return LogicCode.INVALID_INPUT_DATA;
        shop.MarkGrowthRewardClaimed(isPremium, level);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, isPremium ? step.PremiumRewards : step.Rewards));
        request.Answer.PutBool(isPremium);
        request.Answer.PutInt(level);
        return LogicCode.SUCCESS;
    }

    /// <summary>Claims a reward for collected VIP points.</summary>
    private LogicCode ClaimVipPointReward(Request request)
    {
        var (id, shop) = (request.Body.GetByte(), request.Account.Get<PlayerShop>());
        if (Server.GetTable(AssetPaths.VipPointRewards)[id] is not { } step
            || !shop.CanClaimVipPointReward(step, request.Account.Info.GetMoney(MoneyType.VipPoint)))
            return LogicCode.INVALID_INPUT_DATA;
        // Only the id is recorded; no points are deducted here, so the total keeps counting
        // towards further steps.
        shop.ClaimedVipPointRewards.Add(id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, step.Rewards));
        request.Answer.PutInt(id);
        return LogicCode.SUCCESS;
    }
}
