using System.Numerics;

namespace Eightfold;

/// <summary>What a pack of an event costs and how often it is still there; it says so when it is gone, or the player's already.</summary>
public sealed class PackPrice : SceneComponent
{
    private PurchaseFamily _family = null!;
    private PurchasePack _pack = null!;
    private bool _isAway;
    private Vector2 _place, _room;

    /// <summary>Asked before it is bought; null for no question. Gets what goes on.</summary>
    internal Action<Action>? Asks { get; set; }

    [FromTemplate] private PriceButton Button { get; set; } = null!;
    [FromTemplate] private Text Left { get; set; } = null!;
    [FromTemplate] private Text? OldPrice { get; set; }

    /// <summary>The price itself, beside <see cref="Left"/>.</summary>
    [FromTemplate] private UiTransform Label { get; set; } = null!;

    /// <summary>Keys begin with the golden one.</summary>
    [FromTemplate] private Button Control { get; set; } = null!;

    /// <param name="isMain">It is the one to take first. What costs real money or a video never is.</param>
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

    /// <summary>What comes back says when.</summary>
    protected override void OnActivated() => Every(1, () =>
    {
        if (_isAway) Show(_family, _pack, PlayerContext.Local);
    });

    /// <summary>Alone, the price stands in the middle.</summary>
    private void Place(bool isBesideNumber) => (Label.AnchoredPosition, Label.SizeDelta) = isBesideNumber
        ? (_place, _room) : (_place with { X = 0 }, _room with { X = _room.X + 2 * Math.Abs(_place.X) });

    private void Buy() => ShopHandler.Buy(_family, _pack);

    private static string OldPriceOf(PurchasePack pack) =>
        pack.SaleOfPercent <= 0 ? ""
        : ShopPackCell.Struck(pack.PaymentMethod == PaymentMethod.Money ? pack.OriginalCost.Value.Format()
            : IAPManager.Instance.ChangeNumberInPriceLocal(pack.PackageNameIAP, 100f / (100 - pack.SaleOfPercent), pack.OriginPrice));
}
