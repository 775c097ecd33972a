namespace Eightfold;

/// <summary>Scrolling list of the tower's floors, highest on top. The floor in the middle of the view is selected.</summary>
public sealed class FloorSelection : SceneComponent, IListSource
{
    private const float FloorHeight = 232, ScrollSeconds = 0.2f;

    private int _topFloor;
    private int _shownCompletedFloor;
    private float _viewHeight;

    public DifficultyLevel Difficulty { get; private set; } = DifficultyLevel.Normal;

    public int SelectedFloor { get; private set; }

    /// <summary>Highest completed floor.</summary>
    public int CompletedFloor => DataAccountPlayer.PlayerTower?.GetCompletedFloor((int)Difficulty) ?? 0;

    [FromTemplate] private ListView Scroller { get; set; } = null!;
    [FromTemplate] private Template FloorTemplate { get; set; } = null!;
    [FromTemplate] private FloorDetails Details { get; set; } = null!;

    int IListSource.Count => _topFloor;

    /// <summary>Shows the tower at a difficulty, scrolled to the next floor to play.</summary>
    public void Show(DifficultyLevel difficulty)
    {
        (Difficulty, _topFloor) = (difficulty, TowerFloors.Of(difficulty).CountFloors());
        _shownCompletedFloor = CompletedFloor;
        Rebuild(Math.Min(_shownCompletedFloor + 1, _topFloor));
    }

    /// <summary>Updates the floors after new data has arrived. Keeps the selected floor unless the player's progress has changed.</summary>
    public void UpdateProgress()
    {
        if (CompletedFloor == _shownCompletedFloor) SelectSnappedFloor();
        else Show(Difficulty);
    }

    public void MoveToFloor(int floorId, float seconds = ScrollSeconds) => Scroller.ScrollToRow(_topFloor - floorId, 0.5f, 0.5f, seconds);

    /// <summary>Updates the list when the team changes, because the row of the next floor shows the team's heroes.</summary>
    protected override void OnCreated() => Details.TeamChanged = () => Scroller.Reload(keepPosition: true);

    protected override void OnEveryFrame()
    {
        if (Scroller.Rect.Size.Y != _viewHeight) Rebuild(SelectedFloor);
        else if (_topFloor - Scroller.SnappedRow != SelectedFloor) SelectSnappedFloor();
    }

    float IListSource.SizeOf(int index) => FloorHeight;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var floor = list.TakeCell<TowerFloorElement>(FloorTemplate);
        floor.Show(this, _topFloor - index, isTop: index == 0);
        return floor;
    }

    /// <summary>Rebuilds the list. Its padding lets the first and the last floor scroll to the middle, at any window height.</summary>
    private void Rebuild(int selectedFloor)
    {
        _viewHeight = Scroller.Rect.Size.Y;
        Scroller.Padding = (_viewHeight - FloorHeight) / 2;
        Scroller.Source = this;
        MoveToFloor(selectedFloor, seconds: 0);
        SelectSnappedFloor();
    }

    private void SelectSnappedFloor()
    {
        SelectedFloor = _topFloor - Scroller.SnappedRow;
        Scroller.Refresh();
        Details.Show(Difficulty, SelectedFloor, CompletedFloor);
    }
}
