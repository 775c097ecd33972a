/*
 * Hands out campaign rewards on request, without a battle. The constructor binds the star and hero
 * bonus handlers once per land, with the land captured, so that one method serves them all. Each
 * handler checks the request against the tables and the player's record, and only then takes the
 * payment or marks the claim, and grants through Server.Rewards. BeginDay clears daily counters in
 * the PlayerCampaign record, which skips and hidden rewards also consult.
 */
namespace Eightfold.Server;

/// <summary>Campaign rewards outside of battles: for skipped stages, for stars, for victories with a land's hero, and for hidden items.</summary>
public sealed class CampaignFeature : Feature
{
    public CampaignFeature()
    {
        On(OpCode.CAMPAIGN_SKIP, Skip);
        foreach (var land in (Land[])[Land.Campaign, .. Land.All])
        {
            On(land.StarRewardRequest, request => ClaimStarReward(request, land));
            // ClaimHeroBonus casts the land's record to PlayerLand, so a land may have this
            // request only if RecordOf returns that type for it.
            if (land.HeroBonusRequest is { } claimBonusRequest) On(claimBonusRequest, request => ClaimHeroBonus(request, land));
        }
        On(OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, ClaimHiddenReward);
    }

    protected internal override void BeginDay(Account account)
    {
        var campaign = account.Get<PlayerCampaign>();
        (campaign.BuffAdsWatched, campaign.GoldAdsWatched, campaign.ExpAdsWatched) = (0, 0, 0);
        // Each of the HeroLands must have a Shop: a null one would throw here.
        foreach (var land in Land.HeroLands) land.Shop!.ResetDailyLimits(Server.ContextOf(account));
    }

    /// <summary>Skips a stage and grants its rewards. Only stages with all stars can be skipped.</summary>
    private LogicCode Skip(Request request)
    {
        var (account, stageId) = (request.Account, request.Body.GetInt());
        var heroIds = request.Body.GetIntList();
        if (Server.FindTable(AssetPaths.StageDefinition, stageId) is not { } rules) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        if (account.Get<PlayerCampaign>().QuestMasks.GetValueOrDefault(stageId) != Land.AllStarsMask || heroIds.Count == 0
            || !account.Heroes.IsValidTeam(heroIds))
            return LogicCode.INVALID_INPUT_DATA;
        // Payment comes after the checks, because no step below returns a refusal that would need
        // a refund.
        if (!Server.Treasury.TryPay(account, rules.CostToSkip)) return LogicCode.NOT_ENOUGH_RESOURCES;
        // The reward variant follows the hero ids in the body, so it has to be read after them.
        var stageRewards = StageRewardVariants.Find(stageId, request.Body.GetInt(), Server.RuleBook).RepeatRewards;
        // The steps keep the order used for a campaign victory in BattleFeature: hero experience,
        // new hero bonus, combining, VIP bonus.
        var earned = VictoryRewards.AssignHeroExp([.. stageRewards, .. Server.Feature<EventGameFeature>().DrawEventBoxes(account, stageId)], heroIds);
        NewHeroBonus.Apply(earned, Server.ContextOf(account));
        request.Answer.PutJson(Server.Rewards.Grant(account, VictoryRewards.AddVipBonus(Resource.Combine(earned), account.Info, Server.RuleBook)));
        return LogicCode.SUCCESS;
    }

    private LogicCode ClaimStarReward(Request request, Land land)
    {
        var (player, mapId, tierIndex) = (Server.ContextOf(request.Account), request.Body.GetShort(), request.Body.GetByte());
        var (record, tiers) = (land.RecordOf(request.Account), land.StarRewardsFor(player).GetTiers(mapId));
        // Tiers count from 0: with 3 tiers, index 2 is the last, and index 3 fails the count check
        // before tiers[3] could throw.
        var isEarned = land.IsAvailableNow(player) && tierIndex < tiers.Count
            && CampaignHelper.GetTotalStars(record.QuestMasks, mapId) >= tiers[tierIndex].RequiredStars
            && !record.ClaimedRewardMasks.IsClaimed(mapId, tierIndex);
        if (isEarned)
        {
            // Once marked, the tier fails the IsClaimed check above, so a repeated request grants
            // nothing.
            record.ClaimedRewardMasks.Claim(mapId, tierIndex);
            request.Answer.PutJson(Server.Rewards.Grant(request.Account, tiers[tierIndex].Rewards).Equipment);
        }
        // Map and tier are written after a refusal too; only the equipment before them depends on
        // success.
        request.Answer.PutShort(mapId);
        request.Answer.PutByte(tierIndex);
        return isEarned ? LogicCode.SUCCESS : GetRefusal(land, player);
    }

    private static LogicCode GetRefusal(Land land, PlayerContext player) =>
        land.IsAvailableNow(player) ? LogicCode.INVALID_INPUT_DATA : LogicCode.EVENT_OVER;

    /// <summary>Claims all available rewards for victories with the land's hero.</summary>
    private LogicCode ClaimHeroBonus(Request request, Land land)
    {
        var player = Server.ContextOf(request.Account);
        // ToList fixes the rewards before ClaimHeroBonus runs; a lazy query would only be
        // evaluated during the grant, after the claim.
        var claimableRewards = land.ClaimableHeroBonusFor(player).SelectMany(step => step.Rewards).ToList();
        if (claimableRewards.Count == 0) return GetRefusal(land, player);
        ((PlayerLand)land.RecordOf(request.Account)).ClaimHeroBonus();
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, claimableRewards));
        return LogicCode.SUCCESS;
    }

    /// <summary>Claims the hidden reward of a stage, once for each stage.</summary>
    private LogicCode ClaimHiddenReward(Request request)
    {
        var (stageId, campaign) = (request.Body.GetInt(), request.Account.Get<PlayerCampaign>());
        // The pattern refuses an unknown stage as well as a missing or empty reward list.
        if (Server.FindTable(AssetPaths.StageDefinition, stageId) is not { HiddenRewards: { Count: > 0 } hiddenRewards }
            || !Land.Campaign.IsOpen(Server.ContextOf(request.Account), stageId)
            || campaign.HasFoundArtifact(stageId))
            return LogicCode.INVALID_INPUT_DATA;
        campaign.AddArtifactStage(stageId);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, hiddenRewards));
        request.Answer.PutInt(stageId);
        return LogicCode.SUCCESS;
    }
}
