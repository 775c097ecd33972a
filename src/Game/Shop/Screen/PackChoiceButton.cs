/*
 * One entry in the list of PackChoicePage, which sets Selected once per button and calls Show on
 * each redraw. The toggle reports whichever pack Show stored last, so a button can be reused for
 * another pack.
 */
namespace Eightfold;

/// <summary>Button that selects a pack. It shows the price, or that the pack is sold out.</summary>
public sealed class PackChoiceButton : SceneComponent
{
    private PurchasePack _pack = null!;

    public Action<PurchasePack> Selected { get; set; } = _ => { };

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Price { get; set; } = null!;
    [FromTemplate] private SceneObject FreeBadge { get; set; } = null!;
    [FromTemplate] private SceneObject SoldOutMark { get; set; } = null!;

    public void Show(PackFamily family, PurchasePack pack, PlayerContext player, bool isSelected)
    {
        _pack = pack;
        // The remainder is null for a pack without a known limit; null == 0 is false, so such a
        // pack never reads as sold out.
        var isSoldOut = family.RemainingPurchasesOf(pack, player) == 0;
        PackName.Content = pack.GetName();
        Price.Content = (isSoldOut, pack.PaymentMethod) switch
        {
            (true, _) => "sold_out".Localize(),
            (_, PaymentMethod.Store) => pack.GetPrice(),
            (_, PaymentMethod.GameCurrency) => CurrencyTexts.FormatAmount((int)pack.Cost.MoneyType, pack.Cost.Value),
            _ => TextKeys.FREE.Localize(),
        };
        (FreeBadge.ActiveSelf, SoldOutMark.ActiveSelf) = (!isSoldOut && pack.PaymentMethod is (PaymentMethod.Free or PaymentMethod.Ad), isSoldOut);
        // Set silently because Selected makes the page call Show again, which would otherwise lead
        // back here.
        Toggle.SetSilently(isSelected);
    }

    protected override void OnCreated() => Toggle.WhenTurnedOn(() => Selected(_pack));
}
