namespace Eightfold;

/// <summary>Has the server hand out what was paid for: in the store, in money of the game, or by watching a video.</summary>
public sealed class ShopHandler : AbstractHandler
{
    /// <summary>Products that the server was asked for: answers come in the same order, and a refusal doesn't name its product.</summary>
    private readonly Dictionary<PurchaseFamily, Queue<string>> _asked = PurchaseFamily.All.ToDictionary(family => family, _ => new Queue<string>());

    public ShopHandler(Connector connector) : base(connector)
    {
        foreach (var family in PurchaseFamily.All)
            RegisterReceiver(family.Request, new FullRewardAndIntIdPurchaseInbound(), answer => OnPurchased(family, answer));
        RegisterReceiver(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new FullRewardAndIntIdInbound(), OnBought);
        RegisterReceiver(OpCode.SHOP_WATCH_ADS, new FullRewardAndIntIdInbound(), OnBought);
    }

    /// <summary>For money of the game, or for nothing.</summary>
    public void BuyCurrencyByMoney(int packId) => TryResend(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new UnknownOutbound().PutInt(packId));

    /// <summary>For a video that was watched.</summary>
    /// <param name="isSkipAds">The player has paid for being spared it.</param>
    public void WatchAdsCurrencyPack(int packId, bool isSkipAds) =>
        TryResend(OpCode.SHOP_WATCH_ADS, new UnknownOutbound().PutInt(packId).PutBool(isSkipAds));

    /// <summary>Without a connection nothing is sent: the purchase waits in the store for the next login.</summary>
    public void Purchase(PurchaseFamily family, PurchaseParams purchase)
    {
        _asked[family].Enqueue(purchase.PackName);
        Connector.Send(family.Request, new PurchasingOutbound(purchase));
    }

    private static void OnBought(FullRewardAndIntIdInbound answer)
    {
        if (!answer.IsSuccess)
        {
            PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            return;
        }
        var pack = Loaders.ShopCurrencyData.Get()!.GetPurchasePack(answer.Id) ?? Loaders.ShopSkipTicketData.Get()!.GetPurchasePack(answer.Id);
        if (pack is { IsForAdvert: false }) ResourcesUtil.Instance.SubCost(pack.Cost);
        else ResourcesUtil.Instance.CountAdvert();
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        UtilityGame.ShowToastRewards(answer.FullReward);
        DataAccountPlayer.PlayerShop?.CurrencyDailyBought.Change(answer.Id, 1);
        ShopSignals.CurrencyPurchaseSuccess.Post(answer.Id);
    }

    private void OnPurchased(PurchaseFamily family, FullRewardAndIntIdPurchaseInbound answer)
    {
        if (answer.IsSuccess)
        {
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            if (DataAccountPlayer.PlayerShop is { } shop && family.Packs.Get()!.GetPurchasePack(answer.Id) is { } pack) family.Book(shop, pack);
            if (DataAccountPlayer.PlayerStatistics is { } statistics) statistics.NumberPurchase++;
            family.Bought.Post(answer.Id);
            ShopSignals.PurchaseSuccess.Post(answer.PackageName);
        }
        else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        IAPManager.Instance.ConfirmPurchase(_asked[family].Dequeue(), answer.LogicCode);
    }
}
