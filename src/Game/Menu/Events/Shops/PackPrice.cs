using System.Numerics;

namespace Eightfold;

/// <summary>
/// Buy button of a pack, with the remaining stock. When the pack isn't available, it shows whether the pack is sold
/// out, already owned, or when it comes back.
/// </summary>
public sealed class PackPrice : SceneComponent
{
    private PurchaseFamily _family = null!;
    private PurchasePack _pack = null!;
    private bool _isAway;
    private Vector2 _place, _room;

    /// <summary>Shows a question before the purchase, and calls its argument if the player agrees; null for no question.</summary>
    internal Action<Action>? Asks { get; set; }

    [FromTemplate] private PriceButton Button { get; set; } = null!;
    [FromTemplate] private Text Left { get; set; } = null!;
    [FromTemplate] private Text? OldPrice { get; set; }

    /// <summary>Label of the price, next to <see cref="Left"/>.</summary>
    [FromTemplate] private UiTransform Label { get; set; } = null!;

    /// <summary>Gets the initial keyboard focus if the button is golden.</summary>
    [FromTemplate] private Button Control { get; set; } = null!;

    /// <param name="isMain">Whether this is the recommended pack, with a golden button. Packs for real money or an ad never are.</param>
    internal void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player, bool isMain = false)
    {
        (_family, _pack) = (family, pack);
        isMain = pack.PaymentMethod == PaymentMethod.Free || isMain && pack.PaymentMethod == PaymentMethod.Money;
        var (left, back) = (family.RemainingOf(pack, player), family.AvailableAgainAt(pack, player));
        _isAway = back is not null;
        Left.Color = isMain ? Ink.OnGold : Ink.Good;
        Left.Content = left is > 0 && back is null ? UtilityGame.Format((pack.IsDaily ? "number_left_today" : "number_left").Localize(), left) : "";
        Place(isBesideNumber: Left.Content.Length > 0);
        if (left == 0)
            Button.Show(family.IsOwned(pack, player) ? $"<color={Ink.Good}>{"owned".Localize()}</color>" : "sold_out".Localize(), null,
                isOn: false, isGold: false);
        else if (back is { } at) Button.Show(TimeHelper.ToTimeSpanString(at - player.Rules.Now), null, isOn: true, isGold: false);
        else Button.Show(pack, isOn: true, isMain);
        if (OldPrice.OrNull() is { } old) old.Content = left == 0 ? "" : OldPriceOf(pack);
        Control.IsFirst = isMain;
    }

    protected override void OnCreated()
    {
        (_place, _room) = (Label.AnchoredPosition, Label.SizeDelta);
        Button.Clicked.Add(_ =>
        {
            if (_family.AvailableAgainAt(_pack, PlayerContext.Local) is { } back)
                AndroidUtils.ShowToast(UtilityGame.Format("pack_in_refresh_time".Localize(), TimeHelper.ToTimeSpanString(back - GameManager.GetCurrentTime())));
            else if (Asks is null) Buy();
            else Asks(Buy);
        });
    }

    /// <summary>Updates the countdown of a pack that comes back.</summary>
    protected override void OnActivated() => Every(1, () =>
    {
        if (_isAway) Show(_family, _pack, PlayerContext.Local);
    });

    /// <summary>Centres the price if there is no stock number next to it.</summary>
    private void Place(bool isBesideNumber) => (Label.AnchoredPosition, Label.SizeDelta) = isBesideNumber
        ? (_place, _room) : (_place with { X = 0 }, _room with { X = _room.X + 2 * Math.Abs(_place.X) });

    private void Buy() => ShopHandler.Buy(_family, _pack);

    private static string OldPriceOf(PurchasePack pack) =>
        pack.SaleOfPercent <= 0 ? ""
        : ShopPackCell.Struck(pack.PaymentMethod == PaymentMethod.Money ? pack.OriginalCost.Value.Format()
            : IAPManager.Instance.ChangeNumberInPriceLocal(pack.PackageNameIAP, 100f / (100 - pack.SaleOfPercent), pack.OriginPrice));
}
