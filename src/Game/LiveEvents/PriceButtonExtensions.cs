namespace Eightfold;

public static class PriceButtonExtensions
{
    /// <summary>
    /// Shows how a reward is claimed: for free, by watching an ad, or for a price. A button with a price isn't
    /// highlighted in gold.
    /// </summary>
    public static void Show(this PriceButton button, EventClaim claim, EventContext context)
    {
        if (claim.Costs(context) is [var cost]) button.Show(cost, isGold: false);
        else button.Show("claim".Localize(), claim.PaymentMethod == PaymentMethod.Ad ? World.Assets.Sprite("hub/icon_video") : null, isEnabled: true,
            isGold: true);
    }

    public static void Show(this PriceButton button, Money cost, bool isEnabled = true, bool isGold = true) => button.Show(
        UtilityGame.AbbreviateWithDecimals(cost.Value), IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType), isEnabled, isGold,
        isUnaffordable: !ResourcesUtil.Instance.CanAfford(cost));
}
