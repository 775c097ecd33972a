using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Lets players into the stages of the campaign and pays for their victories.</summary>
public sealed class CampaignFeature : Feature
{
    private const int Stars = (1 << UtilityGame.MAX_STAR_OF_STAGE) - 1;

    public CampaignFeature()
    {
        On(OpCode.CAMPAIGN_STAGE_START, Begin);
        On(OpCode.CAMPAIGN_SKIP, Skip);
        On(OpCode.CAMPAIGN_STAGE_COMPLETE, Win);
        On(OpCode.CAMPAIGN_STAGE_LOSE, Lose);
        On(OpCode.CAMPAIGN_REVIVE, Revive);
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
        On(OpCode.CAMPAIGN_WATCH_ADS_REWARD, request => Multiply(request, earned => earned is { Type: TypeResources.Money, Id: (int)MoneyType.Gold }, campaign =>
            campaign.CanShowAdsReward(Server.Rules(Loaders.StageResultAds)) ? Server.Rules(Loaders.StageResultAds).GetAdsRewardMultiplier(campaign.CurrentCountAdsReward++) : 1));
        On(OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, request => Multiply(request, earned => earned.Type == TypeResources.HeroExp, campaign =>
            campaign.CanShowAdsExp(Server.Rules(Loaders.StageResultAds)) ? Server.Rules(Loaders.StageResultAds).GetAdsExpMultiplier(campaign.CurrentCountAdsEXP++) : 1));
    }

    protected internal override void BeginDay(Account account)
    {
        var campaign = account.Get<PlayerCampaign>();
        (campaign.TimeWatchAds, campaign.CurrentCountAdsReward, campaign.CurrentCountAdsEXP) = (0, 0, 0);
    }

    private LogicCode Begin(Request request)
    {
        var (stage, isWatchAds) = (request.Body.GetInt(), request.Body.GetBool());
        var refusal = Admit(request.Account, stage, isWatchAds);
        var battle = request.Account.Get<CampaignBattle>();
        if (refusal == LogicCode.SUCCESS) (battle.Id, battle.StageId, battle.Revives) = (battle.Id + 1, stage, 0);
        request.Answer.PutLong(battle.Id);
        request.Answer.PutBool(isWatchAds);
        return refusal;
    }

    /// <param name="isWatchAds">Then the advert has paid.</param>
    private LogicCode Admit(Account account, int stage, bool isWatchAds)
    {
        if (Server.TryRules(Loaders.StageReward, stage) is not { } rules) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        var campaign = account.Get<PlayerCampaign>();
        if (!IsOpen(campaign, stage)) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        if (isWatchAds)
        {
            if (!IsBuffOffered(campaign)) return LogicCode.INVALID_INPUT_DATA;
            campaign.TimeWatchAds++;
            Server.Treasury.CountAdvert(account);
            return LogicCode.SUCCESS;
        }
        return Server.Treasury.TryPay(account, campaign.EntryTo(rules)) ? LogicCode.SUCCESS : LogicCode.NOT_ENOUGH_RESOURCES;
    }

    private bool IsBuffOffered(PlayerCampaign campaign) => Server.Rules(Loaders.BuffCardConfigData).IsOffered(campaign)
        && EventCalendar.Of(Server).GetEventTime(GameEventType.EVENT_ADS_BUFF_POWER_CAMPAIGN) is { } run && run.EndTime > Server.Now;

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

