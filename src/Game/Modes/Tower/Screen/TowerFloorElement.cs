namespace Eightfold;

/// <summary>Tower floor in the list: completed, next or locked. The next one shows the heroes and the enemies inside.</summary>
public sealed class TowerFloorElement : ListCell
{
    private FloorSelection _tower = null!;
    private int _floorId;

    [FromTemplate] private Image Wall { get; set; } = null!;
    [FromTemplate] private Image Ledge { get; set; } = null!;
    [FromTemplate] private TowerRoom Room { get; set; } = null!;

    /// <summary>Shown only at the top floor.</summary>
    [FromTemplate] private SceneObject TopFloorDecoration { get; set; } = null!;

    /// <summary>Shown only at the first floor.</summary>
    [FromTemplate] private SceneObject BottomFloorDecoration { get; set; } = null!;

    [FromTemplate] private Button FloorBtn { get; set; } = null!;

    /// <summary>Line between the floor and its sign.</summary>
    [FromTemplate] private SceneObject SignLine { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;
    [FromTemplate] private Text FloorTxt { get; set; } = null!;
    [FromTemplate] private Image StatusIcon { get; set; } = null!;

    public void Show(FloorSelection tower, int floorId, bool isTop)
    {
        (_tower, _floorId) = (tower, floorId);
        var (isDone, isNext, isBoss) = (floorId <= tower.CompletedFloor, floorId == tower.CompletedFloor + 1, floorId % TowerHelper.FloorsToBoss == 0);
        Wall.Sprite = World.Assets.Sprite($"tower/floor{(isBoss && !isNext ? "_boss" : "")}_{(isDone ? "done" : isNext ? "open" : "closed")}");
        Ledge.Sprite = World.Assets.Sprite(isDone ? "tower/ledge_done" : "tower/ledge");
        Room.Object.ActiveSelf = isNext;
        if (isNext) Room.Show(tower.Difficulty, floorId);
        (TopFloorDecoration.ActiveSelf, BottomFloorDecoration.ActiveSelf) = (isTop, floorId == 1);
        FloorTxt.Content = ManagerTowerMode.GetFloorName(floorId);
        StatusIcon.Sprite = World.Assets.Sprite(isDone ? "common/glyph_check" : isBoss ? "feature/3" : isNext ? "common/glyph_arrow" : "common/glyph_lock");
        StatusIcon.Color = isDone ? TextColors.Good : isBoss ? Color.White : isNext ? TextColors.Gold : TextColors.Secondary;
        FloorTxt.Color = isNext ? Color.White : TextColors.Secondary;
        Refresh();
    }

    protected override void OnCreated() => FloorBtn.Clicked.Add(_ => _tower.MoveToFloor(_floorId));

    /// <summary>Updates the selection. Buttons of floors further up are hidden, because they would overlap the title.</summary>
    protected override void Refresh()
    {
        FloorBtn.Object.ActiveSelf = SignLine.ActiveSelf = _floorId <= _tower.SelectedFloor + 1;
        Selected.ActiveSelf = _floorId == _tower.SelectedFloor;
    }
}
