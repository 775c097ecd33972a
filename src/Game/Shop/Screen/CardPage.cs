namespace Eightfold;

/// <summary>Shop page with subscription cards, which give daily rewards for a month or for life.</summary>
public sealed class CardPage : ShopPage
{
    private CellList<CardCell> _cells = null!;

    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;

    internal override void Show(ShopShelf shelf, PlayerContext player) =>
        _cells.Show(shelf.PacksFor(player), (cell, pack) => cell.Show(shelf.Family!, pack, player));

    protected override void OnCreated() => _cells = new CellList<CardCell>(CardTemplate, Cards);
}
