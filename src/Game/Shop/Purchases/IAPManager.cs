using System.Globalization;

namespace Eightfold;

/// <summary>
/// Buys with real money: the store takes it, the server hands out the goods, then the store is told that all is settled. A
/// purchase that gets stuck on the way is taken up again with the next login.
/// </summary>
public sealed class IAPManager : SingletonMonoDontDestroy<IAPManager>
{
    /// <summary>Who sells each of them: two events can have one table.</summary>
    private readonly Dictionary<string, List<(PurchaseFamily Family, PurchasePack Pack)>> _products = [];

    /// <summary>Paid, and not settled yet, by transaction; with the session in which the server was asked.</summary>
    private readonly Dictionary<string, (Purchase Purchase, Requests? Asked)> _open = [];
    private bool _isOpening;

    /// <summary>Who was logged in when they were looked at last; 0 for nobody.</summary>
    private long _player;

    public bool IsInitialized { get; private set; }

    private static IStore Store => World.Device.Services.Store;

    /// <summary>Has read what is for sale, before anybody waits for it.</summary>
    public static void Prepare() =>
        Loading.Prepare(PurchaseFamily.All.Select<PurchaseFamily, Action>(family => () => _ = family.Packs.All(DataAccountPlayer.Rules).Any()));

    /// <summary>Makes all products known to the store; again is harmless.</summary>
    public void Init()
    {
        if (IsInitialized || _isOpening) return;
        _isOpening = true;
        Store.Open(_products.Keys, isGood => (IsInitialized, _isOpening) = (isGood, false));
    }

    /// <summary>Starts a purchase. The player learns from the server's answer that it is done.</summary>
    public void PurchaseProductID(string productId)
    {
        AnalyticsEvents.ClickBuyResource.Note();
        AnalyticsEvents.ProductWanted.Note(productId);
        if (!IsInitialized) ShowReInit();
        else if (_products.ContainsKey(productId) && !IsComing(productId)) Store.Buy(productId, why => Log.Info($"no purchase of {productId}: {why}"));
    }

    /// <summary>The pack that a product is, or null.</summary>
    public PurchasePack? GetPurchasePack(string packageName) => _products.TryGetValue(packageName, out var sellers) ? sellers[0].Pack : null;

    /// <summary>What an event sold is over with it.</summary>
    public bool IsOnSale(string product) => _products.TryGetValue(product, out var sellers) && sellers.Exists(IsOnSale);

    /// <summary>As the store writes it; empty where it doesn't know.</summary>
    public string GetPriceStringById(string packageId) => IsInitialized ? Store.Price(packageId) ?? "" : "";

    /// <summary>The price of so many times the product, for what a discount is compared to.</summary>
    public string ChangeNumberInPriceLocal(string idStore, float multiplier, float priceDollar)
    {
        var price = GetPriceStringById(idStore);
        var start = price.AsSpan().IndexOfAnyInRange('0', '9');
        if (start < 0) return UtilityGame.PriceInDollars(priceDollar);
        var end = price.AsSpan().LastIndexOfAnyInRange('0', '9') + 1;
        if (!float.TryParse(price.AsSpan(start, end - start), NumberStyles.Number, CultureInfo.InvariantCulture, out var number))
            return UtilityGame.PriceInDollars(priceDollar);
        var isWhole = float.IsInteger(number);
        return price[..start] + (isWhole
            ? MathF.Truncate(number * multiplier)
            : number * multiplier).ToString(isWhole ? "N0" : "N2", CultureInfo.InvariantCulture) + price[end..];
    }

    /// <summary>
    /// Settles a purchase as the server's answer demands: when it was refused, it waits for the next start of the game, unless it
    /// was never paid.
    /// </summary>
    private void ConfirmPurchase(string transaction, LogicCode logicCode)
    {
        if (!_open.Remove(transaction, out var open)) return;
        if (logicCode is LogicCode.SUCCESS or LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED or LogicCode.EVENT_WEEKLY_SHOP_ALREADY_PURCHASED
            or LogicCode.NOT_ENOUGH_RESOURCES or LogicCode.PURCHASE_PACK_SOLD_OUT)
            Store.Confirm(open.Purchase);
        if (logicCode == LogicCode.SUCCESS && GetPurchasePack(open.Purchase.Product) is { } pack)
            AnalyticsEvents.Purchase.Note(transaction, transaction, 1, open.Purchase.Product, pack.PriceValue, "USD",
                NetworkController.ConnectionHandler?.ServerId ?? 0);
    }

    protected override void OnCreated()
    {
        foreach (var family in PurchaseFamily.All)
            foreach (var pack in family.Packs.All(DataAccountPlayer.Rules).Where(pack => pack.PackageNameIAP.Length > 0))
            {
                if (!_products.TryGetValue(pack.PackageNameIAP, out var sellers)) _products[pack.PackageNameIAP] = sellers = [];
                sellers.Add((family, pack));
            }
        Store.Purchased += OnPurchased;
        SessionSignals.Login.Listen(this, SendToServer);
        AccountSignals.GetDataPlayer.Listen(this, SendToServer);
    }

    protected override void OnTeardown() => Store.Purchased -= OnPurchased;

    private void OnPurchased(Purchase purchase)
    {
        _open.TryAdd(purchase.Transaction, (purchase, null));
        SendToServer();
    }

    /// <summary>Asks for all that this session hasn't asked for yet, once there is an account to put it into.</summary>
    private void SendToServer()
    {
        if (NetworkController.ConnectionHandler is not { IsLogon: true, PlayerId: var player } || DataAccountPlayer.PlayerBasicInfo is null) return;
        var before = _player;
        _player = player;
        if (before != 0 && before != player)
        {
            // The store knows whose they are.
            _open.Clear();
            Store.Restore();
        }
        var session = NetworkController.Instance.Requests;
        foreach (var (transaction, (purchase, asked)) in _open)
        {
            if (asked == session || !_products.TryGetValue(purchase.Product, out var sellers)) continue;
            var sold = sellers.Find(IsOnSale) is { Pack: not null } now ? now : sellers[0];
            _open[transaction] = (purchase, session);
            ShopHandler.Purchase(sold.Family, sold.Pack, new PurchaseParams(
                (int)GameApp.GetDeviceOs(), sold.Pack.Id, purchase.Product, transaction, GameManager.GetCurrentTime(), purchase.Receipt, purchase.IsTest),
                code => ConfirmPurchase(transaction, code));
        }
    }

    /// <summary>Its table can have been read anew since.</summary>
    private static bool IsOnSale((PurchaseFamily Family, PurchasePack Pack) seller) =>
        seller.Family.Packs.OnSale(PlayerContext.Local).Any(pack => pack.Id == seller.Pack.Id && pack.PackageNameIAP == seller.Pack.PackageNameIAP);

    /// <summary>It is paid, and the server hasn't answered yet. Whoever presses again on a slow line means the same one.</summary>
    private bool IsComing(string product) => _open.Values.Any(open => open.Purchase.Product == product)
        && _products[product].Exists(static seller => NetworkController.Instance.Requests.IsAsking(seller.Family.StoreRequest!.Value));

    private void ShowReInit() => PopupManager_uGUI.Instance.OpenNotification(
        "can_not_init_purchase".Localize(), Init, isYesNo: true, localizeYes: Keys.RETRY, localizeNo: "cancel", keepOnclickBg: true);
}
