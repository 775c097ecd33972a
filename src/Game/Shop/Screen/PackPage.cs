using System.Numerics;

namespace Eightfold;

/// <summary>Shop page with packs side by side.</summary>
public sealed class PackPage : ShopPage
{
    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;
    [FromTemplate] private ScrollView? View { get; set; }
    [FromTemplate] private ButtonInfoController? About { get; set; }

    public override void Begin()
    {
        _cells.HideAll();
        View.OrNull()?.ScrollTo(Vector2.Zero);
    }

    internal override void Show(ShopShelf shelf, PlayerContext player)
    {
        _cells.Show(shelf.PacksFor(player), (cell, pack) => cell.Show(shelf.Family!, pack, player));
        ShowTime(shelf, player);
        if (About.OrNull() is { } about) (about.Object.ActiveSelf, about.DetailInfo) = (shelf.About is not null, shelf.About ?? "");
    }

    protected override void OnCreated() => _cells = new CellList<ShopPackCell>(PackTemplate, Packs);
}
