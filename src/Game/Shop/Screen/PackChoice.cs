/*
 * Show stores the pack and draws its name, price and marks; turning the toggle on later passes
 * that stored pack to Chosen. The owner sets Chosen, and until then a press has no effect.
 */
namespace Eightfold;

/// <summary>Button that selects a pack. It shows the price, or that the pack is sold out.</summary>
public sealed class PackChoice : SceneComponent
{
    private PurchasePack _pack = null!;

    public Action<PurchasePack> Chosen { get; set; } = _ => { };

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Price { get; set; } = null!;
    [FromTemplate] private SceneObject Gift { get; set; } = null!;
    [FromTemplate] private SceneObject Gone { get; set; } = null!;

    public void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player, bool isChosen)
    {
        _pack = pack;
        // Only a remainder of exactly 0 counts as sold out.
        var isGone = family.RemainingOf(pack, player) == 0;
        PackName.Content = pack.GetName();
        // Sold out is tested first and hides the price whatever the payment method. Methods other
        // than Store and Money, such as Video, read as free.
        Price.Content = (isGone, pack.PaymentMethod) switch
        {
            (true, _) => "sold_out".Localize(),
            (_, PaymentMethod.Store) => pack.GetPrice(),
            (_, PaymentMethod.Money) => CurrencyTexts.Count((int)pack.Cost.MoneyType, pack.Cost.Value),
            _ => Keys.FREE.Localize(),
        };
        (Gift.ActiveSelf, Gone.ActiveSelf) = (!isGone && pack.PaymentMethod is (PaymentMethod.Free or PaymentMethod.Video), isGone);
        Toggle.SetSilently(isChosen);
    }

    protected override void OnCreated() => Toggle.WhenTurnedOn(() => Chosen(_pack));
}
