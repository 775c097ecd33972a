using System.Numerics;

namespace Eightfold;

/// <summary>
/// Packs of an event or offer, side by side on a shelf that rises to the right. Three or four are visible at once;
/// arrows scroll to the others.
/// </summary>
public sealed class ShelfBlock : EventBlock
{
    internal const string AnyWeek = "event_loop";

    private const int Most = 4;
    private const float Rise = 24, MostRise = 72, ScrollSeconds = 0.5f;

    /// <summary>Width that the shelf's edge needs in addition to the packs.</summary>
    private const float Edge = 12;

    private CellList<ShelfCell> _cells = null!;

    /// <summary>Index of the pack family in <see cref="LiveEvent.Shops"/>.</summary>
    public int Shelf { get; set; }

    /// <summary>Folder of the packs' images.</summary>
    public string Sheet { get; set; } = AnyWeek;

    /// <summary>Beginning of the sprite names for the stands. The number of visible packs follows.</summary>
    public string Stand { get; set; } = "event/stand_plain";

    /// <summary>Whether sold-out packs move to the end.</summary>
    public bool SortsGone { get; set; }

    /// <summary>Whether the last pack is labelled as the best one.</summary>
    public bool PraisesLast { get; set; }

    /// <summary>Whether all packs but the first are labelled as hot.</summary>
    public bool AreHot { get; set; }

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;

    /// <summary>Range of pack ids on this page, if an event divides its packs between several pages.</summary>
    public int FirstId { get; set; }

    /// <inheritdoc cref="FirstId"/>
    public int LastId { get; set; } = int.MaxValue;

    /// <summary>Leaves out packs with a hero: they have their own page.</summary>
    internal override void Show(LiveEvent live, object standing, EventContext now) =>
        Show(live.Shops[Shelf], PacksOf(live.Shops[Shelf]).FindAll(pack => pack.HeroId < 0));

    /// <summary>Shows packs that don't belong to an event.</summary>
    public void Show(PurchaseFamily family) => Show(family, PacksOf(family));

    /// <summary>Shows some packs of a family.</summary>
    internal void Show(PurchaseFamily family, List<PurchasePack> packs)
    {
        var player = PlayerContext.Local;
        if (SortsGone) packs = [.. packs.OrderBy(pack => family.RemainingOf(pack, player) == 0)];
        var visible = Math.Clamp(packs.Count, 3, Most);
        var width = (View.Rect.Size.X - Edge) / visible;
        _cells.Show([.. packs.Index()], (cell, pack) =>
        {
            // Height 0 means the height of the shelf, even if the window is resized.
            cell.Rect.Size = new Vector2(width, 0);
            cell.Stand(this, visible, pack.Index * Math.Min(Rise, MostRise / packs.Count));
            cell.Show(family, pack.Item, player, PraisesLast && pack.Index == packs.Count - 1 ? "best" : AreHot && pack.Index > 0 ? "hot" : "");
        });
        ShowArrows();
    }

    protected override void OnCreated()
    {
        _cells = new CellList<ShelfCell>(PackTemplate, View.Content);
        View.Scrolled.Add(_ => ShowArrows());
        Previous.Clicked.Add(_ => View.ScrollTo(Vector2.Zero, ScrollSeconds));
        Next.Clicked.Add(_ => View.ScrollTo(View.MaxPosition, ScrollSeconds));
    }

    private List<PurchasePack> PacksOf(PurchaseFamily family) =>
        [.. family.Packs.OnSale(PlayerContext.Local).Where(pack =>
            pack.Id >= FirstId && pack.Id <= LastId && pack.IsFor(DataAccountPlayer.Own.Info.IsFreeUser))];

    private void ShowArrows() =>
        (Previous.Object.ActiveSelf, Next.Object.ActiveSelf) = (View.Position.X > Edge, View.MaxPosition.X - View.Position.X > Edge);
}
