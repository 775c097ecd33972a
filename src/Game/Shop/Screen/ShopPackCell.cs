namespace Eightfold;

/// <summary>A pack in the shop: what is in it, what it costs, and how often it is there today.</summary>
public sealed class ShopPackCell : SceneComponent
{
    private PurchasePack _pack = null!;

    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Amount { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private SceneObject TopSale { get; set; } = null!;
    [FromTemplate] private Text Sale { get; set; } = null!;
    [FromTemplate] private UIModuleTimeDisplay TimeLeft { get; set; } = null!;
    [FromTemplate] private Text Bonus { get; set; } = null!;
    [FromTemplate] private Text Limit { get; set; } = null!;
    [FromTemplate] private Button BuyButton { get; set; } = null!;
    [FromTemplate] private Image PriceIcon { get; set; } = null!;
    [FromTemplate] private Text Price { get; set; } = null!;

    /// <summary>In the store the first time brings more.</summary>
    private bool HasBonus => _pack.Bonus.Count > 0 && DataAccountPlayer.PlayerShop is { } shop
        && shop.CountCurrencyBought.Of(_pack.Id) + shop.SkipTicketBought.Of(_pack.Id) == 0;

    /// <param name="bought">How often it was bought since the shop began anew.</param>
    public void Show(PurchasePack pack, int bought)
    {
        _pack = pack;
        PackName.Content = pack.PackName.Localize();
        TopSale.ActiveSelf = pack.IsTopSale || pack.SaleOfPercent > 0;
        Sale.Content = pack.SaleOfPercent > 0 ? $"−{pack.SaleOfPercent}%" : "top_sale".Localize();
        TimeLeft.Object.ActiveSelf = PlayerShop.GetFirstPurchase(out var end) == pack;
        if (TimeLeft.Object.ActiveSelf) TimeLeft.Init((int)(end - GameManager.GetCurrentTime()));
        ShowGoods();
        Limit.Content = pack.Limit > 0 ? $"{Math.Max(0, pack.Limit - bought)}/{pack.Limit}" : "";
        BuyButton.Interactable = pack.Limit < 1 || bought < pack.Limit;
        ShowPrice();
    }

    public void Buy()
    {
        if (_pack.PackageNameIAP.Length > 0) IAPManager.Instance.PurchaseProductID(_pack.PackageNameIAP);
        else if (_pack.IsForAdvert)
            AdsManager.Instance.Earn("shop", isSkipped => ShopHandler.WatchAdsCurrencyPack(_pack.Id, isSkipped));
        else if (ResourcesUtil.Instance.IsEnough(_pack.Cost)) ShopHandler.BuyCurrencyByMoney(_pack.Id);
        else AndroidUtils.ShowToast($"logic_code_{(int)LogicCode.NOT_ENOUGH_RESOURCES}".Localize());
    }

    protected override void OnCreated() => BuyButton.Clicked.Add(_ => Buy());

    /// <summary>So much of one thing has a picture of its own; several things are listed.</summary>
    private void ShowGoods()
    {
        var isList = _pack.Rewards.Count > 1;
        Picture.Object.ActiveSelf = Amount.Object.ActiveSelf = !isList;
        Rewards.Object.ActiveSelf = isList;
        Bonus.Content = HasBonus ? UtilityGame.Format("first_time_bonus".Localize(), UtilityGame.ConvertKMT(_pack.Bonus[0].Value)) : "";
        if (isList) Rewards.GenerateRewards(_pack.Rewards, "×{0}");
        else
        {
            Picture.Sprite = World.Assets.Sprite($"Shop/currency/{_pack.Icon}")?.Enlarged(2);
            Amount.Content = $"×{UtilityGame.ConvertKMT(_pack.Rewards[0].Value)}";
        }
    }

    private void ShowPrice()
    {
        var isInMoney = _pack.PackageNameIAP.Length == 0 && !_pack.IsForAdvert && _pack.Cost.Value > 0;
        PriceIcon.Object.ActiveSelf = isInMoney || _pack.IsForAdvert;
        PriceIcon.Sprite = _pack.IsForAdvert ? World.Assets.Sprite("hub/icon_video") : IconHelper.GetSpriteResource(TypeResources.Money, (int)_pack.Cost.MoneyType);
        Price.Content = isInMoney ? UtilityGame.ConvertKMT(_pack.Cost.Value)
            : _pack.PackageNameIAP.Length == 0 ? Keys.FREE.Localize()
            : _pack.GetPrice();
    }
}
