namespace Eightfold;

/// <summary>Armoury event: shelves that fill with the gear that the player draws from chests. Each full shelf has a reward.</summary>
public sealed class ArmouryBlock : EventBlock
{
    private CellList<ArmouryShelf> _shelves = null!;
    private LiveEvent _liveEvent = null!;

    [FromTemplate] private Template ShelfTemplate { get; set; } = null!;
    [FromTemplate] private Transform Shelves { get; set; } = null!;

    internal override ModuleShowRewards? RewardsOf(int stepId) => FindRewards(_shelves, stepId);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        _shelves.Show(liveEvent.Claims[0].Steps(context), (cell, shelf) => cell.Show((GearShelf)shelf, (PlayerEventArmoury)progress));
    }

    protected override void OnCreated() =>
        _shelves = new CellList<ArmouryShelf>(ShelfTemplate, Shelves,
            cell => cell.Claimed = shelf => LiveEventRequests.Claim(_liveEvent, _liveEvent.Claims[0], shelf));
}
