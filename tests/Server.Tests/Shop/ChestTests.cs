/*
 * Chest draws and the claims for many draws, tested through a connected client. The constructor
 * registers handlers for both replies before connecting, and both write to _answer. Open and Claim
 * build a request and pass it to Ask, which waits for the reply and returns its code, so a test
 * can then read the rewards from _answer. Change prepares or checks the account on the server's
 * side.
 */
namespace Eightfold.Server.Tests;

public sealed class ChestTests : PlayerOnServer
{
    private const int Bronze = 3;
    private const int Golden = 4;

    private FullRewardInbound? _answer;

    public ChestTests()
    {
        Client.On(OpCode.CHEST_GACHA_OPEN, new FullRewardInbound(), answer => _answer = answer);
        Client.On(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, new FullRewardInbound(), answer => _answer = answer);
        Connect();
    }

    [Fact]
    public void ADrawCostsNothingThenAKeyThenGems()
    {
        // Eleven keys pay for one single draw and one of ten, and 60 gems for two draws at 30
        // each, so the last attempt finds nothing left.
        Change(account => (account.Info.Money[MoneyType.KeyBasic], account.Info.Money[MoneyType.Gem]) = (11, 60));
        foreach (var (keys, gems) in ((long, long)[])[(11, 60), (10, 60)]) Draw(Bronze, keys, gems);
        Draw(Bronze, keys: 0, gems: 60, isSingle: false);
        Draw(Bronze, keys: 0, gems: 30);
        Draw(Bronze, keys: 0, gems: 0);
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Open(Bronze));
    }

    [Fact]
    public void AGoldenChestOpensForAVideoOnceADayAndOftenerForWhoWatchesMany()
    {
        Assert.Equal(LogicCode.SUCCESS, Open(Golden, isForVideo: true));
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Open(Golden, isForVideo: true));
        // The chest's entry goes back to 0 along with the higher level, so the success below is
        // shown for both changes together, not for the level alone.
        Change(account => (account.Info.VipIaaLevel, account.Get<PlayerShop>().ActiveFreeTimeGacha[Golden]) = (4, 0));
        Assert.Equal(LogicCode.SUCCESS, Open(Golden, isForVideo: true));
    }

    [Fact]
    public void AFullBagKeepsItsKeys()
    {
        Change(account =>
        {
            account.Info.Money[MoneyType.KeyPremium] = 10;
            // Adds exactly as many pieces as there is room for, each with its own UId from 5000
            // upwards.
            account.Bag.Equipments.AddRange(Enumerable.Range(0, account.Bag.Room(Server.Book)).Select(piece => new PlayerEquipment { UId = 5000 + piece, Id = 2001 }));
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Open(Golden, isSingle: false));
        Change(account => Assert.Equal(10, account.Info.GetMoney(MoneyType.KeyPremium)));
    }

    [Fact]
    public void ManyDrawsEarnEachRewardOnceAndTheWayBeginsAnew()
    {
        Change(account => account.Get<PlayerShop>().GachaProgress[Golden] = 195);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim());
        Change(account => (account.Info.VipLevel, account.Info.Money[MoneyType.KeyPremium]) = (10, 10));
        Assert.Equal(LogicCode.SUCCESS, Claim());
        // 1 and 5 golden keys stand before the end.
        Assert.Equal(6, _answer!.FullReward.Rewards.Single(reward => reward.Type == TypeResources.Money).Value);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim());
        // Ten draws lift the progress from 195 to 205. The claim then yields one item, and the
        // progress goes on from 205 - 200 = 5.
        Assert.Equal(LogicCode.SUCCESS, Open(Golden, isSingle: false));
        Assert.Equal(LogicCode.SUCCESS, Claim());
        Assert.Equal((1, 0), (_answer!.FullReward.Items.Count, _answer.FullReward.Rewards.Count));
        Change(account => Assert.Equal(5, account.Get<PlayerShop>().GachaProgress[Golden]));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim());
    }

    private void Draw(int chest, long keys, long gems, bool isSingle = true)
    {
        Assert.Equal(LogicCode.SUCCESS, Open(chest, isSingle));
        Assert.Equal(isSingle ? 1 : 10, _answer!.FullReward.Items.Count);
        Change(account => Assert.Equal((keys, gems), (account.Info.GetMoney(MoneyType.KeyBasic), account.Info.GetMoney(MoneyType.Gem))));
    }

    private LogicCode Open(int chest, bool isSingle = true, bool isForVideo = false) =>
        Ask(OpCode.CHEST_GACHA_OPEN, new UnknownOutbound().PutByte(chest).PutBool(isSingle).PutBool(isForVideo).PutBool(false));

    private LogicCode Claim() => Ask(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, new UnknownOutbound().PutInt(Golden));

    /// <summary>
    /// Clears the previous reply before sending. Otherwise the wait would end at once and return
    /// the old code.
    /// </summary>
    private LogicCode Ask(OpCode opCode, Outbound request)
    {
        _answer = null;
        Client.Send(opCode, request);
        StepUntil(() => _answer is not null);
        return _answer!.LogicCode;
    }
}
