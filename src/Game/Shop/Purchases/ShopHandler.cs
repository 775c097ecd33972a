namespace Eightfold;

/// <summary>Has the server hand out what the store has taken money for.</summary>
public sealed class ShopHandler : AbstractHandler
{
    /// <summary>Products that the server was asked for: answers come in the same order, and a refusal doesn't name its product.</summary>
    private readonly Dictionary<PurchaseFamily, Queue<string>> _asked = PurchaseFamily.All.ToDictionary(family => family, _ => new Queue<string>());

    public ShopHandler(Connector connector) : base(connector)
    {
        foreach (var family in PurchaseFamily.All)
            RegisterReceiver(family.Request, new FullRewardAndIntIdPurchaseInbound(), answer => OnPurchased(family, answer));
    }

    /// <summary>Without a connection nothing is sent: the purchase waits in the store for the next login.</summary>
    public void Purchase(PurchaseFamily family, PurchaseParams purchase)
    {
        _asked[family].Enqueue(purchase.PackName);
        Connector.Send(family.Request, new PurchasingOutbound(purchase));
    }

    private void OnPurchased(PurchaseFamily family, FullRewardAndIntIdPurchaseInbound answer)
    {
        if (answer.IsSuccess)
        {
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            if (DataAccountPlayer.PlayerShop is { } shop && family.Packs.Get()!.GetPurchasePack(answer.Id) is { } pack) family.Book(shop, pack);
            EventDispatcher.Instance.PostEvent(family.Bought, null, answer.Id);
            EventDispatcher.Instance.PostEvent(EventID.PurchaseSuccess, null, answer.PackageName);
        }
        else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
        IAPManager.Instance.ConfirmPurchase(_asked[family].Dequeue(), answer.LogicCode);
    }
}
