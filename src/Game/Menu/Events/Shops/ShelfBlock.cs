using System.Numerics;

namespace Eightfold;

/// <summary>What an event sells, side by side: the further right, the more. Four fit, three get more room; arrows lead to the others.</summary>
public sealed class ShelfBlock : EventBlock
{
    internal const string AnyWeek = "event_loop";

    private const int Most = 4;
    private const float Rise = 24, MostRise = 72, ScrollSeconds = 0.5f;

    /// <summary>So far the stands reach beyond their places.</summary>
    private const float Edge = 12;

    private CellList<ShelfCell> _cells = null!;

    /// <summary>Which shelf of the event, from 0 on.</summary>
    public int Shelf { get; set; }

    /// <summary>The pictures of the packs lie there.</summary>
    public string Sheet { get; set; } = AnyWeek;

    /// <summary>What they stand on.</summary>
    public string Stand { get; set; } = "event/stand_plain";

    /// <summary>What can't be had any more goes to the end.</summary>
    public bool SortsGone { get; set; }

    /// <summary>The last pack is the best one.</summary>
    public bool PraisesLast { get; set; }

    /// <summary>All but the first one are in demand.</summary>
    public bool AreHot { get; set; }

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;

    /// <summary>Where an event has several pages, each has some of its packs.</summary>
    public int FirstId { get; set; }

    /// <inheritdoc cref="FirstId"/>
    public int LastId { get; set; } = int.MaxValue;

    /// <summary>A hero isn't taken from a shelf: he is offered where he himself is seen.</summary>
    internal override void Show(LiveEvent live, object standing, EventContext now) =>
        Show(live.Shops[Shelf], PacksOf(live.Shops[Shelf]).FindAll(pack => pack.HeroId < 0));

    /// <summary>The same for what no event sells.</summary>
    public void Show(PurchaseFamily family) => Show(family, PacksOf(family));

    /// <summary>The same for some of its packs.</summary>
    internal void Show(PurchaseFamily family, List<PurchasePack> packs)
    {
        var player = PlayerContext.Local;
        if (SortsGone) packs = [.. packs.OrderBy(pack => family.RemainingOf(pack, player) == 0)];
        var visible = Math.Clamp(packs.Count, 3, Most);
        var width = (View.Rect.Size.X - Edge) / visible;
        _cells.Show([.. packs.Index()], (cell, pack) =>
        {
            // As high as the shelf, also when the window gets lower.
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
