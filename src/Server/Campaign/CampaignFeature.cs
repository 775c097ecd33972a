namespace Eightfold.Server;

/// <summary>What the stages of the campaign have to give beside their battles.</summary>
public sealed class CampaignFeature : Feature
{
    private const int Stars = (1 << UtilityGame.MAX_STAR_OF_STAGE) - 1;

    public CampaignFeature()
    {
        On(OpCode.CAMPAIGN_SKIP, Skip);
        foreach (var land in (Land[])[Land.Campaign, .. Land.All])
        {
            On(land.ClaimStars, request => ClaimStars(request, land));
            if (land.ClaimBonus is { } claimBonus) On(claimBonus, request => ClaimBonus(request, land));
        }
        On(OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, ClaimHidden);
    }

    protected internal override void BeginDay(Account account)
    {
        var campaign = account.Get<PlayerCampaign>();
        (campaign.TimeWatchAds, campaign.CurrentCountAdsReward, campaign.CurrentCountAdsEXP) = (0, 0, 0);
        foreach (var land in Land.OfHeroes) land.Packs!.BeginDay(Server.BuyerOf(account));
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
        var spoils = StageCampaignRewardData.Find(stage, request.Body.GetInt(), Server.Book).StageReward;
        var earned = Spoils.CombineExpHero([.. spoils, .. Server.Feature<EventGameFeature>().Find(account, stage)], heroes);
        HeroTraining.Teach(earned, Server.BuyerOf(account));
        request.Answer.PutJson(Server.Rewards.Grant(account, Spoils.Raise(Resource.Combine(earned), account.Info, Server.Book)));
        return LogicCode.SUCCESS;
    }

    private LogicCode ClaimStars(Request request, Land land)
    {
        var (player, map, index) = (Server.BuyerOf(request.Account), request.Body.GetShort(), request.Body.GetByte());
        var (record, tiers) = (land.RecordOf(request.Account), land.RewardsFor(player).GetMapStarReward(map));
        var isEarned = land.IsOpenNow(player) && index < tiers.Count && CampaignHelper.GetTotalStar(record.CampaignProcess, map) >= tiers[index].StarRequired
            && !record.RewardsClaimed.IsClaimed(map, index);
        if (isEarned)
        {
            record.RewardsClaimed.Claim(map, index);
            request.Answer.PutJson(Server.Rewards.Grant(request.Account, tiers[index].RewardList).Items);
        }
        request.Answer.PutShort(map);
        request.Answer.PutByte(index);
        return isEarned ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;
    }

    /// <summary>All that winning with the land's hero has earned by now.</summary>
    private LogicCode ClaimBonus(Request request, Land land)
    {
        var ready = land.BonusReadyFor(Server.BuyerOf(request.Account)).SelectMany(step => step.Rewards).ToList();
        if (ready.Count == 0) return LogicCode.INVALID_INPUT_DATA;
        ((PlayerLand)land.RecordOf(request.Account)).ClaimBonusReward();
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, ready));
        return LogicCode.SUCCESS;
    }

    /// <summary>Once in each stage that hides something.</summary>
    private LogicCode ClaimHidden(Request request)
    {
        var (stage, campaign) = (request.Body.GetInt(), request.Account.Get<PlayerCampaign>());
        if (Server.TryRules(Loaders.StageReward, stage) is not { HiddenReward: { Count: > 0 } hidden }
            || !Land.Campaign.IsOpen(Server.BuyerOf(request.Account), stage)
            || campaign.IsHaveItemHidden(stage))
            return LogicCode.INVALID_INPUT_DATA;
        campaign.AddHiddenReward(stage);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, hidden));
        request.Answer.PutInt(stage);
        return LogicCode.SUCCESS;
    }
}
