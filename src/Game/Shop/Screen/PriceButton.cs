namespace Eightfold;

/// <summary>
/// Button with a price. Free items have a golden button. Prices in real money and ads never do. A price that the player
/// can't afford is red.
/// </summary>
public sealed class PriceButton : SceneComponent
{
    /// <summary>Beginning of the button's sprite names. The suffix depends on colour and state.</summary>
    public string Look { get; set; } = "common/small";

    public Listeners<Button> Clicked => Button.Clicked;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Face { get; set; } = null!;
    [FromTemplate] private StateSprites Faces { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <summary>Disc behind the icon, to make golden icons visible on a golden button.</summary>
    [FromTemplate] private Image? Disc { get; set; }

    [FromTemplate] private Text Price { get; set; } = null!;
    [FromTemplate] private Text? Title { get; set; }

    public void Show(PurchasePack pack, bool isOn, bool isGold = false)
    {
        var isMoney = pack.PaymentMethod == PaymentMethod.Money;
        Show(pack.PaymentMethod switch
            {
                PaymentMethod.Store => pack.GetPrice(),
                PaymentMethod.Event => "get_on_event".Localize(),
                PaymentMethod.Money => UtilityGame.ConvertKMT(pack.Cost.Value),
                _ => Keys.FREE.Localize(),
            },
            isMoney ? IconHelper.GetSpriteResource(TypeResources.Money, (int)pack.Cost.MoneyType)
                : pack.PaymentMethod == PaymentMethod.Video ? World.Assets.Sprite("hub/icon_video")
                : null,
            isOn, isGold && pack.PaymentMethod is not (PaymentMethod.Store or PaymentMethod.Video) || pack.PaymentMethod == PaymentMethod.Free,
            isTooDear: isMoney && !ResourcesUtil.Instance.IsEnough(pack.Cost));
    }

    /// <param name="icon">Icon of the currency; null for none.</param>
    public void Show(string price, Sprite? icon, bool isOn, bool isGold, bool isTooDear = false)
    {
        // Only affordable, available actions are golden, and never ads.
        isGold &= !isTooDear && isOn && (icon is null || icon != World.Assets.Sprite("hub/icon_video"));
        var name = Look + (isGold ? "_gold" : "_plain");
        Face.Sprite = World.Assets.Sprite(name);
        (Faces.Hovered, Faces.Pressed) = (World.Assets.Sprite(name + "_hover"), World.Assets.Sprite(name + "_pressed"));
        Button.Interactable = isOn;
        (Disc.OrNull() ?? Icon).Object.ActiveSelf = icon is not null;
        if (Disc.OrNull() is { } disc) disc.Enabled = isGold;
        Icon.Sprite = icon;
        Price.Content = price;
        Price.Color = isTooDear && isOn ? Ink.Bad : isGold ? Ink.OnGold : Ink.Bright;
        if (Title.OrNull() is { } title) title.Color = isGold ? Ink.OnGold : Ink.Bright;
    }

    /// <summary>Prevents that a double click buys twice, even if the server responds between the clicks.</summary>
    protected override void OnCreated() => Button.IgnoresDoubleClicks = true;
}
