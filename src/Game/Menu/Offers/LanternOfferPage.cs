/*
 * Presents a single pack: its name, description, VIP points, discount, buy button and a lantern
 * for each item that has a position. Show can run again whenever the offer is refreshed, and sets
 * each of these anew from the pack. It relies on the cell list that OnCreated makes.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Offer page that shows the items of a pack in floating lanterns.</summary>
public sealed class LanternOfferPage : OfferPage
{
    private CellList<Lantern> _lanterns = null!;

    /// <summary>Positions of the lanterns relative to the centre of the page. Z is the scale.</summary>
    public List<Vector3> LanternPositions { get; set; } = [];

    [FromTemplate] private Template LanternTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lanterns { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text VipPoints { get; set; } = null!;

    /// <summary>Shown if the pack has a discount.</summary>
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;

    [FromTemplate] private Text Discount { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    internal override void Show(PackFamily family, List<PurchasePack> packs, PlayerContext player)
    {
        // Takes the first pack as the one to sell, so the caller must pass at least one.
        var pack = packs[0];
        PackName.Content = pack.GetName();
        Description.Content = UtilityGame.Format(pack.DescriptionKey.Localize(), pack.DiscountPercent);
        VipPoints.Content = UtilityGame.Format("number_vip_points".Localize(), pack.VipPoints.Format());
        // An empty label means no discount to show, which hides the pennant.
        Pennant.ActiveSelf = pack.DiscountLabel.Length > 0;
        Discount.Content = pack.DiscountLabel;
        // Index pairs each item with its number, which picks its position. Take stops at the
        // number of positions, so 3 positions and 5 items give lanterns 0, 1 and 2. As the bonus
        // is appended last, it is the first to be cut. Without positions there are no lanterns.
        _lanterns.Show([.. pack.Rewards.Concat(pack.Bonus).Take(LanternPositions.Count).Index()], (lantern, item) =>
        {
            // X and Y are the position, and Z becomes the same scale on all three axes.
            var position = LanternPositions[item.Index];
            (lantern.Rect.AnchoredPosition, lantern.Rect.LocalScale) = (new Vector2(position.X, position.Y), new Vector3(position.Z));
            lantern.Show(item.Item);
        });
        Price.Show(family, pack, player, isRecommended: true);
    }

    protected override void OnCreated() => _lanterns = new CellList<Lantern>(LanternTemplate, Lanterns);
}
