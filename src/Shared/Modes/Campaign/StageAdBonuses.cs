namespace Eightfold;

/// <summary>
/// Ads that multiply the gold or the experience of a victory. Their number per day is limited. The multiplier grows
/// with each ad on the same day.
/// </summary>
public static class StageAdBonuses
{
    public static readonly AdBonus Gold = Create(OpCode.CAMPAIGN_WATCH_ADS_REWARD,
        static item => item is { Type: ResourceType.Money, Id: (int)MoneyType.Gold },
        static (campaign, rules) => campaign.CanMultiplyGold(rules) ? rules.GetGoldMultiplier(campaign.GoldAdsWatched) : 1,
        static campaign => campaign.GoldAdsWatched++);

    public static readonly AdBonus Experience = Create(OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, static item => item.Type == ResourceType.HeroExp,
        static (campaign, rules) => campaign.CanMultiplyExp(rules) ? rules.GetExpMultiplier(campaign.ExpAdsWatched) : 1,
        static campaign => campaign.ExpAdsWatched++);

    private static AdBonus Create(OpCode opCode, Predicate<Resource> filter, Func<PlayerCampaign, StageResultAdsData, int> factor,
        Action<PlayerCampaign> count) =>
        new(opCode, filter)
        {
            ReadPlace = static body => new BattlePlace(body.GetInt()),
            GetMultiplier = (player, _) => factor(player.Account.Get<PlayerCampaign>(), player.Rules.Get(AssetPaths.StageResultAdMultipliers)),
            CountAd = account => count(account.Get<PlayerCampaign>()),
        };
}
