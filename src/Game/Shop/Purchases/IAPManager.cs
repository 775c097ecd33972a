using System.Globalization;

namespace Eightfold;

/// <summary>
/// Purchases with real money: the player pays in the store, the server delivers the pack, then the purchase is
/// confirmed to the store. Interrupted purchases are resumed at the next login.
/// </summary>
public sealed class IAPManager : PersistentSingleton<IAPManager>
{
    /// <summary>Packs by product id. Two events can sell the packs of the same table, so a product can have several.</summary>
    private readonly Dictionary<string, List<(PackFamily Family, PurchasePack Pack)>> _products = [];

    /// <summary>
    /// Purchases that are paid but not yet confirmed, by transaction id. The session is the one in which the server was
    /// last asked to deliver them.
    /// </summary>
    private readonly Dictionary<string, (Purchase Purchase, Requests? Session)> _pending = [];
    private bool _isRegistering;

    /// <summary>Id of the player whose purchases were last sent to the server; 0 for none.</summary>
    private long _lastPlayerId;

    public bool IsInitialized { get; private set; }

    private static IStore Store => World.Device.Services.Store;

    /// <summary>Loads the tables of all packs in advance.</summary>
    public static void PreloadPacks() =>
        LoadingScreen.RunInBackground(PackFamily.All.Select<PackFamily, Action>(family => () => _ = family.Packs.All(DataAccountPlayer.Rules).Any()));

    /// <summary>Registers all products with the store, unless this has succeeded before.</summary>
    public void Init()
    {
        if (IsInitialized || _isRegistering) return;
        _isRegistering = true;
        Store.RegisterProducts(_products.Keys, isReady => (IsInitialized, _isRegistering) = (isReady, false));
    }

    /// <summary>Starts a purchase. The server's response completes it later.</summary>
    public void StartPurchase(string productId)
    {
        AnalyticsEvents.ClickBuyResource.LogEvent();
        AnalyticsEvents.PurchaseClick.LogEvent(productId);
        if (!IsInitialized) OfferRetry();
        else if (_products.ContainsKey(productId) && !IsPending(productId)) Store.Buy(productId, reason => Log.Info($"no purchase of {productId}: {reason}"));
    }

    /// <summary>Returns the pack for a product id; null if there is none.</summary>
    public PurchasePack? FindPack(string productId) => _products.TryGetValue(productId, out var offers) ? offers[0].Pack : null;

    /// <summary>Whether the product is currently for sale. Products of an event are for sale only while the event is running.</summary>
    public bool IsOnSale(string productId) => _products.TryGetValue(productId, out var offers) && offers.Exists(IsOnSale);

    /// <summary>Price as formatted by the store; empty if the store doesn't know it.</summary>
    public string GetPriceText(string productId) => IsInitialized ? Store.GetPrice(productId) ?? "" : "";

    /// <summary>Multiplies a product's price, in the store's format. Used to show the price without a discount.</summary>
    public string MultiplyPrice(string productId, float multiplier, float fallbackDollars)
    {
        var price = GetPriceText(productId);
        var start = price.AsSpan().IndexOfAnyInRange('0', '9');
        if (start < 0) return UtilityGame.FormatDollars(fallbackDollars);
        var end = price.AsSpan().LastIndexOfAnyInRange('0', '9') + 1;
        if (!float.TryParse(price.AsSpan(start, end - start), NumberStyles.Number, CultureInfo.InvariantCulture, out var number))
            return UtilityGame.FormatDollars(fallbackDollars);
        var isWhole = float.IsInteger(number);
        return price[..start] + (isWhole
            ? MathF.Truncate(number * multiplier)
            : number * multiplier).ToString(isWhole ? "N0" : "N2", CultureInfo.InvariantCulture) + price[end..];
    }

