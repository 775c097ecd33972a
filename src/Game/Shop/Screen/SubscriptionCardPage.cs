namespace Eightfold;

/// <summary>Shop page with subscription cards, which give daily rewards for a month or for life.</summary>
public sealed class SubscriptionCardPage : ShopPage
{
    private CellList<SubscriptionCardCell> _cells = null!;

    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform Cards { get; set; } = null!;

    internal override void Show(ShopTabContent content, PlayerContext player) =>
        _cells.Show(content.PacksFor(player), (cell, pack) => cell.Show(content.Family!, pack, player));

    protected override void OnCreated() => _cells = new CellList<SubscriptionCardCell>(CardTemplate, Cards);
}
