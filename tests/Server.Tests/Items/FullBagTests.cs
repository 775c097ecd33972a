/*
 * Proves that equipment created while the bag is over its limit ends up in mail, whichever of four
 * requests creates it. The account is edited directly on the server so that each request can
 * succeed, then the request is repeated until the bag's unique id counter has moved. That movement
 * is the number of created pieces, and the rewards in the general mails must add up to it.
 */
namespace Eightfold.Server.Tests;

/// <summary>Gear that a player wins while the largest bag is full waits in the mailbox.</summary>
public sealed class FullBagTests : ServerTestBase
{
    private const int StageWithGearId = 110105, GoldenChestId = 2, LastOldUid = 1000;

    [Theory]
    [InlineData(OpCode.EVENT_GEM_SHOP_GACHA)]
    [InlineData(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM)]
    [InlineData(OpCode.CAMPAIGN_STAGE_COMPLETE)]
    [InlineData(OpCode.ITEM_FUSE)]
    public void GearIsMailed(OpCode source)
    {
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.GemWheel, day: 0);
            (account.Info.Money[MoneyType.Gem], account.Info.VipLevel, account.Get<PlayerShop>().DrawPoints[GoldenChestId]) = (100_000, 10, 200);
            // Only the stages before StageWithGearId are recorded as won, so the stage that the
            // test starts and completes is still new to the account.
            for (var stage = CampaignConfig.FirstStageId; stage < StageWithGearId; stage++) account.Get<PlayerCampaign>().RecordVictory(stage, questMask: 7);
            // The gear of sold heroes returns to the bag, even beyond its maximum size.
            account.Bag.Equipments =
                [.. Enumerable.Range(1, BagCapacity.MaxPieces + 7).Select(uid => new EquipmentPiece { UId = uid, Id = 2003, Level = 20 })];
            // Starting the counter at a known value lets the test count new pieces: if it ends at
            // 1003, three were created.
            account.Bag.LastUniqueId = LastOldUid;
        });
        // Runs for all four sources, though only CAMPAIGN_STAGE_COMPLETE reports the result of
        // this stage.
        Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(StageWithGearId).PutBool(false));
        var createdCount = 0;
        // The wheel doesn't stop at gear every time.
        while (createdCount == 0)
        {
            Assert.Equal(LogicCode.SUCCESS, Ask(source, source switch
            {
                OpCode.EVENT_GEM_SHOP_GACHA => LiveEvents.GemWheel.PrizeWheel!.CreateRequest(PaymentMethod.GameCurrency, isMultiple: true),
                OpCode.CHEST_GACHA_ACCUMULATION_CLAIM => new OutboundBuilder().PutInt(GoldenChestId),
                OpCode.CAMPAIGN_STAGE_COMPLETE =>
                    new OutboundBuilder().PutJson(new BattleResultMessage { StageId = StageWithGearId, StarMask = 7, HeroIds = [0] }),
                _ => new OutboundBuilder().PutByte(1).PutInt(1).PutInt(2),
            }));
            ChangeAccount(account => createdCount = account.Bag.LastUniqueId - LastOldUid);
        }
        ChangeAccount(account => Assert.Equal(createdCount, account.Get<PlayerMailbox>().GeneralMails.Sum(mail => mail.EquipmentRewards.Count)));
    }
}
