namespace Eightfold.Server.Tests;

public sealed class ShopTests : IDisposable
{
    private const int Gems = 1;
    private const int BreadForVideo = 11;
    private const int Soup = 12;

    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();
    private readonly GameServer _server;
    private readonly TestClient _client;
    private FullRewardAndIntIdInbound? _answer;

    public ShopTests()
    {
        _server = new GameServer(new ServerOptions(_folder.Path, TestWorld.ContentFolder));
        _client = new TestClient(_server.Port, _folder.Path, "somebody");
        _client.On(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new FullRewardAndIntIdInbound(), answer => _answer = answer);
        _client.On(OpCode.SHOP_WATCH_ADS, new FullRewardAndIntIdInbound(), answer => _answer = answer);
        _client.Connect();
        _world.StepUntil(() => _client.Login.PlayerId > 0);
    }

    public void Dispose()
    {
        _client.Dispose();
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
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

    private LogicCode Buy(int pack) => Ask(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new UnknownOutbound().PutInt(pack));

    private LogicCode Watch(int pack) => Ask(OpCode.SHOP_WATCH_ADS, new UnknownOutbound().PutInt(pack).PutBool(false));

    private LogicCode Ask(OpCode opCode, Outbound request)
    {
        _answer = null;
        _client.Send(opCode, request);
        _world.StepUntil(() => _answer is not null);
        return _answer!.LogicCode;
    }

    private void Change(Action<Account> change) => _server.Accounts.Change(() => change(_server.Accounts.Open(_client.Login.PlayerId)!));
}
