namespace Eightfold;

/// <summary>Popup with a series of ads. Each has a better reward than the one before.</summary>
public sealed class ModuleUIHomeAds : AnimatedPanel
{
    private CellList<HomeAdsElement> _elements = null!;

    [FromTemplate] private Template ElementSample { get; set; } = null!;

    [FromTemplate] private Transform ContentParent { get; set; } = null!;

    /// <summary>Player's balance of hero coins.</summary>
    [FromTemplate] private Text Coins { get; set; } = null!;

    /// <summary>Opens the shop where hero coins are spent on heroes and costumes. Called by the template.</summary>
    public void SpendCoins()
    {
        Close();
        ModuleUIShop.Open(ShopTab.HERO_COIN_SHOP);
    }

    /// <summary>Opens the popup that sells days without ads. Called by the template.</summary>
    public void OfferQuietDays() => MainMenuCanvas.Open(PanelType.SkipAdsOffer);

    protected override void OnCreated()
    {
        _elements = new CellList<HomeAdsElement>(ElementSample, ContentParent);
        ShopSignals.HomeAdRewardReceived.Listen(this, ShowElements);
    }

    protected override void OnShow() => ShowElements();

    protected internal override void OnAccountReloaded() => ShowElements();

    private void ShowElements()
    {
        Coins.Content = UtilityGame.AbbreviateWithDecimals(DataAccountPlayer.Account.Info.GetMoney(MoneyType.HeroCoin));
        _elements.Show(AssetPaths.HomeAdRewards.Get()!.Steps, (element, step) => element.Show(step));
    }
}
