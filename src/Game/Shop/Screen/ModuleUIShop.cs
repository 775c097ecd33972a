namespace Eightfold;

/// <summary>The shop: a stall in the evening, with a tab for each kind of goods.</summary>
public sealed class ModuleUIShop : ModuleNonAnimatorPanel, IReturnedTo
{
    private readonly Dictionary<string, ShopPage?> _pages = [];

    /// <summary>What beginners were offered when the player looked there last.</summary>
    private PurchasePack? _first;

    /// <summary>The one that is open.</summary>
    public ShopTab CurrentShopTab { get; private set; } = ShopTab.CURRENCY_GEM;

    /// <summary>The button of each tab.</summary>
    public Dictionary<ShopTab, ShopTabButton> ButtonTab { get; } = [];

    [FromTemplate] private Transform Pages { get; set; } = null!;

    /// <summary>Only wide pages go without.</summary>
    [FromTemplate] private SceneObject Keeper { get; set; } = null!;

    /// <summary>Opens the shop with that tab in front.</summary>
    public static void Open(ShopTab tab) =>
        MainMenuCanvas.Open<ModuleUIShop>(MainMenuPanelType.ShopScreen)?.ClickTab(tab);

    public void ClickTab(ShopTab shopTab)
    {
        if (ButtonTab.TryGetValue(shopTab, out var button)) button.Toggle.On = true;
    }

    /// <summary>The offer for beginners, while it lasts.</summary>
    public void ClickFirstTab() => ClickTab(ButtonTab[ShopTab.FIRST_PURCHASE].Object.ActiveSelf ? ShopTab.FIRST_PURCHASE : ShopTab.CURRENCY_GEM);

    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (request == TypeEventScene.OpenCostumeShop) ClickTab(ShopTab.COSTUME);
        else ClickFirstTab();
        if (data is int costume && _pages.GetValueOrDefault(ShopShelf.All[ShopTab.COSTUME].Page).OrNull() is CostumePage page) page.GoTo(costume);
    }

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ButtonTab) button.Toggle.WhenTurnedOn(() => OpenTab(tab));
        // Videos and VIP levels can be seen over it, and bring money.
        AnySignal.Listen(this, Refresh, ShopSignals.Bought, ShopSignals.Changed, AccountSignals.ShowReward, AccountSignals.GetDataPlayer);
    }

    protected override void OnActivated() => Every(1, ShowTabs);

    protected override void OnShow() => OpenTab(CurrentShopTab);

    private void OpenTab(ShopTab tab)
    {
        CurrentShopTab = tab;
        var shelf = ShopShelf.All[tab];
        if (shelf.OwnMoney == MoneyType.None) MainMenuCanvas.ShowMoney(shelf.Money);
        else MainMenuCanvas.ShowMoney(shelf.OwnMoney);
        if (!_pages.TryGetValue(shelf.Page, out var open))
            _pages[shelf.Page] = open = World.Assets.Template("ui/ui_shop/" + shelf.Page)!.Create(Pages).Get<ShopPage>();
        foreach (var page in _pages.Values) page!.Object.ActiveSelf = page == open;
        Keeper.ActiveSelf = !open!.IsWide;
        if (tab == ShopTab.FIRST_PURCHASE && (_first = PlayerShop.GetFirstPurchase(out var end)) is not null)
            PlayerLocalData.Instance.MarkSeen(nameof(ShopTab.FIRST_PURCHASE), end);
        if (tab == ShopTab.PREMIUM_CARD)
        {
            AnalyticsEvents.MonthlyPack.Note();
            AnalyticsEvents.MonthlyPackSeen.Note();
        }
        // What it shows arrives anew.
        open.Begin();
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        ShowTabs();
        _pages[ShopShelf.All[CurrentShopTab].Page]!.Show(ShopShelf.All[CurrentShopTab], PlayerContext.Local);
    }

    /// <summary>The tab for beginners is there as long as its offers, which follow one another; they end with any purchase.</summary>
    private void ShowTabs()
    {
        var (first, player) = (PlayerShop.GetFirstPurchase(out var end), PlayerContext.Local);
        foreach (var (tab, button) in ButtonTab)
            button.Show(ShopShelf.All[tab].WaitingFor(player), tab == ShopTab.FIRST_PURCHASE ? end - GameManager.GetCurrentTime() : 0);
        ButtonTab[ShopTab.FIRST_PURCHASE].Object.ActiveSelf = first is not null;
        if (CurrentShopTab != ShopTab.FIRST_PURCHASE) return;
        if (first is null) ClickFirstTab();
        else if (first != _first) OpenTab(ShopTab.FIRST_PURCHASE);
    }
}
