namespace Eightfold;

/// <summary>Price, with the icon and amount of a currency.</summary>
public sealed class ModuleItemMoney : SceneComponent
{
    /// <summary>Whether a price of 0 is shown as "free".</summary>
    public bool ShowsZeroAsFree { get; set; }

    /// <summary>Whether a price of 0 is shown as a number, instead of being hidden.</summary>
    public bool ShowsZero { get; set; }

    /// <summary>Parent of the icon and the amount, to hide both together.</summary>
    [FromTemplate] private SceneObject? Group { get; set; }

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Value { get; set; } = null!;

    public void SetMoney(Money cost, bool showsMinus = false)
    {
        var isFree = ShowsZeroAsFree && !ShowsZero && cost.Value <= 0;
        var isShown = isFree || ShowsZero || cost.Value > 0;
        if (Group.OrNull() is { } group) group.ActiveSelf = isShown;
        if (!isShown) return;
        Icon.Object.ActiveSelf = !isFree;
        Icon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType);
        Value.Content = isFree ? TextKeys.FREE.Localize() : (showsMinus ? "-" : "") + UtilityGame.AbbreviateWithDecimals((float)cost.Value);
    }

    /// <summary>Shows several prices. Those that the player can't afford are red.</summary>
    public static void ShowAll(ModuleItemMoney[] prices, Money[] costs)
    {
        foreach (var (price, cost) in prices.Zip(costs))
        {
            price.SetMoney(cost);
            price.SetTextColor(ResourcesUtil.Instance.CanAfford(cost) ? TextColors.Primary : TextColors.Bad);
        }
    }

    public void SetTextColor(Color color) => Value.Color = color;
}
