namespace Eightfold;

/// <summary>Packs of an event, each presented on a stage: heroes wear the costumes, and the other contents are listed beside them.</summary>
public sealed class ShowcaseBlock : EventBlock
{
    private CellList<ShowcaseCell> _cells = null!;

    /// <summary>Whether the player can buy only one of the packs. The purchase then has to be confirmed.</summary>
    public bool AllowsOnlyOnePurchase { get; set; }

    [FromTemplate] private Template StageTemplate { get; set; } = null!;
    [FromTemplate] private Transform Stages { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (family, player) = (liveEvent.Shop!, PlayerContext.Local);
        _cells.Show([.. family.Packs.OnSale(player)], (cell, pack) => cell.Show(family, pack, player, AllowsOnlyOnePurchase));
    }

    protected override void OnCreated() => _cells = new CellList<ShowcaseCell>(StageTemplate, Stages);
}
