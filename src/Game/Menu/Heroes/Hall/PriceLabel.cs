namespace Eightfold;

/// <summary>Price with the icon of its currency. Red if the player has too little, hidden if the price is 0.</summary>
public sealed class PriceLabel : SceneComponent
{
    /// <summary>Text colour of a price that the player can afford.</summary>
    public Color Color { get; set; } = Color.White;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Amount { get; set; } = null!;

    public void Show(Money price)
    {
        Object.ActiveSelf = price.Value > 0;
        if (price.Value == 0) return;
        Icon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)price.MoneyType);
        Amount.Content = UtilityGame.AbbreviateWithDecimals(price.Value);
        Amount.Color = ResourcesUtil.Instance.CanAfford(price) ? Color : TextColors.Bad;
    }
}
