namespace Eightfold;

/// <summary>Pack in the shop, with contents, price and remaining number of purchases. The page's template decides which of these are shown.</summary>
public sealed class ShopPackCell : SceneComponent
{
    private PackFamily _family = null!;
    private PurchasePack _pack = null!;

    /// <summary>Folders of the packs' images.</summary>
    private static readonly string[] ImageFolders = ["Shop/currency", "Shop/bundle", "Shop/pet"];

    /// <summary>Folder that is searched first for the pack's image, if the page has images of its own; null for none.</summary>
    public string? ImageFolder { get; set; }

    /// <summary>Whether this is the only pack on the page. Its button is then golden, except for ads and prices in real money.</summary>
    public bool IsOnlyPack { get; set; }

    /// <summary>Called when the time of the offer has run out.</summary>
    public Action? Ended { get; set; }

    [FromTemplate] private UiGroup Content { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Image? Picture { get; set; }

    /// <summary>Shows what the pack contains. Only needed where the items themselves can't be pressed.</summary>
    [FromTemplate] private Button? DetailButton { get; set; }

    [FromTemplate] private Image? ItemIcon { get; set; }
    [FromTemplate] private Text? Amount { get; set; }
    [FromTemplate] private Text? ItemList { get; set; }
    [FromTemplate] private ModuleShowRewards? Rewards { get; set; }
    [FromTemplate] private PackIllustration? Illustration { get; set; }

    /// <summary>Additional amount for the first purchase of the pack.</summary>
    [FromTemplate] private Text? FirstPurchaseBonus { get; set; }

    [FromTemplate] private SceneObject? VipBadge { get; set; }
    [FromTemplate] private Text? VipPoints { get; set; }

    /// <summary>Marks a discount or a best-selling pack.</summary>
    [FromTemplate] private SceneObject? SaleBadge { get; set; }

    [FromTemplate] private Text? DiscountText { get; set; }
    [FromTemplate] private Text? OldPrice { get; set; }
    [FromTemplate] private Text PurchasesLeftText { get; set; } = null!;
    [FromTemplate] private CountdownText? TimeLeft { get; set; }
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show(PackFamily family, PurchasePack pack, PlayerContext player)
    {
        (_family, _pack) = (family, pack);
        var remaining = family.RemainingPurchasesOf(pack, player);
        PackName.Content = pack.GetName();
        Content.Alpha = remaining == 0 ? 0.4f : 1;
        PurchasesLeftText.Content = remaining is null || pack.MaxPurchases < 1 && pack.MaxWeeklyPurchases < 1 ? ""
            : $"{(pack.IsLimitedPerDay ? "limit_today" : "limit").Localize()} <color={(remaining > 0 ? TextColors.Good : TextColors.Bad)}>{remaining}</color>";
        ShowContent(pack, family.HasFirstPurchaseBonus(pack, player.Shop));
        ShowSale(pack);
        if (TimeLeft.OrNull() is { } clock && family.Packs.EndTimeOf(pack, player) is { } end && end > player.Rules.Now)
        {
            clock.OnEnded = Ended;
            clock.Init((int)(end - player.Rules.Now));
        }
        if (remaining == 0) BuyButton.Show("sold_out".Localize(), icon: null, isEnabled: false, isGold: false);
        else BuyButton.Show(pack, isEnabled: true, isGold: IsOnlyPack || pack.IsTopSale);
    }

    protected override void OnCreated()
    {
        BuyButton.Clicked.Add(_ => ShopHandler.Buy(_family, _pack));
        DetailButton.OrNull()?.Clicked.Add(_ => ShowDetails());
    }

    private void ShowDetails()
    {
        if (_pack.Rewards is [var item]) RewardDetails.ShowDetail(item);
        else MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup)?.ShowPreview(_pack.GetRewards(), _pack.GetName());
    }

    private void ShowContent(PurchasePack pack, bool hasFirstBonus)
    {
        var mainItem = pack.Rewards[0];
        if (Picture.OrNull() is { } picture)
            picture.Sprite = (ImageFolder is null ? null : World.Assets.GetOptional<Sprite>($"{ImageFolder}/{pack.IconName}")) ?? ImageOf(pack);
        var showsAmount = mainItem.Value > 1 || mainItem.Type == ResourceType.Money;
        if (ItemIcon.OrNull() is { } item) (item.Sprite, item.Object.ActiveSelf) = (IconHelper.GetIcon(mainItem), showsAmount);
        if (Amount.OrNull() is { } amount) amount.Content = showsAmount ? mainItem.Value.Format() : "";
        if (Rewards.OrNull() is { } rewards) rewards.ShowRewards(pack.GetRewards());
        if (ItemList.OrNull() is { } lines) lines.Content = string.Join('\n', pack.GetRewards().Select(Describe));
        Illustration.OrNull()?.Show(pack);
        if (FirstPurchaseBonus.OrNull() is { } bonus) bonus.Content = hasFirstBonus ? $"+{pack.Bonus[0].Value.Format()}\n{"first_time".Localize()}" : "";
        if (VipBadge.OrNull() is { } vip) vip.ActiveSelf = pack.VipPoints > 0;
        if (VipPoints.OrNull() is { } points) points.Content = $"+{pack.VipPoints.Format()}";
    }

    private void ShowSale(PurchasePack pack)
    {
        if (SaleBadge.OrNull() is { } badge) badge.ActiveSelf = pack.IsTopSale || pack.DiscountLabel.Length > 0;
        if (DiscountText.OrNull() is { } sale)
            sale.Content = pack.DiscountLabel.Length > 0 ? pack.DiscountLabel : "top_sale".Localize();
        if (OldPrice.OrNull() is { } old) old.Content = pack.DiscountPercent > 0
            ? StrikeThrough(IAPManager.Instance.MultiplyPrice(pack.StoreProductId, 100f / (100 - pack.DiscountPercent), pack.OriginalPrice)) : "";
    }

    /// <summary>Describes an item by amount and name, in the colour of its rarity.</summary>
    internal static string Describe(Resource item)
    {
        if (item.Type == ResourceType.Money) return CurrencyTexts.FormatAmount(item.Id, item.Value);
        var (name, rarity) = (ItemTexts.GetName(item.Type, item.Id), ItemHelper.GetRarity(item.Type, item.Id));
        if (rarity > RarityType.Common) name = $"<color=#{ItemHelper.GetRarityColorHex(rarity)}>{name}</color>";
        return item.Value > 1 ? $"{item.Value.Format()} × {name}" : name;
    }

    internal static string StrikeThrough(string price) => "\u0336" + string.Concat(price.Select(letter => $"{letter}\u0336"));

    /// <summary>Returns the image of the pack, or else the icon of its first item.</summary>
    internal static Sprite? ImageOf(PurchasePack pack) =>
        (ImageFolders.Select(sheet => World.Assets.GetOptional<Sprite>($"{sheet}/{pack.IconName}")).FirstOrDefault(sprite => sprite is not null)
            ?? IconHelper.GetIcon(pack.Rewards[0]))?.Enlarged(2);
}
