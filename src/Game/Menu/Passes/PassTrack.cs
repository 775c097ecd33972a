namespace Eightfold;

/// <summary>Scrollable track with the levels of a pass. The next major level is always visible at the edge.</summary>
public sealed class PassTrack : SceneComponent, IListSource
{
    private const float ScrollSeconds = 0.5f, UnlockDelaySeconds = 0.4f, UnlockIntervalSeconds = 0.05f;

    private readonly List<IReadOnlyList<IEventStep>> _tracks = [];
    private PassLevelCell _majorLevel = null!;
    private LiveEvent _liveEvent = null!;
    private IPass _pass = null!;
    private EventContext _context;

    /// <summary>Whether the premium track is shown with locks. After a purchase, they stay until the player sees the track again.</summary>
    private bool _isLocked;

    private double _visibleSince;

    /// <summary>Width of a level.</summary>
    public float CellWidth { get; set; } = 138;

    /// <summary>Number of levels above each other.</summary>
    public int Rows { get; set; } = 1;

    /// <summary>Number of levels from one major level to the next.</summary>
    public int MajorLevelInterval { get; set; } = 10;

    [FromTemplate] private ListView LevelList { get; set; } = null!;
    [FromTemplate] private Template ColumnTemplate { get; set; } = null!;
    [FromTemplate] private Template LevelTemplate { get; set; } = null!;

    /// <summary>Position of the next major level, at the edge.</summary>
    [FromTemplate] private Transform MajorLevelParent { get; set; } = null!;

    private int LevelCount => _tracks.Count == 0 ? 0 : _tracks[0].Count;

    int IListSource.Count => (LevelCount + Rows - 1) / Rows;

    internal void Show(LiveEvent liveEvent, IPass pass, EventContext context)
    {
        (_liveEvent, _pass, _context, _visibleSince) = (liveEvent, pass, context, World.Time.UnscaledNow);
        _isLocked |= !pass.IsPremium;
        _tracks.Clear();
        _tracks.AddRange(liveEvent.Claims.OfType<PassClaim>().Select(claim => claim.Steps(context)));
        if (ReferenceEquals(LevelList.Source, this)) LevelList.Reload(keepPosition: true);
        else LevelList.Source = this;
        ShowMajorLevel();
    }

    /// <summary>Scrolls to the first level with a claimable reward, or else to the player's current level.</summary>
    internal void ScrollToClaimable(float seconds = ScrollSeconds)
    {
        if (_tracks.Count == 0) return;
        var claimable = _liveEvent.BulkClaims.FirstOrDefault()?.ReadySteps(_pass, _context) ?? [];
        LevelList.ScrollToRow(((claimable.Count > 0 ? claimable.Min(ready => ready.Step.Id) : _pass.Level) - 1) / Rows, 0.5f, 0.5f, seconds);
    }

    protected override void OnCreated()
    {
        _majorLevel = LevelTemplate.Create(MajorLevelParent).Get<PassLevelCell>()!;
        _majorLevel.ShowAsPreview();
        LevelList.CellShown.Add(_ => ShowMajorLevel());
        LevelList.CellHidden.Add(_ => ShowMajorLevel());
    }

    protected override void OnEveryFrame()
    {
        if (!_isLocked || !_pass.IsPremium) return;
        if (PopupManager.Instance.HasQueuedPopups() || MainMenuCanvas.Instance!.Panels.CurrentPanel != _liveEvent.Screen)
            _visibleSince = World.Time.UnscaledNow;
        else if (World.Time.UnscaledNow > _visibleSince + UnlockDelaySeconds) RemoveLocks();
    }

    float IListSource.SizeOf(int index) => CellWidth;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var column = list.TakeCell<PassColumn>(ColumnTemplate);
        foreach (var (row, cell) in column.GetCells(LevelTemplate, Rows).Index())
        {
            var level = index * Rows + row + 1;
            cell.Object.ActiveSelf = level <= LevelCount;
            if (level <= LevelCount) cell.Show(_liveEvent, _pass, _context, level, _isLocked);
        }
        return column;
    }

    /// <summary>Removes the locks with an animation, once the player sees the track after the purchase.</summary>
    private void RemoveLocks()
    {
        _isLocked = false;
        var cells = LevelList.Cells;
        for (var i = 0; i < cells.Count; i++) ((PassColumn)cells[i]).PlayUnlockAnimation(i * UnlockIntervalSeconds);
        _majorLevel.PlayUnlockAnimation(cells.Count * UnlockIntervalSeconds);
    }

    private void ShowMajorLevel()
    {
        if (LevelCount == 0) return;
        var lastVisibleLevel = (LevelList.LastVisibleRow + 1) * Rows;
        _majorLevel.Show(_liveEvent, _pass, _context, Math.Min(((lastVisibleLevel - 1) / MajorLevelInterval + 1) * MajorLevelInterval, LevelCount), _isLocked);
    }
}
