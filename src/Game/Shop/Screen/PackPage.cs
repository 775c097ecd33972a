/*
 * Lists the tab's packs as cells and redraws them on each Show. When a tab is opened afresh,
 * ModuleUIShop calls OnOpened before Show, so the old cells are cleared and the view scrolled back
 * first; on a return from another screen it skips OnOpened.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shop page with packs side by side.</summary>
public sealed class PackPage : ShopPage
{
    private CellList<ShopPackCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;
    [FromTemplate] private ScrollView? View { get; set; }
    [FromTemplate] private HelpButton? InfoButton { get; set; }

    public override void OnOpened()
    {
        _cells.HideAll();
        View.OrNull()?.ScrollTo(Vector2.Zero);
    }

    internal override void Show(ShopTabContent content, PlayerContext player)
    {
        _cells.Show(content.PacksFor(player), (cell, pack) => cell.Show(content.Family!, pack, player));
        ShowTime(content, player);
        // Set on each call, since tabs with the same page name share one instance.
        if (InfoButton.OrNull() is { } infoButton)
            (infoButton.Object.ActiveSelf, infoButton.HelpTextKey) = (content.InfoKey is not null, content.InfoKey ?? "");
    }

    protected override void OnCreated() => _cells = new CellList<ShopPackCell>(PackTemplate, Packs);
}
