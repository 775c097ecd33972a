/*
 * Checks the events around a new hero by sending requests to the server, without the game's
 * screens. ChangeAccount prepares the account, and Ask returns either the result code or the whole
 * response. The events are started by hand or, for the yearly land bonus, reached by setting the
 * clock.
 */
namespace Eightfold.Server.Tests;

/// <summary>Events for the release of a new hero.</summary>
public sealed class NewHeroEventTests : ServerTestBase
{
    private const int StageId = 110101;

    [Fact]
    public void NewHeroGainsDoubleExperience()
    {
        // Set inside the callback, as the hero is only determined there, and needed again for the
        // battle result.
        var newHeroId = 0;
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.NewHeroTraining, day: 0);
            newHeroId = NewHeroBonus.GetNewHeroId(Server.ContextOf(account))!.Value;
            account.Heroes.AddNewHero(newHeroId, Server.RuleBook);
        });
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(StageId).PutBool(false)));
        // Hero 0 fights in the same battle as a yardstick: if it gains 50 experience, the new hero
        // has to gain 100.
        var result = Ask<FullRewardInbound>(OpCode.CAMPAIGN_STAGE_COMPLETE,
            new OutboundBuilder().PutJson(new BattleResultMessage { StageId = StageId, StarMask = 7, HeroIds = [0, newHeroId] }));
        Assert.Equal(2 * GetExperience(0), GetExperience(newHeroId));

        long GetExperience(int heroId) => result.FullReward.Resources.Find(reward => reward.Type == ResourceType.HeroExp && reward.Id == heroId)!.Value;
    }

    /// <summary>Dig site 3 is only accessible after site 1. Each site can be dug up once, for iron bars.</summary>
    [Fact]
    public void TreasuresAreDugUpInOrder()
    {
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.NewHeroTreasure, day: 0);
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.IronBar, 16));
        });
        // Site 3 is refused before site 1, site 1 works once, then site 3 is open, and site 4 is
        // refused. The order of the numbers matters, as each request builds on the ones before.
        Assert.Equal([false, true, false, true, false], new[] { 3, 1, 1, 3, 4 }
            .Select(site => Ask(OpCode.EVENT_TREASURE_HUNTER_EXCHANGE_REWARD, new OutboundBuilder().PutByte(site)) == LogicCode.SUCCESS));
        // The two successful digs use up 15 of the 16 bars.
        Assert.Equal(1, FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.IronBar));
    }

    /// <summary>A bonus claimed in last year's run can be earned again.</summary>
    [Fact]
    public void LandBonusIsPaidOncePerEventRun()
    {
        var land = Land.ByName("Rudevav");
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Hero, land.HeroId, 1)));
        // The clock moves on by about a year each time, into another run of the event, while the
        // account stays the same.
        foreach (var day in (string[])["2026-07-10", "2027-07-06", "2028-07-04"])
        {
            Clock.Set(day);
            // The stage can be started again within a run, but the second victory earns no further
            // bonus, so that claim is refused.
            Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [WinAndClaimBonus(), WinAndClaimBonus()]);
        }

        LogicCode WinAndClaimBonus()
        {
            Assert.Equal(LogicCode.SUCCESS, Ask(land.StartRequest, new OutboundBuilder().PutInt(StageId)));
            Ask(
                land.WinRequest,
                new OutboundBuilder().PutJson(new BattleResultMessage { Land = land, StageId = StageId, StarMask = 7, HeroIds = [land.HeroId] }));
            return Ask(land.HeroBonusRequest!.Value);
        }
    }
}
