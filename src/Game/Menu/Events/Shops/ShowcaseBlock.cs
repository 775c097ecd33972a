namespace Eightfold;

/// <summary>What is worth a stage of its own: heroes wear what is sold, and beside them stands what comes along.</summary>
public sealed class ShowcaseBlock : EventBlock
{
    private CellList<ShowcaseCell> _cells = null!;

    /// <summary>Whoever has bought one can't have another.</summary>
    public bool IsOnlyOne { get; set; }

    [FromTemplate] private Template StageTemplate { get; set; } = null!;
    [FromTemplate] private Transform Stages { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (family, player) = (live.Shop!, PlayerContext.Local);
        _cells.Show([.. family.Packs.OnSale(player)], (cell, pack) => cell.Show(family, pack, player, IsOnlyOne));
    }

    protected override void OnCreated() => _cells = new CellList<ShowcaseCell>(StageTemplate, Stages);
}
