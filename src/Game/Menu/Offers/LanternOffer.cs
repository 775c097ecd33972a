/*
 * Fills a page with the texts, price and items of one pack, the first in the list it gets.
 * OnCreated builds the cell list that Show fills, so it has to run first. The configured places
 * decide both where the lanterns hang and how many there can be.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Offer page that shows the items of a pack in floating lanterns.</summary>
public sealed class LanternOffer : OfferPage
{
    private CellList<Lantern> _lanterns = null!;

    /// <summary>Positions of the lanterns relative to the centre of the page. Z is the scale.</summary>
    public List<Vector3> Places { get; set; } = [];

    [FromTemplate] private Template LanternTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lanterns { get; set; } = null!;
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text VipPoints { get; set; } = null!;
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;
    [FromTemplate] private Text Gain { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;

    internal override void Show(PurchaseFamily family, List<PurchasePack> packs, PlayerContext player)
    {
        // The list must not be empty. Further packs in it are ignored.
        var pack = packs[0];
        PackName.Content = pack.GetName();
        Description.Content = UtilityGame.Format(pack.Description.Localize(), pack.SaleOfPercent);
        VipPoints.Content = UtilityGame.Format("number_vip_points".Localize(), pack.VipPoint.Format());
        Pennant.ActiveSelf = pack.DiscountLabel.Length > 0;
        Gain.Content = pack.DiscountLabel;
        // Rewards come before the bonus, and items beyond the number of places are dropped. With 5
        // places, 4 rewards and 3 bonus items, the first bonus item gets the last lantern and the
        // other two are not shown. The limit also keeps the index within Places.
        _lanterns.Show([.. pack.Rewards.Concat(pack.Bonus).Take(Places.Count).Index()], (lantern, thing) =>
        {
            // A place of (120, -40, 0.8) puts the lantern at (120, -40) and scales it by 0.8 on
            // all axes.
            var place = Places[thing.Index];
            (lantern.Rect.AnchoredPosition, lantern.Rect.LocalScale) = (new Vector2(place.X, place.Y), new Vector3(place.Z));
            lantern.Show(thing.Item);
        });
        Price.Show(family, pack, player, isMain: true);
    }

    protected override void OnCreated() => _lanterns = new CellList<Lantern>(LanternTemplate, Lanterns);
}
