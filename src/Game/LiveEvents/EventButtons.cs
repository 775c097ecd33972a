namespace Eightfold;

public static class EventButtons
{
    /// <summary>
    /// Shows how a reward is claimed: for free, by watching an ad, or for a price. A button with a price isn't
    /// highlighted in gold.
    /// </summary>
    public static void Show(this PriceButton button, EventClaim claim, EventContext now)
    {
        if (claim.Costs(now) is [var cost]) button.Show(cost, isGold: false);
        else button.Show("claim".Localize(), claim.PaymentMethod == PaymentMethod.Video ? World.Assets.Sprite("hub/icon_video") : null, isOn: true,
            isGold: true);
    }

    public static void Show(this PriceButton button, Money cost, bool isOn = true, bool isGold = true) => button.Show(
        UtilityGame.ConvertKMT(cost.Value), IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn, isGold,
        isTooDear: !ResourcesUtil.Instance.IsEnough(cost));
}
