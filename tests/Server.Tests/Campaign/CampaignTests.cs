/*
 * Plays campaign stages through server requests and checks access, stamina, rewards, revivals,
 * skips and star rewards. StartStage opens a battle on the server and CreateResult builds its
 * report; Win joins both and fails at once if either is refused. ChangeAccount prepares progress
 * and money without playing, and BasicInfo reads them back from the server. Stars travel as a bit
 * mask, so 7 stands for all three stars and 5 for two.
 */
namespace Eightfold.Server.Tests;

/// <summary>Access to campaign stages, their costs and rewards.</summary>
public sealed class CampaignTests : ServerTestBase
{
    /// <summary>
    /// The last two digits number the stage within its map. Dividing by 100 gives the map id 1101
    /// for the star rewards.
    /// </summary>
    private const int FirstStageId = 110101;
    private const int SecondStageId = 110102;

    private PlayerBasicInfo BasicInfo => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO);

    [Fact]
    public void VictoryIsRewardedOnceAndUnlocksNextStage()
    {
        // The second stage exists but is locked until the first is won, while an unknown id has
        // its own code.
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, StartStage(SecondStageId));
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_FOUND, StartStage(987654));
        var stamina = BasicInfo.GetMoney(MoneyType.Stamina);
        Assert.Equal(LogicCode.SUCCESS, StartStage(FirstStageId));
        // Starting the first stage costs no stamina, unlike the second one below.
        Assert.Equal(stamina, BasicInfo.GetMoney(MoneyType.Stamina));

        // A report for another stage is refused without ending the running battle, as the accepted
        // report further down shows.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, ReportResult(OpCode.CAMPAIGN_STAGE_COMPLETE, SecondStageId, stars: 7));
        var gold = BasicInfo.GetMoney(MoneyType.Gold);
        // A hero listed twice would gain experience twice.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, ReportResult(OpCode.CAMPAIGN_STAGE_COMPLETE, FirstStageId, stars: 5, heroes: [0, 0]));
        var rewards = Ask<FullRewardInbound>(OpCode.CAMPAIGN_STAGE_COMPLETE, CreateResult(FirstStageId, stars: 5)).FullReward.Resources;
        // The balance must grow by exactly the gold that the response names.
        Assert.Equal(gold + rewards.Find(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.Gold })!.Value,
            BasicInfo.GetMoney(MoneyType.Gold));
        Assert.Contains(rewards, reward => reward is { Type: ResourceType.HeroExp, Id: 0 });
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, ReportResult(OpCode.CAMPAIGN_STAGE_COMPLETE, FirstStageId, stars: 7));
        // No battle is running.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, ReportResult(OpCode.CAMPAIGN_STAGE_LOSE, stage: 0, stars: 0));
        // All reports so far carried 7 kills, but only the accepted one counts. If refused ones
        // were recorded, the number would be higher.
        Assert.Equal(7, FetchData<PlayerStatistics>(PlayerDataType.STATISTICS).KillsByEnemy[0]);

        Assert.Equal(LogicCode.SUCCESS, StartStage(SecondStageId));
        Assert.True(BasicInfo.GetMoney(MoneyType.Stamina) < stamina);
        // There are no gems yet to pay for it. The refusal doesn't use up the battle's one
        // revival, so the ad can still pay for it.
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Revive());
        // An ad pays for one revival. A second one in the same battle is refused.
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gem, 100)));
        var gems = BasicInfo.GetMoney(MoneyType.Gem);
        // The second attempt would be paid with gems. It fails although there are enough of them,
        // and the gems stay untouched.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Revive(isWatchAds: true), Revive()]);
        Assert.Equal(gems, BasicInfo.GetMoney(MoneyType.Gem));
        Assert.Equal(LogicCode.SUCCESS, ReportResult(OpCode.CAMPAIGN_STAGE_LOSE, SecondStageId, stars: 0));
        var campaign = FetchData<PlayerCampaign>(PlayerDataType.CAMPAIGN);
        // The lost stage counts as last played but not as cleared. Mask 5 is binary 101, so two
        // stars are set.
        Assert.Equal((FirstStageId, SecondStageId, 2), (campaign.NewestClearedStage, campaign.LastPlayedStageId, campaign.GetStarCount(FirstStageId)));
    }

    [Fact]
    public void VipLevelsIncreaseGoldAndExperienceOfVictory()
    {
        // Takes the first-clear reward out of the way, so that the two compared victories pay the
        // same repeat rewards.
        Win(FirstStageId);
        var baseValues = WinAgain();
        ChangeAccount(account => (account.Info.VipLevel, account.Info.VipIaaLevel) = (10, 5));
        // 20 % for the VIP level by purchases, 5 % for the VIP level by ads.
        Assert.Equal(baseValues.Select(value => value + (long)MathF.Round(0.25f * value)), WinAgain());

        // Keeps the order of the response, because the values are compared by position.
        List<long> WinAgain() => Win(FirstStageId).FullReward.Resources
            .FindAll(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.Gold } or { Type: ResourceType.HeroExp })
            .ConvertAll(reward => reward.Value);
    }

    /// <summary>The VIP bonus is computed from the sum of first-clear and repeat rewards.</summary>
    [Fact]
    public void GoldMatchesStagePreview()
    {
        ChangeAccount(account => account.Info.VipLevel = 2);
        // Goes upwards from stage 1, since each victory unlocks the next stage.
        for (var number = 1; number <= UtilityGame.STAGES_PER_MAP; number++)
        {
            var (stage, expectedGold) = (CampaignHelper.GetFullStageId(1, number, DifficultyLevel.Normal), 0L);
            // Computes the preview before the battle, while the first-clear reward is still open.
            // Combining comes before the bonus, because rounding the parts separately can change
            // the total: at 25 %, 10 and 10 would give 2 + 2 instead of 5.
            ChangeAccount(account => expectedGold =
                GetGold(VictoryRewards.AddVipBonus(Resource.Combine(Land.Campaign.GetRewards(Server.ContextOf(account), new(stage), 0)),
                    account.Info, Server.RuleBook)));
            // Refills the stamina for each stage, so that its price can't end the loop early.
            ChangeAccount(account => account.Info.Money[MoneyType.Stamina] = 20);
            // The stage is part of both tuples only so that a failure shows which one it was.
            Assert.Equal((stage, expectedGold), (stage, GetGold(Win(stage).FullReward.Resources)));
        }

        // Requires exactly one gold entry, so gold that was not combined fails the test as well.
        static long GetGold(List<Resource> rewards) => Assert.Single(rewards, reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.Gold }).Value;
    }

    /// <summary>The costume for the last boss is also sold. Players who already have it get gems instead.</summary>
    [Fact]
    public void StagePreviewShowsGemsForOwnedCostume()
    {
        const int LastBossStageId = 210610;
        var expectedGems = 0L;
        ChangeAccount(account =>
        {
            // Recording these two victories opens the last boss without playing the stages before
            // it.
            foreach (var stage in (int[])[130310, LastBossStageId - 1]) account.Get<PlayerCampaign>().RecordVictory(stage, questMask: 7);
            var costume = Server.GetTable(AssetPaths.StageDefinition, LastBossStageId).FirstClearRewards.Find(reward => reward.Type == ResourceType.Costume)!;
            // The costume must be owned before the preview is computed, or the preview would list
            // the costume itself.
            Server.Rewards.Grant(account, [costume]);
            expectedGems = CountGems(Land.Campaign.GetRewards(Server.ContextOf(account), new(LastBossStageId), 0));
        });
        // The actual victory must pay the same gems as the preview, so both must apply the
        // exchange for the owned costume.
        Assert.Equal(expectedGems, CountGems(Win(LastBossStageId).FullReward.Resources));

        // Adds up all gem entries, as the exchanged costume and a normal gem reward may be listed
        // separately.
        static long CountGems(IEnumerable<Resource> rewards) =>
            rewards.Where(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.Gem }).Sum(reward => reward.Value);
    }

    /// <summary>Skipping a stage needs all stars and costs a skip ticket and stamina. Ads pay for three battles a day.</summary>
    [Fact]
    public void SkippingNeedsAllStarsAndAdsPayForThreeBattles()
    {
        // Mask 3 sets two of three stars, which is too few for skipping even with tickets.
        ChangeAccount(account => account.Get<PlayerCampaign>().RecordVictory(FirstStageId, questMask: 3));
        Give(MoneyType.SkipTicket, 2);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Skip());
        ChangeAccount(account => account.Get<PlayerCampaign>().RecordVictory(FirstStageId, questMask: 7));
        var price = Server.GetTable(AssetPaths.StageDefinition, FirstStageId).StaminaCost;
        // Enough for one skip, but one short of two. With a price of 6, 11 stamina would leave 5.
        ChangeAccount(account => account.Info.Money[MoneyType.Stamina] = 2 * price - 1);
        // The list with the same hero twice is refused first. The last skip fails for lack of
        // stamina, since a skip ticket is still left.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES], [Skip(0, 0), Skip(), Skip()]);
        // One of two tickets is gone, so neither refused skip took one.
        Assert.Equal((1, price - 1), (BasicInfo.GetMoney(MoneyType.SkipTicket), BasicInfo.GetMoney(MoneyType.Stamina)));

        Assert.Equal(LogicCode.INVALID_INPUT_DATA, StartForAd());
        // Battles for ads open with a certain stage, which is read from the configuration instead
        // of being fixed here.
        ChangeAccount(account => account.Get<PlayerCampaign>().RecordVictory(Server.GetTable(AssetPaths.BuffCardConfigData).RequiredStageId, questMask: 1));
        // The battles are never finished. The starts alone count towards the limit of three.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA],
            [StartForAd(), StartForAd(), StartForAd(), StartForAd()]);
        // Less stamina than the price was left, and the three starts took none of it.
        Assert.Equal(price - 1, BasicInfo.GetMoney(MoneyType.Stamina));

        void Give(MoneyType money, int amount) =>
            ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)money, amount)));
        // Without arguments it sends hero 0, so an empty list can't be sent through this helper.
        LogicCode Skip(params int[] heroes) =>
            Ask(OpCode.CAMPAIGN_SKIP, new OutboundBuilder().PutInt(FirstStageId).PutIntList(heroes is [] ? [0] : heroes).PutInt(0));
        LogicCode StartForAd() => Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(FirstStageId).PutBool(true));
    }

    /// <summary>The first reward needs ten stars.</summary>
    [Fact]
    public void StarRewardsOfMapArePaidOnce()
    {
        // Three victories with three stars make 9, one short of the first reward. The fourth below
        // makes 12.
        for (var stage = FirstStageId; stage < FirstStageId + 3; stage++) Win(stage);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, ClaimStarReward(0));
        Win(FirstStageId + 3);
        var gems = BasicInfo.GetMoney(MoneyType.Gem);
        // The first reward can't be claimed again, and 12 stars don't suffice for the second.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [ClaimStarReward(0), ClaimStarReward(0), ClaimStarReward(1)]);
        // A refusal still returns the map and the index of the request, so that the client can
        // tell what was refused.
        var refused = Ask<ClaimStarRewardInbound>(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, CreateStarRewardRequest(9));
        Assert.Equal((LogicCode.INVALID_INPUT_DATA, FirstStageId / 100, 9), (refused.LogicCode, refused.FullMapId, refused.RewardIndex));
        Assert.True(BasicInfo.GetMoney(MoneyType.Gem) > gems);
        Assert.True(FetchData<PlayerCampaign>(PlayerDataType.CAMPAIGN).ClaimedStarRewardMasks.IsClaimed(FirstStageId / 100, 0));
        // The second hero was unlocked on the way, and joined the team automatically.
        Assert.Equal([0, 1], FetchData<PlayerHeroes>(PlayerDataType.HERO_COLLECTION).GetOwnFormation(TypeMode.PVEMode).Select(hero => hero.HeroId));
    }

    /// <summary>
    /// Asserts both steps itself, so a test that uses it for preparation stops at the stage that
    /// failed. It always reports all three stars.
    /// </summary>
    private FullRewardInbound Win(int stage)
    {
        Assert.Equal(LogicCode.SUCCESS, StartStage(stage));
        var result = Ask<FullRewardInbound>(OpCode.CAMPAIGN_STAGE_COMPLETE, CreateResult(stage, stars: 7));
        Assert.True(result.IsSuccess);
        return result;
    }

    private LogicCode ClaimStarReward(int index) => Ask(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, CreateStarRewardRequest(index));

    private static OutboundBuilder CreateStarRewardRequest(int index) => new OutboundBuilder().PutShort(FirstStageId / 100).PutByte(index);

    /// <summary>
    /// Names the second stage, so it fits only while that battle is running.
    /// </summary>
    private LogicCode Revive(bool isWatchAds = false) =>
        Ask(OpCode.CAMPAIGN_REVIVE, new OutboundBuilder().PutInt(SecondStageId).PutBool(isWatchAds).PutBool(false));

    private LogicCode StartStage(int stage) => Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(stage).PutBool(false));

    /// <summary>
    /// Passes the heroes on as they are. An empty list becomes hero 0 in CreateResult.
    /// </summary>
    private LogicCode ReportResult(OpCode opCode, int stage, int stars, params List<int> heroes) => Ask(opCode, CreateResult(stage, stars, heroes));

    /// <summary>
    /// Includes 7 kills of enemy 0 in each report, which the statistics check relies on. Explicit
    /// heroes are needed only to send an invalid team.
    /// </summary>
    private static OutboundBuilder CreateResult(int stage, int stars, params List<int> heroes) => new OutboundBuilder().PutJson(
        new BattleResultMessage { StageId = stage, StarMask = stars, HeroIds = heroes is [] ? [0] : heroes, KillsByEnemy = { [0] = 7 } });
}
