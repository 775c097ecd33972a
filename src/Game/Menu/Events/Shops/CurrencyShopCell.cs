/*
 * Presents a pack by its first reward, while the nested buy button handles stock, price and
 * purchase for the same pack.
 */
namespace Eightfold;

/// <summary>Item in an event's shop, with its price.</summary>
public sealed class CurrencyShopCell : SceneComponent
{
    [FromTemplate] private UiGroup Content { get; set; } = null!;
    [FromTemplate] private Text ItemName { get; set; } = null!;
    [FromTemplate] private ModuleItemReward Item { get; set; } = null!;

    /// <summary>Glow behind the highlighted item.</summary>
    [FromTemplate] private SceneObject Glow { get; set; } = null!;

    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    internal void Show(PackFamily family, PurchasePack pack, PlayerContext player, bool isRecommended)
    {
        // An empty reward list would throw here, before anything in the cell changes.
        var item = pack.Rewards[0];
        Content.Alpha = family.RemainingPurchasesOf(pack, player) == 0 ? 0.4f : 1;
        ItemName.Content = ItemTexts.GetName(item.Type, item.Id);
        Item.InitData(item, "×{0}", isClaimed: false);
        Glow.ActiveSelf = isRecommended;
        // The button decides on gold itself: a free pack gets a golden button even without the
        // glow.
        Price.Show(family, pack, player, isRecommended);
    }

    protected override void OnCreated() => Item.SetOnClick(RewardDetails.ShowDetailOfCell);
}
