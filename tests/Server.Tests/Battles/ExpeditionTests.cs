/*
 * Follows one expedition map from its grant to its last try, with a reroll while an expedition is
 * running. The test edits the account once and then works through requests, reading inventory and
 * money anew after them. The map's unique id stays the same throughout, while its land id changes
 * with the reroll, so requests name both.
 */
namespace Eightfold.Server.Tests;

/// <summary>Expedition maps: their tries, rerolls and rewards.</summary>
public sealed class ExpeditionTests : ServerTestBase
{
    private const int AshLandId = 3;

    private PlayerInventory Bag => FetchData<PlayerInventory>(PlayerDataType.INVENTORY);

    private PlayerBasicInfo BasicInfo => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO);

    /// <summary>Each start costs stamina and one try. A reroll keeps the map's unique id, and doesn't affect an expedition that has begun.</summary>
    [Fact]
    public void MapCanBeUsedOncePerTry()
    {
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.ExpeditionChallenge, day: 0);
            foreach (var money in (MoneyType[])[MoneyType.Stamina, MoneyType.Gem]) account.Info.Money[money] = 100;
            // The map is granted like a normal reward. Its tries are then set to 2, so that one is
            // left for the time after the reroll.
            Server.Rewards.Grant(account, [new Resource(ResourceType.EventExpeditionMap, AshLandId, 1)]);
            account.Bag.ExpeditionMaps[0].TriesLeft = 2;
        });
        var map = Assert.Single(Bag.ExpeditionMaps);
        // The map is for land 3, so land 5 is refused. This takes neither stamina nor a try, as
        // the numbers below show.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, StartExpedition(map.UId, land: 5));
        Assert.Equal(LogicCode.SUCCESS, StartExpedition(map.UId, AshLandId));
        // One start: 100 - 12 stamina and 2 - 1 tries.
        Assert.Equal((88, 1), (BasicInfo.GetMoney(MoneyType.Stamina), Assert.Single(Bag.ExpeditionMaps).TriesLeft));

        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.RE_ROLL_ITEM_MAP, new OutboundBuilder().PutInt(map.UId)));
        var rerolled = Assert.Single(Bag.ExpeditionMaps);
        // The reroll costs 20 of 100 gems and doesn't restore the used try.
        Assert.Equal((map.UId, 1, 80), (rerolled.UId, rerolled.TriesLeft, BasicInfo.GetMoney(MoneyType.Gem)));
        Assert.NotEqual(AshLandId, rerolled.Id);
        // The running expedition still belongs to the old land, so a report for the new one finds
        // no battle. It leaves the expedition intact for the next report.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, CompleteExpedition(map.UId, rerolled.Id).LogicCode);
        Assert.Equal(23, CountCoins(CompleteExpedition(map.UId, AshLandId)));
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, CompleteExpedition(map.UId, AshLandId).LogicCode);

        // This takes the last try. The map leaves the inventory at the start, not at the
        // completion, so its unique id is unknown to the two requests that follow.
        Assert.Equal(LogicCode.SUCCESS, StartExpedition(map.UId, rerolled.Id));
        Assert.Empty(Bag.ExpeditionMaps);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, StartExpedition(map.UId, rerolled.Id));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask(OpCode.RE_ROLL_ITEM_MAP, new OutboundBuilder().PutInt(map.UId)));
    }

    private static long CountCoins(FullRewardInbound response) =>
        response.FullReward.Resources.Find(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.ExpeditionCoin })!.Value;

    private LogicCode StartExpedition(int uid, int land) =>
        Ask<BattleLogicCodeInBound>(OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, new OutboundBuilder().PutInt(uid).PutShort(land)).LogicCode;

    /// <summary>
    /// Returns the whole response, because the test needs the result code in some cases and the
    /// rewards in others. The land id travels in MapRarity.
    /// </summary>
    private FullRewardInbound CompleteExpedition(int uid, int land) => Ask<FullRewardInbound>(
        OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE,
        new OutboundBuilder().PutJson(new ExpeditionResultMessage { MapUid = uid, MapRarity = land, HeroIds = [0] }));
}
