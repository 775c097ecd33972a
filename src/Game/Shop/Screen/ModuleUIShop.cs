using System.Numerics;

namespace Eightfold;

/// <summary>The shop: a tab for each kind of goods.</summary>
public sealed class ModuleUIShop : ModuleNonAnimatorPanel, IReturnedTo
{
    private static readonly Dictionary<ShopTab, Shelf> Shelves = new()
    {
        [ShopTab.FIRST_PURCHASE] = new(() => PlayerShop.GetFirstPurchase(out _) is { } pack ? [pack] : [], _ => []),
        [ShopTab.CURRENCY_GEM] = new(() => Currency(ShopCurrencyType.Gem), shop => shop.CurrencyDailyBought),
        [ShopTab.CURRENCY_STAMINA] = new(() => Currency(ShopCurrencyType.Energy), shop => shop.CurrencyDailyBought),
        [ShopTab.CURRENCY_FRIEND] = new(() => Currency(ShopCurrencyType.FriendPoint), shop => shop.CurrencyDailyBought),
        [ShopTab.CURRENCY_SKIP_TICKET] = new(() => Loaders.ShopSkipTicketData.Get()!.Packs, shop => shop.CurrencyDailyBought),
        [ShopTab.BUNDLES_DAILY] = new(() => Bundles(Loaders.DailyBundleData), shop => shop.BundleDailyBought),
        [ShopTab.BUNDLES_WEEKLY] = new(() => Bundles(Loaders.WeeklyBundleData), shop => shop.BundleWeeklyBought),
    };

    private CellList<ShopPackCell> _cells = null!;

    /// <summary>The one that is open.</summary>
    public ShopTab CurrentShopTab { get; private set; } = ShopTab.CURRENCY_GEM;

    /// <summary>The button of each tab.</summary>
    public Dictionary<ShopTab, Toggle> ButtonTab { get; } = [];

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <summary>Opens the shop with that tab in front.</summary>
    public static void Open(ShopTab tab) =>
        (MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.ShopScreen) as ModuleUIShop).OrNull()?.ClickTab(tab);

    public void ClickTab(ShopTab shopTab)
    {
        if (ButtonTab.TryGetValue(shopTab, out var button)) button.On = true;
    }

    /// <summary>The offer for beginners, while it lasts.</summary>
    public void ClickFirstTab() => ClickTab(ButtonTab[ShopTab.FIRST_PURCHASE].Object.ActiveSelf ? ShopTab.FIRST_PURCHASE : ShopTab.CURRENCY_GEM);

    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (request == TypeEventScene.OpenCostumeShop) ClickTab(ShopTab.COSTUME);
        else ClickFirstTab();
    }

    protected override void OnCreated()
    {
        _cells = new CellList<ShopPackCell>(PackTemplate, Packs);
        foreach (var (tab, button) in ButtonTab)
            button.Changed.Add(isOn =>
            {
                if (isOn) OpenTab(tab);
            });
        AnySignal.Listen(this, Fill, ShopSignals.CurrencyPurchaseSuccess, ShopSignals.SkipTicketPurchaseSuccess,
            ShopSignals.BundlePurchaseSuccess, ShopSignals.WeeklyBundlePurchaseSuccess);
        ShopSignals.PurchaseSuccess.Listen(this, ShowFirstPurchase);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.Instance?.TopBar.OrNull()?.ShowMoney(TopBarLayout.Shop);
        ShowFirstPurchase();
        Fill();
    }

    /// <summary>That tab is there as long as its offer; it ends with any purchase.</summary>
    private void ShowFirstPurchase()
    {
        var isOffered = PlayerShop.GetFirstPurchase(out _) is not null;
        ButtonTab[ShopTab.FIRST_PURCHASE].Object.ActiveSelf = isOffered;
        if (!isOffered && CurrentShopTab == ShopTab.FIRST_PURCHASE) ClickFirstTab();
    }

    private static IEnumerable<PurchasePack> Currency(ShopCurrencyType type) => Loaders.ShopCurrencyData.Get()!.Packs.Where(pack => pack.CurrencyType == type);

    /// <summary>Gifts among them are handed out elsewhere.</summary>
    private static IEnumerable<PurchasePack> Bundles(Loader<PurchaseData> bundles) => bundles.Get()!.Packs.Where(pack => pack.PackageNameIAP.Length > 0);

    private void OpenTab(ShopTab tab)
    {
        CurrentShopTab = tab;
        // They arrive anew.
        _cells.HideAll();
        Fill();
        View.ScrollTo(Vector2.Zero);
    }

    private void Fill()
    {
        var (packs, bought) = Shelves[CurrentShopTab];
        _cells.Show([.. packs()], (cell, pack) => cell.Show(pack, DataAccountPlayer.PlayerShop is { } shop ? bought(shop).Of(pack.Id) : 0));
    }

    /// <param name="Bought">How often each pack was bought since the shop began anew.</param>
    private sealed record Shelf(Func<IEnumerable<PurchasePack>> Packs, Func<PlayerShop, Dictionary<int, int>> Bought);
}
