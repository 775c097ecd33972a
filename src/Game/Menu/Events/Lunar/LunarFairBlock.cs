namespace Eightfold;

/// <summary>Lunar new year fair: a chest that contains several event currencies, and the items that the player can exchange them for.</summary>
public sealed class LunarFairBlock : EventBlock
{
    private CellList<LunarExchangeCell> _exchanges = null!;

    /// <summary>Price that the player has paid for ten rockets since the page opened. The same price then needs no confirmation.</summary>
    private Money? _paidForTen;

    /// <summary>Id of the fair's chest.</summary>
    public int GachaPackId { get; set; }

    [FromTemplate] private Template ExchangeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Exchanges { get; set; } = null!;
    [FromTemplate] private DrawButton SingleDraw { get; set; } = null!;
    [FromTemplate] private DrawButton MultiDraw { get; set; } = null!;
    [FromTemplate] private Fireworks Fireworks { get; set; } = null!;

    public override bool UpdatesEverySecond => true;

    private ShopChest Chest => AssetPaths.ShopChests.Get()!.GetChest(GachaPackId)!;

    public void ShowChances() => MainMenuCanvas.Open<ModuleUIGachaRate>(PanelType.ChestChances)?.Init(Chest, ChestHandler.HasRaisedChances);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (player, fair) = (PlayerContext.Local, liveEvent.Shop!);
        _exchanges.Show([.. fair.Packs.OnSale(player)], (cell, exchange) => cell.Show(fair, exchange, player));
        SingleDraw.Show(Chest, isSingle: true, player, isGold: false);
        MultiDraw.Show(Chest, isSingle: false, player, isGold: !Chest.IsFreeOrForAd(player));
    }

    protected override void OnCreated()
    {
        _exchanges = new CellList<LunarExchangeCell>(ExchangeTemplate, Exchanges);
        SingleDraw.Price.Clicked.Add(_ => Draw(isSingle: true));
        MultiDraw.Price.Clicked.Add(_ => Draw(isSingle: false));
    }

    protected override void OnDeactivated() => _paidForTen = null;

    private void Draw(bool isSingle) => ChestHandler.Open(Chest, isSingle, (reward, price) =>
    {
        if (!isSingle) _paidForTen = price;
        if (IsActive) Fireworks.Launch(reward);
        else RewardHelper.ShowToastRewards(reward);
        ShopSignals.Changed.Post();
    }, confirmedPrice: _paidForTen);
}
