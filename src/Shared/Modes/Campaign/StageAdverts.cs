/*
 * Defines the gold and experience adverts as Encore objects: the fields supply the resource
 * filter, factor and counter, and Of adds the lookups they share.
 */
namespace Eightfold;

/// <summary>Adverts that pay the gold of a stage again, or its experience: so many in a day, and the more of them, the more.</summary>
public static class StageAdverts
{
    /// <summary>
    /// The factor depends on the counter that Count raises, so counting first would select the next
    /// advert's multiplier. It is 1 when CanShowAdsReward refuses.
    /// </summary>
    public static readonly Encore Gold = Of(OpCode.CAMPAIGN_WATCH_ADS_REWARD, static earned => earned is { Type: TypeResources.Money, Id: (int)MoneyType.Gold },
        static (campaign, rules) => campaign.CanShowAdsReward(rules) ? rules.GetAdsRewardMultiplier(campaign.CurrentCountAdsReward) : 1,
        static campaign => campaign.CurrentCountAdsReward++);

    /// <summary>
    /// Has its own counter, apart from gold's, and accepts HeroExp of any id.
    /// </summary>
    public static readonly Encore Experience = Of(OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, static earned => earned.Type == TypeResources.HeroExp,
        static (campaign, rules) => campaign.CanShowAdsExp(rules) ? rules.GetAdsExpMultiplier(campaign.CurrentCountAdsEXP) : 1,
        static campaign => campaign.CurrentCountAdsEXP++);

    /// <summary>
    /// Looks up the campaign and table on each call, so the static fields hold no player's state.
    /// </summary>
    private static Encore Of(OpCode opCode, Predicate<Resource> part, Func<PlayerCampaign, StageResultAdsData, int> times, Action<PlayerCampaign> count) =>
        new(opCode, part)
        {
            Read = static body => new BattlePlace(body.GetInt()),
            Times = (player, _) => times(player.Account.Get<PlayerCampaign>(), player.Rules.Get(Loaders.StageResultAds)),
            Count = account => count(account.Get<PlayerCampaign>()),
        };
}
