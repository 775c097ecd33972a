namespace Eightfold;

public static class EventButtons
{
    /// <summary>Says how something is claimed: at once, with a video, or for what.</summary>
    /// <param name="isGold">Of several, the one that comes first.</param>
    public static void Show(this PriceButton button, EventClaim claim, EventMoment now, bool isGold = true)
    {
        if (claim.Costs(now) is [var cost]) button.Show(cost);
        else button.Show("claim".Localize(), claim.Road == PurchaseRoad.Video ? World.Assets.Sprite("hub/icon_video") : null, isOn: true, isGold);
    }

    public static void Show(this PriceButton button, Money cost, bool isOn = true) => button.Show(
        UtilityGame.ConvertKMT(cost.Value), IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType), isOn, isGold: true, isTooDear: !ResourcesUtil.Instance.IsEnough(cost));
}
