namespace Eightfold;

/// <summary>
/// Buys or opens something, and says what that costs. What is given away is gold, a price in dollars and a video never are; what is too dear has a red price.
/// </summary>
public sealed class PriceButton : SceneComponent
{
    /// <summary>The faces that it has, by the beginning of their names.</summary>
    public string Look { get; set; } = "common/small";

    public Listeners<Button> Clicked => Button.Clicked;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Face { get; set; } = null!;
    [FromTemplate] private StateSprites Faces { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <summary>Lies behind the icon on gold, where golden things can't be seen.</summary>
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

    /// <param name="icon">Null for none.</param>
    public void Show(string price, Sprite? icon, bool isOn, bool isGold, bool isTooDear = false)
    {
        // Gold is for what one came for, never for a video.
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

    /// <summary>However quickly the server answers, a double click pays once.</summary>
    protected override void OnCreated() => Button.IgnoresDoubleClicks = true;
}
