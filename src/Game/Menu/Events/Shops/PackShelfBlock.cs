using System.Numerics;

namespace Eightfold;

/// <summary>
/// Packs of an event or offer, side by side on a shelf that rises to the right. Three or four are visible at once;
/// arrows scroll to the next ones.
/// </summary>
public sealed class PackShelfBlock : EventBlock
{
    internal const string DefaultImageFolder = "event_loop";

    private const int MaxVisiblePacks = 4;
    private const float StepHeight = 24, MaxTotalHeight = 72, ScrollSeconds = 0.5f;

    /// <summary>Width of the shelf's edge, which the packs can't use.</summary>
    private const float EdgeWidth = 12;

    private CellList<PackShelfCell> _cells = null!;

    /// <summary>Index of the pack family in <see cref="LiveEvent.Shops"/>.</summary>
    public int ShopIndex { get; set; }

    /// <summary>Folder of the packs' images.</summary>
    public string ImageFolder { get; set; } = DefaultImageFolder;

    /// <summary>Prefix of the sprite names for the stands below the packs. The number of visible packs is appended.</summary>
    public string StandSpritePrefix { get; set; } = "event/stand_plain";

    /// <summary>Whether sold-out packs move to the end.</summary>
    public bool MovesSoldOutToEnd { get; set; }

    /// <summary>Whether the pack with the highest additional value is labelled as the best one.</summary>
    public bool LabelsBest { get; set; }

    /// <summary>Whether all packs but the first are labelled as hot.</summary>
    public bool LabelsOthersAsHot { get; set; }

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Button Previous { get; set; } = null!;
    [FromTemplate] private Button Next { get; set; } = null!;

    /// <summary>Lowest pack id on this page, if an event divides its packs between several pages.</summary>
    public int FirstPackId { get; set; }

    /// <summary>Highest pack id on this page, if an event divides its packs between several pages.</summary>
    public int LastPackId { get; set; } = int.MaxValue;

    /// <summary>Shows the event's packs, except those for a certain hero, which have their own page.</summary>
    internal override void Show(LiveEvent liveEvent, object progress, EventContext context) =>
        Show(liveEvent.Shops[ShopIndex], PacksOf(liveEvent.Shops[ShopIndex]).FindAll(pack => pack.HeroId < 0));

    /// <summary>Shows packs that don't belong to an event.</summary>
    public void Show(PackFamily family) => Show(family, PacksOf(family));

    /// <summary>Shows some packs of a family.</summary>
    internal void Show(PackFamily family, List<PurchasePack> packs)
    {
        var player = PlayerContext.Local;
        if (MovesSoldOutToEnd) packs = [.. packs.OrderBy(pack => family.RemainingPurchasesOf(pack, player) == 0)];
        var visibleCount = Math.Clamp(packs.Count, 3, MaxVisiblePacks);
        var width = (View.Rect.Size.X - EdgeWidth) / visibleCount;
        var best = LabelsBest ? packs.MaxBy(pack => pack.ExtraValuePercent) : null;
        // The view ends a little before the last pack, where the next stand would begin. Packs that all fit must not scroll because of that.
        if (packs.Count <= MaxVisiblePacks) View.ScrollTo(Vector2.Zero);
        View.Horizontal = packs.Count > MaxVisiblePacks;
        _cells.Show([.. packs.Index()], (cell, pack) =>
        {
            // Height 0 means the height of the shelf, even if the window is resized.
            cell.Rect.Size = new Vector2(width, 0);
            cell.SetStand(this, visibleCount, pack.Index * Math.Min(StepHeight, MaxTotalHeight / packs.Count));
            cell.Show(family, pack.Item, player, pack.Item == best ? "best" : LabelsOthersAsHot && pack.Index > 0 ? "hot" : "");
        });
        ShowArrows();
    }

    protected override void OnCreated()
    {
        _cells = new CellList<PackShelfCell>(PackTemplate, View.Content);
        View.Scrolled.Add(_ => ShowArrows());
        Previous.Clicked.Add(_ => ScrollBy(-MaxVisiblePacks));
        Next.Clicked.Add(_ => ScrollBy(MaxVisiblePacks));
    }

    private void ScrollBy(int packs)
    {
        var packWidth = (View.Rect.Size.X - EdgeWidth) / MaxVisiblePacks;
        var firstIndex = MathF.Round(View.Position.X / packWidth) + packs;
        View.ScrollTo(new Vector2(firstIndex > 0 ? firstIndex * packWidth + EdgeWidth / 2 : 0, 0), ScrollSeconds);
    }

    private List<PurchasePack> PacksOf(PackFamily family) =>
        [.. family.Packs.OnSale(PlayerContext.Local).Where(pack =>
            pack.Id >= FirstPackId && pack.Id <= LastPackId && pack.IsFor(DataAccountPlayer.Account.Info.IsFreeUser))];

    private void ShowArrows() =>
        (Previous.Object.ActiveSelf, Next.Object.ActiveSelf) = (View.Position.X > EdgeWidth, View.MaxPosition.X - View.Position.X > EdgeWidth);
}
