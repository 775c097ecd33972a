/*
 * Show stores the land and fills the popup; afterwards purchases, shop changes and account reloads
 * redraw only the pack shelf, since title, scenery and figure depend on the land alone.
 */
namespace Eightfold;

/// <summary>Popup with the packs that are sold in a land.</summary>
public sealed class LandPacksPopup : AnimatedPanel
{
    /// <summary>
    /// Set by Show, which has to run before any Refresh.
    /// </summary>
    private Land _land = null!;

    /// <summary>Scenery of the land.</summary>
    [FromTemplate] private ParallaxBackground View { get; set; } = null!;

    [FromTemplate] private Text LandTitle { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;
    [FromTemplate] private PackShelfBlock Shelf { get; set; } = null!;

    public void Show(Land land, string worldName)
    {
        _land = land;
        View.Show(worldName);
        LandTitle.Content = land.Title.ToUpper();
        Figure.Show(land.HeroId);
        Refresh();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Shop signals also arrive while the popup is closed; the shelf is then left alone until
        // the next Show.
        SignalBase.Listen(this, () =>
        {
            if (IsOpened) Refresh();
        }, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    /// <summary>
    /// Only lands that have a shop may be shown here.
    /// </summary>
    private void Refresh() => Shelf.Show(_land.Shop!);
}
