namespace Eightfold;

/// <summary>Shop page with one large pack and a list of the others. The first pack that wasn't bought yet is selected automatically.</summary>
public sealed class ChoicePage : ShopPage
{
    private CellList<PackChoice> _choices = null!;
    private PurchasePack? _chosen;
    private int? _left;
    private ShopShelf _shelf = null!;

    /// <summary>Whether bought packs move to the end.</summary>
    public bool SortsBought { get; set; }

    [FromTemplate] private Template ChoiceTemplate { get; set; } = null!;
    [FromTemplate] private Transform Choices { get; set; } = null!;
    [FromTemplate] private ShopPackCell Pack { get; set; } = null!;

    public override void Begin() => _chosen = null;

    internal override void Show(ShopShelf shelf, PlayerContext player)
    {
        var (family, packs) = (shelf.Family!, shelf.PacksFor(player));
        // There are no packs left when an event has just ended.
        if (packs.Count == 0) return;
        if (SortsBought) packs = [.. packs.OrderBy(pack => IsBought(family, pack, player))];
        _shelf = shelf;
        if (_chosen is null || family.RemainingOf(_chosen, player) != _left) _chosen = packs.Find(pack => !IsBought(family, pack, player)) ?? packs[0];
        _left = family.RemainingOf(_chosen, player);
        _choices.Show(packs, (choice, pack) => choice.Show(family, pack, player, pack == _chosen));
        Pack.Show(family, _chosen, player);
        ShowTime(shelf, player);
    }

    protected override void OnCreated() => _choices = new CellList<PackChoice>(ChoiceTemplate, Choices, made: choice => choice.Chosen = Choose);

    private static bool IsBought(PurchaseFamily family, PurchasePack pack, PlayerContext player) =>
        (family.RemainingOf(pack, player) ?? pack.Limit) != pack.Limit;

    private void Choose(PurchasePack pack)
    {
        (_chosen, _left) = (pack, _shelf.Family!.RemainingOf(pack, PlayerContext.Local));
        Show(_shelf, PlayerContext.Local);
    }
}
