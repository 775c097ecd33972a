namespace Eightfold;

/// <summary>Shop screen, with a tab for each kind of pack.</summary>
public sealed class ModuleUIShop : UnanimatedPanel, IHubDestination
{
    private readonly Dictionary<string, ShopPage?> _pages = [];

    /// <summary>Pack of the first purchase offer that was shown last.</summary>
    private PurchasePack? _firstPurchasePack;

    public ShopTab CurrentShopTab { get; private set; } = ShopTab.CURRENCY_GEM;

    /// <summary>Buttons of the tabs, filled by the template.</summary>
    public Dictionary<ShopTab, ShopTabButton> ButtonTab { get; } = [];

    [FromTemplate] private Transform Pages { get; set; } = null!;

    /// <summary>Figure of the shopkeeper; hidden by wide pages.</summary>
    [FromTemplate] private SceneObject Shopkeeper { get; set; } = null!;

    /// <summary>Opens the shop with a tab.</summary>
    public static void Open(ShopTab tab) =>
        MainMenuCanvas.Open<ModuleUIShop>(PanelType.ShopScreen)?.ClickTab(tab);

    public void ClickTab(ShopTab shopTab)
    {
        if (ButtonTab.TryGetValue(shopTab, out var button)) button.Toggle.On = true;
    }

    /// <summary>Selects the first purchase offer, or else the gems if it has ended.</summary>
    public void ClickFirstTab() => ClickTab(ButtonTab[ShopTab.FIRST_PURCHASE].Object.ActiveSelf ? ShopTab.FIRST_PURCHASE : ShopTab.CURRENCY_GEM);

    public void OnOpened(HubRequest request, object? data)
    {
        if (request == HubRequest.OpenCostumeShop) ClickTab(ShopTab.COSTUME);
        else ClickFirstTab();
        if (data is int costumeId && _pages.GetValueOrDefault(ShopTabContent.All[ShopTab.COSTUME].Page).OrNull() is CostumePage page) page.GoTo(costumeId);
    }

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ButtonTab) button.Toggle.WhenTurnedOn(() => OpenTab(tab));
        // Popups over the shop can change the player's currencies, too.
        SignalBase.Listen(this, Refresh, ShopSignals.Bought, ShopSignals.Changed, AccountSignals.RewardPopupRequested);
    }

    protected override void OnActivated() => Every(1, ShowTabs);

    protected override void OnShow() => OpenTab(CurrentShopTab, keepsView: IsReturning);

    protected internal override void OnAccountReloaded() => Refresh();

    /// <param name="keepsView">Whether the page keeps its scroll position and filters, because the player has returned from another screen.</param>
    private void OpenTab(ShopTab tab, bool keepsView = false)
    {
        CurrentShopTab = tab;
        var content = ShopTabContent.All[tab];
        if (content.TabCurrency == MoneyType.None) MainMenuCanvas.ShowMoney(content.TopBar);
        else MainMenuCanvas.ShowMoney(content.TabCurrency);
        if (!_pages.TryGetValue(content.Page, out var openPage))
            _pages[content.Page] = openPage = World.Assets.Template("ui/ui_shop/" + content.Page)!.Create(Pages).Get<ShopPage>();
        foreach (var page in _pages.Values) page!.Object.ActiveSelf = page == openPage;
        Shopkeeper.ActiveSelf = !openPage!.IsWide;
        if (tab == ShopTab.FIRST_PURCHASE && (_firstPurchasePack = PlayerShop.GetCurrentFirstPurchasePack(out var end)) is not null)
            PlayerLocalData.Instance.SaveSeenTime(nameof(ShopTab.FIRST_PURCHASE), end);
        if (tab == ShopTab.PREMIUM_CARD)
        {
            AnalyticsEvents.MonthlyPack.LogEvent();
            AnalyticsEvents.MonthlyPackSeen.LogEvent();
        }
        if (!keepsView) openPage.OnOpened();
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        ShowTabs();
        _pages[ShopTabContent.All[CurrentShopTab].Page]!.Show(ShopTabContent.All[CurrentShopTab], PlayerContext.Local);
    }

    /// <summary>Updates the tabs. The one for the first purchase offer is hidden while that offer has no pack for the player.</summary>
    private void ShowTabs()
    {
        var (firstPurchasePack, player) = (PlayerShop.GetCurrentFirstPurchasePack(out var end), PlayerContext.Local);
        foreach (var (tab, button) in ButtonTab)
            button.Show(ShopTabContent.All[tab].GetBadgeCount(player), tab == ShopTab.FIRST_PURCHASE ? end - GameManager.GetCurrentTime() : 0);
        ButtonTab[ShopTab.FIRST_PURCHASE].Object.ActiveSelf = firstPurchasePack is not null;
        if (CurrentShopTab != ShopTab.FIRST_PURCHASE) return;
        if (firstPurchasePack is null) ClickFirstTab();
        else if (firstPurchasePack != _firstPurchasePack) OpenTab(ShopTab.FIRST_PURCHASE);
    }
}
