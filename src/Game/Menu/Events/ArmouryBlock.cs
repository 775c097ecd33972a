namespace Eightfold;

/// <summary>Armoury event: shelves that fill with the gear that the player draws from chests. Each full shelf has a reward.</summary>
public sealed class ArmouryBlock : EventBlock
{
    private CellList<ArmouryShelf> _shelves = null!;
    private LiveEvent _live = null!;

    [FromTemplate] private Template ShelfTemplate { get; set; } = null!;
    [FromTemplate] private Transform Shelves { get; set; } = null!;

    internal override ModuleShowRewards? RewardsOf(int stepId) => FindRewards(_shelves, stepId);

    internal override void Show(LiveEvent live, object progress, EventContext context)
    {
        _live = live;
        _shelves.Show(live.Claims[0].Steps(context), (cell, shelf) => cell.Show((GearShelf)shelf, (PlayerEventGachaCollection)progress));
    }

    protected override void OnCreated() =>
        _shelves = new CellList<ArmouryShelf>(ShelfTemplate, Shelves, cell => cell.Claimed = shelf => GameEventHandler.Claim(_live, _live.Claims[0], shelf));
}
