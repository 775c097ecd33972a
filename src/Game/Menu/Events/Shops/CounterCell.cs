/*
 * Fills one shop cell from a pack's first reward and leaves stock, price and purchase to the price
 * button.
 */
namespace Eightfold;

/// <summary>Item in an event's shop, with its price.</summary>
public sealed class CounterCell : SceneComponent
{
    [FromTemplate] private Group Goods { get; set; } = null!;
    [FromTemplate] private Text ThingName { get; set; } = null!;
    [FromTemplate] private ModuleItemReward Thing { get; set; } = null!;

    /// <summary>Glow behind the highlighted item.</summary>
    [FromTemplate] private SceneObject Light { get; set; } = null!;

    [FromTemplate] private PackPrice Price { get; set; } = null!;

    internal void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player, bool isMain)
    {
        // Needs a pack with at least one reward; further rewards aren't displayed here.
        var thing = pack.Rewards[0];
        // Dims the cell only at exactly 0 remaining; any other result keeps it opaque.
        Goods.Alpha = family.RemainingOf(pack, player) == 0 ? 0.4f : 1;
        ThingName.Content = ThingTexts.GetLocalizeFromType(thing.Type, thing.Id);
        Thing.InitData(thing, "×{0}", isClaimed: false);
        Light.ActiveSelf = isMain;
        Price.Show(family, pack, player, isMain);
    }

    protected override void OnCreated() => Thing.SetOnClick(RewardDetails.OnClickReward);
}
