namespace Eightfold;

/// <summary>Armoury event: shelves that fill with the gear that the player draws from chests. Each full shelf has a reward.</summary>
public sealed class ArmouryBlock : EventBlock
{
    private CellList<ArmouryShelf> _shelves = null!;
    private LiveEvent _live = null!;

    [FromTemplate] private Template ShelfTemplate { get; set; } = null!;
    [FromTemplate] private Transform Shelves { get; set; } = null!;

    internal override ModuleShowRewards? GiftOf(int step) => GiftIn(_shelves, step);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        _live = live;
        _shelves.Show(live.Claims[0].Steps(now), (cell, shelf) => cell.Show((GearShelf)shelf, (PlayerEventGachaCollection)standing));
    }

    protected override void OnCreated() =>
        _shelves = new CellList<ArmouryShelf>(ShelfTemplate, Shelves, cell => cell.Claimed = shelf => GameEventHandler.Claim(_live, _live.Claims[0], shelf));
}
