namespace Eightfold;

/// <summary>Tab with the packs that are sold for arena coins, a limited number of times per season.</summary>
public sealed class ArenaShopPage : ArenaPage
{
    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;

    [FromTemplate] private Transform Content { get; set; } = null!;

    public override void Show()
    {
        var (family, player) = (PackFamily.ArenaShop, PlayerContext.Local);
        _cells.Show([.. family.Packs.OnSale(player)], (cell, pack) => cell.Show(family, pack, player));
    }

    protected override void OnCreated() => _cells = new CellList<ShopPackCell>(PackTemplate, Content);
}
