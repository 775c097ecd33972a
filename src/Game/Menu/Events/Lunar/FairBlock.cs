/*
 * Fills the fair's exchange list and two draw buttons from the event's shop, and celebrates each
 * draw. OnCreated builds the cell list and wires the buttons, so it has to run before Show uses
 * them. A click goes through Draw to ChestHandler, whose callback hands the reward to Fireworks or
 * to toasts and then posts ShopSignals.Changed.
 */
namespace Eightfold;

/// <summary>Lunar new year fair: a chest that contains several event currencies, and the items that the player can exchange them for.</summary>
public sealed class FairBlock : EventBlock
{
    private CellList<LunarExchangeCell> _exchanges = null!;

    /// <summary>Id of the fair's chest.</summary>
    public int GachaPackId { get; set; }

    [FromTemplate] private Template ExchangeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Exchanges { get; set; } = null!;
    [FromTemplate] private DrawButton Single { get; set; } = null!;
    [FromTemplate] private DrawButton Multi { get; set; } = null!;
    [FromTemplate] private Fireworks Fireworks { get; set; } = null!;

    public override bool IsTimed => true;

    /// <summary>
    /// Looked up by GachaPackId at each access, so the id must be set before the first Show or
    /// click.
    /// </summary>
    private ShopGachaPack Chest => Loaders.ShopGacha.Get()!.GetShopGachaPack(GachaPackId)!;

    public void ShowChances() => MainMenuCanvas.Open<ModuleUIGachaRate>(MainMenuPanelType.GachaRate)?.Init(Chest, ChestHandler.IsLuckBetter);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (player, fair) = (PlayerContext.Local, live.Shop!);
        _exchanges.Show([.. fair.Packs.OnSale(player)], (cell, exchange) => cell.Show(fair, exchange, player));
        Single.Show(Chest, isSingle: true, player, isGold: false);
        Multi.Show(Chest, isSingle: false, player, isGold: !Chest.IsFreeOrForVideo(player));
    }

    protected override void OnCreated()
    {
        _exchanges = new CellList<LunarExchangeCell>(ExchangeTemplate, Exchanges);
        Single.Price.Clicked.Add(_ => Draw(isSingle: true));
        Multi.Price.Clicked.Add(_ => Draw(isSingle: false));
    }

    private void Draw(bool isSingle) => ChestHandler.Open(Chest, isSingle, (reward, _) =>
    {
        // The callback can run after the block was deactivated; the reward then appears as toasts,
        // because no rockets would be seen.
        if (IsActive) Fireworks.Launch(reward);
        else RewardLists.ShowToastRewards(reward);
        ShopSignals.Changed.Post();
    });
}