    private bool IsOpen(PlayerCampaign campaign, int stage)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(stage);
        return new LandProgress(Server.Rules(Loaders.CampaignConfig), campaign.Stage, campaign.CampaignProcess).IsUnlocked(map, number, difficulty);
    }

    private LogicCode Win(Request request)
    {
        var (account, result) = (request.Account, request.Body.GetJson<CompleteCampaignMessage>());
        var mask = result.StarBitMask & Stars;
        if (mask == 0 || !TryEnd(account, result)) return LogicCode.INVALID_INPUT_DATA;
        var campaign = account.Get<PlayerCampaign>();
        var isFirst = !campaign.IsPassStage(result.StageId);
        campaign.AddCompleteCampaign(result.StageId, mask);
        PiggyBank.Save(Server.BuyerOf(account), result.StageId);
        Server.Count(account, QuestType.CAMPAIGN_WIN);
        if (isFirst) Server.Count(account, QuestType.CAMPAIGN_PASS_STAGE, target: result.StageId);
        foreach (var hero in result.ListHero) Server.Count(account, QuestType.HERO_CAPAIGN_WIN, target: hero);
        var promised = StageCampaignRewardData.Find(result.StageId, result.DataId, Server.Book).Spoils(isFirst, account.Heroes);
        var reward = Server.Rewards.Grant(account, Spoils.Raise(ResourcesUtil.CombineExpHero(promised, result.ListHero), account.Info, Server.Book));
        var battle = account.Get<CampaignBattle>();
        (battle.WonStage, battle.Won) = (result.StageId, reward.Rewards);
        request.Answer.PutJson(reward);
        return LogicCode.SUCCESS;
    }

    /// <summary>An advert pays a part of the latest spoils once more, or several times, but each part only once.</summary>
    private LogicCode Multiply(Request request, Predicate<Resource> part, Func<PlayerCampaign, int> multiplier)
    {
        var battle = request.Account.Get<CampaignBattle>();
        var earned = battle.Won.FindAll(part);
        if (battle.WonStage != request.Body.GetInt() || earned.Count == 0) return LogicCode.INVALID_INPUT_DATA;
        var more = multiplier(request.Account.Get<PlayerCampaign>()) - 1;
        if (more < 1) return LogicCode.INVALID_INPUT_DATA;
        battle.Won.RemoveAll(part);
        Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, earned.Select(reward => new Resource(reward.Type, reward.Id, reward.Value * more))));
        return LogicCode.SUCCESS;
    }

    private LogicCode Lose(Request request) =>
        TryEnd(request.Account, request.Body.GetJson<CompleteCampaignMessage>()) ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA;

    private LogicCode Revive(Request request)
    {
        var (battle, rules) = (request.Account.Get<CampaignBattle>(), Server.Rules(Loaders.CampaignConfig).ReviveConfig);
        if (battle.StageId != request.Body.GetInt() || battle.Revives >= rules.ReviveLimit) return LogicCode.INVALID_INPUT_DATA;
        if (request.Body.GetBool()) Server.Treasury.CountAdvert(request.Account);
        else if (!Server.Treasury.TryPay(request.Account, rules.CostRevive)) return LogicCode.NOT_ENOUGH_RESOURCES;
        battle.Revives++;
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
        if (Server.TryRules(Loaders.StageReward, stage) is not { HiddenReward: { Count: > 0 } hidden } || !IsOpen(campaign, stage) || campaign.IsHaveItemHidden(stage))
            return LogicCode.INVALID_INPUT_DATA;
        campaign.AddHiddenReward(stage);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, hidden));
        request.Answer.PutInt(stage);
        return LogicCode.SUCCESS;
    }

    /// <summary>Counts what was done in the battle that was begun last; it ends once.</summary>
    private bool TryEnd(Account account, CompleteCampaignMessage result)
    {
        var battle = account.Get<CampaignBattle>();
        if (result.StageId == 0 || battle.StageId != result.StageId || !account.Heroes.IsTeam(result.ListHero)) return false;
        battle.StageId = 0;
        Deeds.Count(Server, account, result.EnemyKilled, result.HighestCombo, result.InGameStatisticsMessage);
        if (result.EnemyKilled.Values.Sum() is > 0 and var killed) Server.Count(account, QuestType.CAMPAIGN_KILL_ENEMY, killed);
        foreach (var hero in result.ListHero) Server.Count(account, QuestType.HERO_USE_CAMPAIGN, target: hero);
        return true;
    }

    /// <summary>The battle that the player was let into last.</summary>
    [StoredAs("CampaignBattle")]
    private sealed class CampaignBattle
    {
        [JsonProperty("0")]
        public long Id { get; set; }

        /// <summary>0 once it is over.</summary>
        [JsonProperty("1")]
        public int StageId { get; set; }

        /// <summary>Paid for in this battle.</summary>
        [JsonProperty("2")]
        public int Revives { get; set; }

        /// <summary>The stage that was won last, and what of its spoils can still be multiplied.</summary>
        [JsonProperty("3")]
        public int WonStage { get; set; }

        [JsonProperty("4")]
        public List<Resource> Won { get; set; } = [];
    }
}
