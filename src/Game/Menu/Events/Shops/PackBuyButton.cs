using System.Numerics;

namespace Eightfold;

/// <summary>
/// Buy button of a pack, with the remaining stock. While the pack isn't available, the button shows the reason: sold
/// out, already owned, or the time until it is available again.
/// </summary>
public sealed class PackBuyButton : SceneComponent
{
    private PackFamily _family = null!;
    private PurchasePack _pack = null!;

    /// <summary>Whether the pack isn't available now, but will be again.</summary>
    private bool _willBeAvailableAgain;
    private Vector2 _labelPosition, _labelSize;

    /// <summary>Asks for confirmation before the purchase, and calls its argument if the player agrees; null to buy without confirmation.</summary>
    internal Action<Action>? ConfirmPurchase { get; set; }

    [FromTemplate] private PriceButton Button { get; set; } = null!;
    [FromTemplate] private Text Stock { get; set; } = null!;
    [FromTemplate] private Text? OldPrice { get; set; }

    /// <summary>Label of the price, next to <see cref="Stock"/>.</summary>
    [FromTemplate] private UiTransform Label { get; set; } = null!;

    /// <summary>Gets the initial keyboard focus if the button is golden.</summary>
    [FromTemplate] private Button KeyboardControl { get; set; } = null!;

    /// <param name="isRecommended">
    /// Whether the pack is recommended, with a golden button. Ignored for packs that cost real money or an ad. Free
    /// packs are always golden.
    /// </param>
    internal void Show(PackFamily family, PurchasePack pack, PlayerContext player, bool isRecommended = false)
    {
        (_family, _pack) = (family, pack);
        isRecommended = pack.PaymentMethod == PaymentMethod.Free || isRecommended && pack.PaymentMethod == PaymentMethod.GameCurrency;
        var (remaining, availableAt) = (family.RemainingPurchasesOf(pack, player), family.AvailableAgainAt(pack, player));
        _willBeAvailableAgain = availableAt is not null;
        Stock.Color = isRecommended ? TextColors.OnGold : TextColors.Good;
        Stock.Content = remaining is > 0 && availableAt is null
            ? UtilityGame.Format((pack.IsLimitedPerDay ? "number_left_today" : "number_left").Localize(), remaining) : "";
        PlaceLabel(hasStock: Stock.Content.Length > 0);
        if (remaining == 0)
            Button.Show(family.IsOwned(pack, player) ? $"<color={TextColors.Good}>{"owned".Localize()}</color>" : "sold_out".Localize(), null,
                isEnabled: false, isGold: false);
        else if (availableAt is { } time) Button.Show(TimeHelper.FormatTime(time - player.Rules.Now), null, isEnabled: true, isGold: false);
        else Button.Show(pack, isEnabled: true, isRecommended);
        if (OldPrice.OrNull() is { } label) label.Content = remaining == 0 ? "" : OldPriceOf(pack);
        KeyboardControl.IsDefault = isRecommended;
    }

    protected override void OnCreated()
    {
        (_labelPosition, _labelSize) = (Label.AnchoredPosition, Label.SizeDelta);
        Button.Clicked.Add(_ =>
        {
            if (_family.AvailableAgainAt(_pack, PlayerContext.Local) is { } availableAt)
                Toasts.Show(UtilityGame.Format("pack_in_refresh_time".Localize(),
                    TimeHelper.FormatTime(availableAt - GameManager.GetCurrentTime())));
            else if (ConfirmPurchase is null) Buy();
            else ConfirmPurchase(Buy);
        });
    }

    /// <summary>Updates the countdown of a pack that will be available again.</summary>
    protected override void OnActivated() => Every(1, () =>
    {
        if (_willBeAvailableAgain) Show(_family, _pack, PlayerContext.Local);
    });

    /// <summary>Centres the price if there is no stock number next to it.</summary>
    private void PlaceLabel(bool hasStock) => (Label.AnchoredPosition, Label.SizeDelta) = hasStock
        ? (_labelPosition, _labelSize) : (_labelPosition with { X = 0 }, _labelSize with { X = _labelSize.X + 2 * Math.Abs(_labelPosition.X) });

    /// <summary>Buys the pack. Asks for confirmation if the player doesn't have the hero who can wear a costume in it.</summary>
    private void Buy()
    {
        var player = PlayerContext.Local;
        var isHeroMissing = _pack.Rewards.Concat(_family.SelectedItemsOf(_pack, player)).Any(item =>
            CostumeRow.HeroIdOf(item) is { } hero && !player.Account.Heroes.IsUnlocked(hero));
        ShopHandler.Buy(_family, _pack, isHeroMissing ? "not_own_enough_hero".Localize() : null);
    }

    private static string OldPriceOf(PurchasePack pack) =>
        pack.DiscountPercent <= 0 ? ""
        : ShopPackCell.StrikeThrough(pack.PaymentMethod == PaymentMethod.GameCurrency ? pack.OriginalCost.Value.Format()
            : IAPManager.Instance.MultiplyPrice(pack.StoreProductId, 100f / (100 - pack.DiscountPercent), pack.OriginalPrice));
}
