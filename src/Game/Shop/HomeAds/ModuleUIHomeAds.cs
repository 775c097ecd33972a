namespace Eightfold;

/// <summary>A ladder of videos, each with a better reward than the one before.</summary>
public sealed class ModuleUIHomeAds : AnimatorUGUIPanel
{
    private CellList<HomeAdsElement> _elements = null!;

    [FromTemplate] private Template ElementSample { get; set; } = null!;

    [FromTemplate] private Transform ContentParent { get; set; } = null!;

    /// <summary>How many hero coins he has.</summary>
    [FromTemplate] private Text Coins { get; set; } = null!;

    /// <summary>Called by the button: leads to where heroes and costumes are had for their coins.</summary>
    public void SpendCoins()
    {
        Close();
        ModuleUIShop.Open(ShopTab.HERO_COIN_SHOP);
    }

    /// <summary>Called by the button: who doesn't want to watch can be spared it.</summary>
    public void OfferQuietDays() => MainMenuCanvas.Open(MainMenuPanelType.SkipAds);

    protected override void OnCreated()
    {
        _elements = new CellList<HomeAdsElement>(ElementSample, ContentParent);
        ShopSignals.ClaimHomeAds.Listen(this, ShowElements);
    }

    protected override void OnShow() => ShowElements();

    private void ShowElements()
    {
        Coins.Content = UtilityGame.ConvertKMT(DataAccountPlayer.Own.Info.GetMoney(MoneyType.HeroCoin));
        _elements.Show(Loaders.HomeAdsData.Get()!.Steps, (element, step) => element.InitData(step));
    }
}
