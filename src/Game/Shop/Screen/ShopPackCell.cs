namespace Eightfold;

/// <summary>Pack in the shop, with contents, price and remaining number of purchases. The page's template decides which of these are shown.</summary>
public sealed class ShopPackCell : SceneComponent
{
    private PurchaseFamily _family = null!;
    private PurchasePack _pack = null!;

    /// <summary>Folders of the packs' images.</summary>
    private static readonly string[] Sheets = ["Shop/currency", "Shop/bundle", "Shop/pet"];

    /// <summary>Folder of images for this page only; null for none.</summary>
    public string? Sheet { get; set; }

    /// <summary>Whether this is the only pack on the page. Its button is then golden.</summary>
    public bool IsAlone { get; set; }

    /// <summary>Called when the time of the offer has run out.</summary>
    public Action? Ended { get; set; }

    [FromTemplate] private Group Goods { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Image? Picture { get; set; }
    [FromTemplate] private Image? Thing { get; set; }
    [FromTemplate] private Text? Amount { get; set; }
    [FromTemplate] private Text? Lines { get; set; }
    [FromTemplate] private ModuleShowRewards? Rewards { get; set; }
    [FromTemplate] private OfferScene? Scene { get; set; }
    [FromTemplate] private Text? Bonus { get; set; }
    [FromTemplate] private SceneObject? Vip { get; set; }
    [FromTemplate] private Text? VipPoints { get; set; }
    [FromTemplate] private SceneObject? Pennant { get; set; }
    [FromTemplate] private Text? Sale { get; set; }
    [FromTemplate] private Text? OldPrice { get; set; }
    [FromTemplate] private Text Limit { get; set; } = null!;
    [FromTemplate] private UIModuleTimeDisplay? TimeLeft { get; set; }
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player)
    {
        (_family, _pack) = (family, pack);
        var left = family.RemainingOf(pack, player);
        PackName.Content = pack.GetName();
        Goods.Alpha = left == 0 ? 0.4f : 1;
        Limit.Content = left is null || pack.Limit < 1 && pack.WeeklyLimit < 1 ? ""
            : $"{(pack.IsDaily ? "limit_today" : "limit").Localize()} <color={(left > 0 ? Ink.Good : Ink.Bad)}>{left}</color>";
        ShowGoods(pack, family.HasFirstPurchaseBonus(pack, player.Shop));
        ShowSale(pack);
        if (TimeLeft.OrNull() is { } clock && family.Packs.EndTimeOf(pack, player) is { } end && end > player.Rules.Now)
        {
            clock.OnTimeComplete = Ended;
            clock.Init((int)(end - player.Rules.Now));
        }
        if (left == 0) BuyButton.Show("sold_out".Localize(), icon: null, isOn: false, isGold: false);
        else BuyButton.Show(pack, isOn: true, isGold: IsAlone || pack.IsTopSale);
    }

    protected override void OnCreated() => BuyButton.Clicked.Add(_ => ShopHandler.Buy(_family, _pack));

    private void ShowGoods(PurchasePack pack, bool isFirst)
    {
        var main = pack.Rewards[0];
        if (Picture.OrNull() is { } picture)
            picture.Sprite = (Sheet is null ? null : World.Assets.GetOptional<Sprite>($"{Sheet}/{pack.Icon}")) ?? PictureOf(pack);
        var isCounted = main.Value > 1 || main.Type == TypeResources.Money;
        if (Thing.OrNull() is { } thing) (thing.Sprite, thing.Object.ActiveSelf) = (IconHelper.GetSpriteResource(main), isCounted);
        if (Amount.OrNull() is { } amount) amount.Content = isCounted ? main.Value.Format() : "";
        if (Rewards.OrNull() is { } rewards) rewards.GenerateRewards(pack.GetRewards());
        if (Lines.OrNull() is { } lines) lines.Content = string.Join('\n', pack.GetRewards().Select(Line));
        Scene.OrNull()?.Show(pack);
        if (Bonus.OrNull() is { } bonus) bonus.Content = isFirst ? $"+{pack.Bonus[0].Value.Format()}\n{"first_time".Localize()}" : "";
        if (Vip.OrNull() is { } vip) vip.ActiveSelf = pack.VipPoint > 0;
        if (VipPoints.OrNull() is { } points) points.Content = $"+{pack.VipPoint.Format()}";
    }

    private void ShowSale(PurchasePack pack)
    {
        if (Pennant.OrNull() is { } pennant) pennant.ActiveSelf = pack.IsTopSale || pack.DiscountLabel.Length > 0;
        if (Sale.OrNull() is { } sale)
            sale.Content = pack.DiscountLabel.Length > 0 ? pack.DiscountLabel : "top_sale".Localize();
        if (OldPrice.OrNull() is { } old) old.Content = pack.SaleOfPercent > 0
            ? Struck(IAPManager.Instance.ChangeNumberInPriceLocal(pack.PackageNameIAP, 100f / (100 - pack.SaleOfPercent), pack.OriginPrice)) : "";
    }

    /// <summary>Describes an item by amount and name, in the colour of its rarity.</summary>
    internal static string Line(Resource thing)
    {
        if (thing.Type == TypeResources.Money) return CurrencyTexts.Count(thing.Id, thing.Value);
        var (name, grade) = (ThingTexts.GetLocalizeFromType(thing.Type, thing.Id), ItemHelper.GetRarityByResource(thing.Type, thing.Id));
        if (grade > RarityType.Common) name = $"<color=#{ItemHelper.GetStringColorRarity(grade)}>{name}</color>";
        return thing.Value > 1 ? $"{thing.Value.Format()} × {name}" : name;
    }

    internal static string Struck(string price) => "\u0336" + string.Concat(price.Select(letter => $"{letter}\u0336"));

    /// <summary>Returns the image of the pack, or else the icon of its first item.</summary>
    internal static Sprite? PictureOf(PurchasePack pack) =>
        (Sheets.Select(sheet => World.Assets.GetOptional<Sprite>($"{sheet}/{pack.Icon}")).FirstOrDefault(sprite => sprite is not null)
            ?? IconHelper.GetSpriteResource(pack.Rewards[0]))?.Enlarged(2);
}
