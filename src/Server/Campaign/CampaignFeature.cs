namespace Eightfold.Server;

/// <summary>What the stages of the campaign have to give beside their battles.</summary>
public sealed class CampaignFeature : Feature
{
    private const int Stars = (1 << UtilityGame.MAX_STAR_OF_STAGE) - 1;

    public CampaignFeature()
    {
        On(OpCode.CAMPAIGN_SKIP, Skip);
        On(Land.Campaign.ClaimStars, request => ClaimStars(request, Land.Campaign, request.Account.Get<PlayerCampaign>(), request.Account.Info.Server));
        foreach (var land in Land.OfHeroes) On(land.ClaimStars, request => ClaimStars(request, land, SeasonFeature.LandOf(request.Account, land), request.Account.Info.Server));
        foreach (var land in Land.All)
            if (land.Event is { } live)
                On(land.ClaimStars, request =>
                {
                    var (standing, now) = Server.Feature<LiveEventFeature>().Find(request.Account, live);
                    return ClaimStars(request, land, standing as IStarRecord, standing is null ? 0 : now.Run.DataId);
                });
        On(OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, ClaimHidden);
    }

    protected internal override void BeginDay(Account account)
    {
        var campaign = account.Get<PlayerCampaign>();
        (campaign.TimeWatchAds, campaign.CurrentCountAdsReward, campaign.CurrentCountAdsEXP) = (0, 0, 0);
    }

    /// <summary>Only what was done as well as can be needn't be done again.</summary>
    private LogicCode Skip(Request request)
    {
        var (account, stage) = (request.Account, request.Body.GetInt());
        var heroes = request.Body.GetIntList();
        if (Server.TryRules(Loaders.StageReward, stage) is not { } rules) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        if (account.Get<PlayerCampaign>().CampaignProcess.GetValueOrDefault(stage) != Stars || heroes.Count == 0 || !account.Heroes.IsTeam(heroes))
            return LogicCode.INVALID_INPUT_DATA;
        if (!Server.Treasury.TryPay(account, rules.CostToSkip)) return LogicCode.NOT_ENOUGH_RESOURCES;
        request.Answer.PutJson(Server.Rewards.Grant(account, Spoils.Raise(ResourcesUtil.CombineExpHero(StageCampaignRewardData.Find(stage, request.Body.GetInt(), Server.Book).StageReward, heroes), account.Info, Server.Book)));
        return LogicCode.SUCCESS;
    }

    /// <param name="record">Null while the land is closed.</param>
    /// <param name="tables">Which of the land's tables count.</param>
    private LogicCode ClaimStars(Request request, Land land, IStarRecord? record, int tables)
    {
        var (map, index) = (request.Body.GetShort(), request.Body.GetByte());
        var tiers = Server.Rules(land.Stars, tables).GetMapStarReward(map);
        var isEarned = record is not null && index < tiers.Count && CampaignHelper.GetTotalStar(record.CampaignProcess, map) >= tiers[index].StarRequired
            && (record.RewardsClaimed.GetValueOrDefault(map) >> index & 1) == 0;
        if (isEarned)
        {
            record!.RewardsClaimed.Claim(map, index);
            request.Answer.PutJson(Server.Rewards.Grant(request.Account, tiers[index].RewardList).Items);
        }
        request.Answer.PutShort(map);
        request.Answer.PutByte(index);
        return isEarned ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;
    }

    /// <summary>Once in each stage that hides something.</summary>
    private LogicCode ClaimHidden(Request request)
    {
        var (stage, campaign) = (request.Body.GetInt(), request.Account.Get<PlayerCampaign>());
        if (Server.TryRules(Loaders.StageReward, stage) is not { HiddenReward: { Count: > 0 } hidden } || !Land.Campaign.IsOpen(Server.BuyerOf(request.Account), stage) || campaign.IsHaveItemHidden(stage))
            return LogicCode.INVALID_INPUT_DATA;
        campaign.AddHiddenReward(stage);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, hidden));
        request.Answer.PutInt(stage);
        return LogicCode.SUCCESS;
    }
}
