namespace Eightfold;

/// <summary>Has the server hand out what was paid for: in the store, in money of the game, or by watching a video.</summary>
public static class ShopHandler
{
    /// <summary>For money of the game, or for nothing.</summary>
    public static void BuyCurrencyByMoney(int packId) => Buy(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, new UnknownOutbound().PutInt(packId));

    /// <summary>For a video that was watched.</summary>
    /// <param name="isSkipAds">The player has paid for being spared it.</param>
    public static void WatchAdsCurrencyPack(int packId, bool isSkipAds) =>
        Buy(OpCode.SHOP_WATCH_ADS, new UnknownOutbound().PutInt(packId).PutBool(isSkipAds));

    /// <param name="settle">Told how it went, to settle it with the store.</param>
    public static void Purchase(PurchaseFamily family, PurchaseParams purchase, Action<LogicCode> settle) =>
        Requests.AskQuietly<FullRewardAndIntIdPurchaseInbound>(family.Request, new PurchasingOutbound(purchase), answer =>
        {
            if (answer.IsSuccess) Receive(family, answer);
            else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            settle(answer.LogicCode);
        });

    private static void Buy(OpCode opCode, Outbound pack) => Requests.Ask<FullRewardAndIntIdInbound>(opCode, pack, answer =>
    {
        var bought = Loaders.ShopCurrencyData.Get()!.GetPurchasePack(answer.Id) ?? Loaders.ShopSkipTicketData.Get()!.GetPurchasePack(answer.Id);
        if (bought is { IsForAdvert: false }) ResourcesUtil.Instance.SubCost(bought.Cost);
        else ResourcesUtil.Instance.CountAdvert();
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        UtilityGame.ShowToastRewards(answer.FullReward);
        DataAccountPlayer.PlayerShop?.CurrencyDailyBought.Change(answer.Id, 1);
        ShopSignals.CurrencyPurchaseSuccess.Post(answer.Id);
    });

    private static void Receive(PurchaseFamily family, FullRewardAndIntIdPurchaseInbound answer)
    {
        ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
        if (DataAccountPlayer.PlayerShop is { } shop && family.Packs.Get()!.GetPurchasePack(answer.Id) is { } pack) family.Book(shop, pack);
        if (DataAccountPlayer.PlayerStatistics is { } statistics) statistics.NumberPurchase++;
        family.Bought.Post(answer.Id);
        ShopSignals.PurchaseSuccess.Post(answer.PackageName);
    }
}
