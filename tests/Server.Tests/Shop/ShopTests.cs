namespace Eightfold.Server.Tests;

public sealed class ShopTests : PlayerOnServer
{
    private const int Gems = 1;
    private const int BreadForVideo = 11;
    private const int Soup = 12;
    private const int TicketForVideo = 401;

    private FullRewardAndIntIdInbound? _answer;

    public ShopTests()
    {
        Client.On(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new FullRewardAndIntIdInbound(), answer => _answer = answer);
        Client.On(OpCode.SHOP_WATCH_ADS, new FullRewardAndIntIdInbound(), answer => _answer = answer);
        Connect();
    }

    [Fact]
    public void EachPackHasItsPriceAndItsNumberADay()
    {
        Change(account => account.Get<PlayerBasicInfo>().Money[MoneyType.Gem] = 205);
        Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, Buy(Gems));
        Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, Buy(BreadForVideo));
        Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, Watch(Soup));
        for (var i = 0; i < 5; i++) Assert.Equal(LogicCode.SUCCESS, Buy(Soup));
        Assert.Equal((Soup, 60), (_answer!.Id, _answer.FullReward.Rewards[0].Value));
        Change(account => account.Get<PlayerBasicInfo>().Money[MoneyType.Gem] += 100);
        Assert.Equal(LogicCode.PURCHASE_PACK_SOLD_OUT, Buy(Soup));
        Change(account => Assert.Equal(105, account.Get<PlayerBasicInfo>().GetMoney(MoneyType.Gem)));
        Assert.Equal(LogicCode.SUCCESS, Watch(BreadForVideo));
        Assert.Equal(LogicCode.SUCCESS, Buy(Soup + 1));
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Buy(Soup + 1));
    }

    [Fact]
    public void AVideoPaysOnceAndClimbsTheLadderOfAdverts()
    {
        Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, Buy(TicketForVideo));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.PURCHASE_PACK_SOLD_OUT], [Watch(TicketForVideo), Watch(TicketForVideo), Watch(TicketForVideo)]);
        for (var i = 0; i < 3; i++) Assert.Equal(LogicCode.SUCCESS, Watch(BreadForVideo));
        Change(account => Assert.Equal((2, 5, 1), (account.Info.GetMoney(MoneyType.SkipTicket), account.Info.GetMoney(MoneyType.VipIaaPoint), account.Info.VipIaaLevel)));
    }

    private LogicCode Buy(int pack) => Ask(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new UnknownOutbound().PutInt(pack));

    private LogicCode Watch(int pack) => Ask(OpCode.SHOP_WATCH_ADS, new UnknownOutbound().PutInt(pack).PutBool(false));

    private LogicCode Ask(OpCode opCode, Outbound request)
    {
        _answer = null;
        Client.Send(opCode, request);
        StepUntil(() => _answer is not null);
        return _answer!.LogicCode;
    }
}
