namespace Eightfold;

/// <summary>
/// Button with a price. It is golden for free items, and never for ads or prices in real money. A price that the player
/// can't afford is red.
/// </summary>
public sealed class PriceButton : SceneComponent
{
    /// <summary>Beginning of the button's sprite names. The suffix depends on colour and state.</summary>
    public string SpritePrefix { get; set; } = "common/small";

    public Listeners<Button> Clicked => Button.Clicked;

    /// <inheritdoc cref="Control.IsDefault" />
    public bool IsDefault { set => Button.IsDefault = value; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Background { get; set; } = null!;
    [FromTemplate] private StateSprites Sprites { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <summary>Disc behind the icon, to make golden icons visible on a golden button.</summary>
    [FromTemplate] private Image? IconBackground { get; set; }

    [FromTemplate] private Text Price { get; set; } = null!;
    [FromTemplate] private Text? Title { get; set; }

    public void Show(PurchasePack pack, bool isEnabled, bool isGold = false)
    {
        var isMoney = pack.PaymentMethod == PaymentMethod.GameCurrency;
        Show(pack.PaymentMethod switch
            {
                PaymentMethod.Store => pack.GetPrice(),
                PaymentMethod.NotForSale => "get_on_event".Localize(),
                PaymentMethod.GameCurrency => UtilityGame.AbbreviateWithDecimals(pack.Cost.Value),
                _ => TextKeys.FREE.Localize(),
            },
            isMoney ? IconHelper.GetIcon(ResourceType.Money, (int)pack.Cost.MoneyType)
                : pack.PaymentMethod == PaymentMethod.Ad ? World.Assets.Sprite("hub/icon_video")
                : null,
            isEnabled, isGold && pack.PaymentMethod is not (PaymentMethod.Store or PaymentMethod.Ad) || pack.PaymentMethod == PaymentMethod.Free,
            isUnaffordable: isMoney && !ResourcesUtil.Instance.CanAfford(pack.Cost));
    }

    /// <param name="icon">Icon of the currency; null for none.</param>
    public void Show(string price, Sprite? icon, bool isEnabled, bool isGold, bool isUnaffordable = false)
    {
        // Only affordable, available actions are golden, and never ads.
        isGold &= !isUnaffordable && isEnabled && (icon is null || icon != World.Assets.Sprite("hub/icon_video"));
        var name = SpritePrefix + (isGold ? "_gold" : "_plain");
        Background.Sprite = World.Assets.Sprite(name);
        (Sprites.Hovered, Sprites.Pressed) = (World.Assets.Sprite(name + "_hover"), World.Assets.Sprite(name + "_pressed"));
        Button.Interactable = isEnabled;
        (IconBackground.OrNull() ?? Icon).Object.ActiveSelf = icon is not null;
        if (IconBackground.OrNull() is { } disc) disc.Enabled = isGold;
        Icon.Sprite = icon;
        Price.Content = price;
        Price.Color = isUnaffordable && isEnabled ? TextColors.Bad : isGold ? TextColors.OnGold : TextColors.Primary;
        if (Title.OrNull() is { } title) title.Color = isGold ? TextColors.OnGold : TextColors.Primary;
    }

    /// <summary>Prevents a double click from buying twice, even if the server responds between the clicks.</summary>
    protected override void OnCreated() => Button.IgnoresDoubleClicks = true;
}