    /// <summary>
    /// Handles the server's response to a purchase. Confirms the purchase to the store if it was delivered or finally
    /// refused. After other errors, the purchase is reported again at the next start.
    /// </summary>
    private void HandleDeliveryResult(string transactionId, LogicCode logicCode)
    {
        if (!_pending.Remove(transactionId, out var pending)) return;
        if (logicCode is LogicCode.SUCCESS or LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED or LogicCode.EVENT_WEEKLY_SHOP_ALREADY_PURCHASED
            or LogicCode.NOT_ENOUGH_RESOURCES or LogicCode.PURCHASE_PACK_SOLD_OUT)
            Store.ConfirmPurchase(pending.Purchase);
        if (logicCode == LogicCode.SUCCESS && FindPack(pending.Purchase.Product) is { } pack)
            AnalyticsEvents.Purchase.LogEvent(transactionId, transactionId, 1, pending.Purchase.Product, pack.DollarPrice, "USD",
                NetworkController.ConnectionHandler?.ServerId ?? 0);
    }

    protected override void OnCreated()
    {
        foreach (var family in PackFamily.All)
            foreach (var pack in family.Packs.All(DataAccountPlayer.Rules).Where(pack => pack.StoreProductId.Length > 0))
            {
                if (!_products.TryGetValue(pack.StoreProductId, out var offers)) _products[pack.StoreProductId] = offers = [];
                offers.Add((family, pack));
            }
        Store.Purchased += OnPurchased;
        SessionSignals.LoginAnswered.Listen(this, RequestDeliveries);
        AccountSignals.PartsRequestAnswered.Listen(this, RequestDeliveries);
    }

    protected override void OnTeardown() => Store.Purchased -= OnPurchased;

    private void OnPurchased(Purchase purchase)
    {
        _pending.TryAdd(purchase.Transaction, (purchase, null));
        RequestDeliveries();
    }

    /// <summary>Asks the server to deliver all purchases that this session hasn't asked for yet, as soon as the account is loaded.</summary>
    private void RequestDeliveries()
    {
        if (NetworkController.ConnectionHandler is not { IsLoggedIn: true, PlayerId: var playerId } || DataAccountPlayer.PlayerBasicInfo is null) return;
        var previousPlayerId = _lastPlayerId;
        _lastPlayerId = playerId;
        if (previousPlayerId != 0 && previousPlayerId != playerId)
        {
            // Another player has logged in. The store reports this player's purchases again.
            _pending.Clear();
            Store.RestorePurchases();
        }
        var session = NetworkController.Instance.Requests;
        foreach (var (transactionId, (purchase, lastSession)) in _pending)
        {
            if (lastSession == session || !_products.TryGetValue(purchase.Product, out var offers)) continue;
            var soldOffer = offers.Find(IsOnSale) is { Pack: not null } currentOffer ? currentOffer : offers[0];
            _pending[transactionId] = (purchase, session);
            ShopHandler.RequestDelivery(soldOffer.Family, soldOffer.Pack, new PurchaseParams(
                (int)GameApp.GetDeviceOs(), soldOffer.Pack.Id, purchase.Product, transactionId, GameManager.GetCurrentTime(), purchase.Receipt,
                    purchase.IsTest),
                code => HandleDeliveryResult(transactionId, code));
        }
    }

    /// <summary>Whether a pack is currently for sale. Compares ids, because the pack's table may have been reloaded since.</summary>
    private static bool IsOnSale((PackFamily Family, PurchasePack Pack) offer) =>
        offer.Family.Packs.OnSale(PlayerContext.Local).Any(pack => pack.Id == offer.Pack.Id && pack.StoreProductId == offer.Pack.StoreProductId);

    /// <summary>Whether the product is paid and the server hasn't responded yet. Another click on a slow connection must not buy it twice.</summary>
    private bool IsPending(string productId) => _pending.Values.Any(pending => pending.Purchase.Product == productId)
        && _products[productId].Exists(static offer => NetworkController.Instance.Requests.IsPending(offer.Family.StoreRequest!.Value));

    private void OfferRetry() => PopupManager.Instance.OpenNotification(
        "can_not_init_purchase".Localize(), Init, isYesNo: true, yesKey: TextKeys.RETRY, noKey: "cancel", ignoresBackgroundPress: true);
}
