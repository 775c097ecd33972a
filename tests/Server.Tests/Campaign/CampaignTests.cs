namespace Eightfold.Server.Tests;

/// <summary>Access to campaign stages, their costs and rewards.</summary>
public sealed class CampaignTests : PlayerOnServer
{
    private const int First = 110101;
    private const int Second = 110102;

    private PlayerBasicInfo Account => Data<PlayerBasicInfo>(PlayerDataType.BASIC_INFO);

    [Fact]
    public void AVictoryIsPaidOnceAndOpensTheNextStage()
    {
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, Begin(Second));
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_FOUND, Begin(987654));
        var stamina = Account.GetMoney(MoneyType.Stamina);
        Assert.Equal(LogicCode.SUCCESS, Begin(First));
        Assert.Equal(stamina, Account.GetMoney(MoneyType.Stamina));

        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, End(OpCode.CAMPAIGN_STAGE_COMPLETE, Second, stars: 7));
        var gold = Account.GetMoney(MoneyType.Gold);
        // A hero listed twice would gain experience twice.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, End(OpCode.CAMPAIGN_STAGE_COMPLETE, First, stars: 5, heroes: [0, 0]));
        var rewards = Ask<FullRewardInbound>(OpCode.CAMPAIGN_STAGE_COMPLETE, Result(First, stars: 5)).FullReward.Rewards;
        Assert.Equal(gold + rewards.Find(reward => reward is { Type: TypeResources.Money, Id: (int)MoneyType.Gold })!.Value, Account.GetMoney(MoneyType.Gold));
        Assert.Contains(rewards, reward => reward is { Type: TypeResources.HeroExp, Id: 0 });
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, End(OpCode.CAMPAIGN_STAGE_COMPLETE, First, stars: 7));
        // No battle is running.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, End(OpCode.CAMPAIGN_STAGE_LOSE, stage: 0, stars: 0));
        Assert.Equal(7, Data<PlayerStatistics>(PlayerDataType.STATISTICS).KillsByEnemy[0]);

        Assert.Equal(LogicCode.SUCCESS, Begin(Second));
        Assert.True(Account.GetMoney(MoneyType.Stamina) < stamina);
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Revive());
        // An ad pays for one revival. A second one in the same battle is refused.
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.Gem, 100)));
        var gems = Account.GetMoney(MoneyType.Gem);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Revive(isWatchAds: true), Revive()]);
        Assert.Equal(gems, Account.GetMoney(MoneyType.Gem));
        Assert.Equal(LogicCode.SUCCESS, End(OpCode.CAMPAIGN_STAGE_LOSE, Second, stars: 0));
        var campaign = Data<PlayerCampaign>(PlayerDataType.CAMPAIGN);
        Assert.Equal((First, 2), (campaign.Stage, campaign.GetNumberStar(First)));
    }

    [Fact]
    public void VipLevelsRaiseGoldAndExperienceOfAVictory()
    {
        Win(First);
        var baseValues = WinAgain();
        Change(account => (account.Info.VipLevel, account.Info.VipIaaLevel) = (10, 5));
        // 20 % for the VIP level by purchases, 5 % for the VIP level by ads.
        Assert.Equal(baseValues.Select(value => value + (long)MathF.Round(0.25f * value)), WinAgain());

        List<long> WinAgain() => Win(First).FullReward.Rewards
            .FindAll(reward => reward is { Type: TypeResources.Money, Id: (int)MoneyType.Gold } or { Type: TypeResources.HeroExp })
            .ConvertAll(reward => reward.Value);
    }

    /// <summary>The VIP bonus is computed from the sum of first-clear and repeat rewards.</summary>
    [Fact]
    public void AStagePaysWhatItHasPromised()
    {
        Change(account => account.Info.VipLevel = 2);
        for (var number = 1; number <= UtilityGame.MAX_STAGE_IN_MAP; number++)
        {
            var (stage, expectedGold) = (CampaignHelper.GetFullStageId(1, number, DifficultLevel.Normal), 0L);
            Change(account => expectedGold =
                GetGold(VictoryRewards.AddVipBonus(Resource.Combine(Land.Campaign.GetRewards(Server.ContextOf(account), new(stage), 0)), account.Info, Server.RuleBook)));
            Change(account => account.Info.Money[MoneyType.Stamina] = 20);
            Assert.Equal((stage, expectedGold), (stage, GetGold(Win(stage).FullReward.Rewards)));
        }

        static long GetGold(List<Resource> rewards) => Assert.Single(rewards, reward => reward is { Type: TypeResources.Money, Id: (int)MoneyType.Gold }).Value;
    }

    /// <summary>Skipping a stage needs all stars and costs a skip ticket and stamina. Ads pay for three battles a day.</summary>
    [Fact]
    public void OnlyAWholeVictoryCanBeSkippedAndOnlyThreeVideosPay()
    {
        Change(account => account.Get<PlayerCampaign>().RecordVictory(First, questMask: 3));
        Give(MoneyType.SkipTicket, 2);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Skip());
        Change(account => account.Get<PlayerCampaign>().RecordVictory(First, questMask: 7));
        var price = Server.GetTable(Loaders.StageDefinition, First).StaminaCost;
        Change(account => account.Info.Money[MoneyType.Stamina] = 2 * price - 1);
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES], [Skip(0, 0), Skip(), Skip()]);
        Assert.Equal((1, price - 1), (Account.GetMoney(MoneyType.SkipTicket), Account.GetMoney(MoneyType.Stamina)));

        Assert.Equal(LogicCode.INVALID_INPUT_DATA, StartForAd());
        Change(account => account.Get<PlayerCampaign>().RecordVictory(Server.GetTable(Loaders.BuffCardConfigData).StageId, questMask: 1));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [StartForAd(), StartForAd(), StartForAd(), StartForAd()]);
        Assert.Equal(price - 1, Account.GetMoney(MoneyType.Stamina));

        void Give(MoneyType money, int amount) => Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)money, amount)));
        LogicCode Skip(params int[] heroes) => Ask(OpCode.CAMPAIGN_SKIP, new OutboundBuilder().PutInt(First).PutIntList(heroes is [] ? [0] : heroes).PutInt(0));
        LogicCode StartForAd() => Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(First).PutBool(true));
    }

    /// <summary>The first reward needs ten stars.</summary>
    [Fact]
    public void TheStarsOfAMapAreRewardedOnce()
    {
        for (var stage = First; stage < First + 3; stage++) Win(stage);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim(0));
        Win(First + 3);
        var gems = Account.GetMoney(MoneyType.Gem);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA], [Claim(0), Claim(0), Claim(1)]);
        var refused = Ask<ClaimStarRewardInbound>(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, Reward(9));
        Assert.Equal((LogicCode.INVALID_INPUT_DATA, First / 100, 9), (refused.LogicCode, refused.FullMapId, refused.IndexReward));
        Assert.True(Account.GetMoney(MoneyType.Gem) > gems);
        Assert.True(Data<PlayerCampaign>(PlayerDataType.CAMPAIGN).ClaimedStarRewards.IsClaimed(First / 100, 0));
        // The second hero was unlocked on the way, and joined the team automatically.
        Assert.Equal([0, 1], Data<PlayerHeroes>(PlayerDataType.HERO_COLLECTION).GetOwnFormation(TypeMode.PVEMode).Select(hero => hero.HeroId));
    }

    private FullRewardInbound Win(int stage)
    {
        Assert.Equal(LogicCode.SUCCESS, Begin(stage));
        var result = Ask<FullRewardInbound>(OpCode.CAMPAIGN_STAGE_COMPLETE, Result(stage, stars: 7));
        Assert.True(result.IsSuccess);
        return result;
    }

    private LogicCode Claim(int index) => Ask(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, Reward(index));

    private static OutboundBuilder Reward(int index) => new OutboundBuilder().PutShort(First / 100).PutByte(index);

    private LogicCode Revive(bool isWatchAds = false) => Ask(OpCode.CAMPAIGN_REVIVE, new OutboundBuilder().PutInt(Second).PutBool(isWatchAds).PutBool(false));

    private LogicCode Begin(int stage) => Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(stage).PutBool(false));

    private LogicCode End(OpCode opCode, int stage, int stars, params List<int> heroes) => Ask(opCode, Result(stage, stars, heroes));

    private static OutboundBuilder Result(int stage, int stars, params List<int> heroes) => new OutboundBuilder().PutJson(
        new BattleResultMessage { StageId = stage, StarBitMask = stars, ListHero = heroes is [] ? [0] : heroes, EnemyKilled = { [0] = 7 } });
}
