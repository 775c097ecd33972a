/*
 * Panel version of the fair, which redraws its offers, draw buttons and remaining time from the
 * local shop data. OnShow requests the event's data and refreshes at once; the signals wired in
 * OnCreated refresh it again when data or the shop changes. Draws go through ChestHandler, and
 * their reward opens in ModuleUIGachaScreen.
 */
namespace Eightfold;

/// <summary>The new year's fair: a chest with lanterns, fireworks, blossoms and charms, and what can be had for them.</summary>
public sealed class ModuleUILunarFair : AnimatorUGUIPanel
{
    private CellList<LunarExchangeCell> _exchanges = null!;

    /// <summary>Of its chest.</summary>
    public int GachaPackId { get; set; }

    [FromTemplate] private Template ExchangeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Exchanges { get; set; } = null!;
    [FromTemplate] private DrawButton Single { get; set; } = null!;
    [FromTemplate] private DrawButton Multi { get; set; } = null!;
    [FromTemplate] private UIModuleTimeDisplay TimeLeft { get; set; } = null!;

    private ShopGachaPack Chest => Loaders.ShopGacha.Get()!.GetShopGachaPack(GachaPackId)!;

    public void ShowChances() => MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(Chest);

    protected override void OnCreated()
    {
        _exchanges = new CellList<LunarExchangeCell>(ExchangeTemplate, Exchanges);
        Single.Price.Clicked.Add(_ => Draw(isSingle: true));
        Multi.Price.Clicked.Add(_ => Draw(isSingle: false));
        // Redraws after purchases and received data, since neither Draw nor the data request
        // refreshes the panel when its answer arrives.
        AnySignal.Listen(this, Refresh, ShopSignals.Changed, LiveEventSignals.GetDataEvent);
    }

    protected override void OnShow()
    {
        // The refresh below does not wait for this request, so it shows what is already loaded.
        GameEventHandler.GetPlayerEventData(GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA);
        Refresh();
    }

    private void Draw(bool isSingle) => ChestHandler.Open(Chest, isSingle, reward => ModuleUIGachaScreen.Open(Chest, isSingle, reward));

    private void Refresh()
    {
        // The listeners are registered at creation, so signals can also arrive while the panel is
        // closed.
        if (!IsOpened) return;
        var (buyer, fair) = (Buyer.Player, LiveEvents.LunarNewYearGacha.Shop!);
        _exchanges.Show([.. fair.Packs.Sold(buyer)], (cell, exchange) => cell.Show(fair, exchange, buyer));
        Single.Show(Chest, isSingle: true, buyer, isGold: false);
        Multi.Show(Chest, isSingle: false, buyer, isGold: !Chest.IsGift(buyer));
        // A chest without a time limit gives null, which is passed on as 0.
        TimeLeft.Init((int)(Chest.TimeLeft(buyer) ?? 0));
    }
}
