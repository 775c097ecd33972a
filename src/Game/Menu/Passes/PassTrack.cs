namespace Eightfold;

/// <summary>Scrollable track with the levels of a pass. The next major level is always visible at the edge.</summary>
public sealed class PassTrack : SceneComponent, IListSource
{
    private const int GreatEvery = 10;
    private const float SecondsToLevel = 0.5f, SecondsToLook = 0.4f, SecondsBetweenLocks = 0.05f;

    private readonly List<IReadOnlyList<IEventStep>> _lines = [];
    private BattlePassRewardElement _great = null!;
    private LiveEvent _live = null!;
    private IPass _pass = null!;
    private EventContext _now;

    /// <summary>Whether the premium track is shown with locks. After a purchase, they stay until the player sees the track again.</summary>
    private bool _isLocked;

    private double _seenAt;

    /// <summary>Width of a level.</summary>
    public float CellWidth { get; set; } = 138;

    /// <summary>Number of levels above each other.</summary>
    public int Rows { get; set; } = 1;

    [FromTemplate] private ListView Scroller { get; set; } = null!;
    [FromTemplate] private Template ColumnTemplate { get; set; } = null!;
    [FromTemplate] private Template ElementSample { get; set; } = null!;

    /// <summary>Position of the next major level, at the edge.</summary>
    [FromTemplate] private Transform Last { get; set; } = null!;

    private int Levels => _lines.Count == 0 ? 0 : _lines[0].Count;

    int IListSource.Count => (Levels + Rows - 1) / Rows;

    internal void Show(LiveEvent live, IPass pass, EventContext now)
    {
        (_live, _pass, _now, _seenAt) = (live, pass, now, World.Time.RealNow);
        _isLocked |= !pass.IsPremium;
        _lines.Clear();
        _lines.AddRange(live.Claims.OfType<PassClaim>().Select(claim => claim.Steps(now)));
        if (ReferenceEquals(Scroller.Source, this)) Scroller.Reload(keepPosition: true);
        else Scroller.Source = this;
        ShowGreatOne();
    }

    /// <summary>Scrolls to the first level with a claimable reward, or else to the player's current level.</summary>
    internal void GoToWaiting(float seconds = SecondsToLevel)
    {
        if (_lines.Count == 0) return;
        var waiting = _live.BulkClaims.FirstOrDefault()?.ReadySteps(_pass, _now) ?? [];
        Scroller.ScrollToRow(((waiting.Count > 0 ? waiting.Min(ready => ready.Step.Id) : _pass.Level) - 1) / Rows, 0.5f, 0.5f, seconds);
    }

    protected override void OnCreated()
    {
        _great = ElementSample.Create(Last).Get<BattlePassRewardElement>()!;
        _great.StandAlone();
        Scroller.CellShown.Add(_ => ShowGreatOne());
        Scroller.CellHidden.Add(_ => ShowGreatOne());
    }

    protected override void OnEveryFrame()
    {
        if (!_isLocked || !_pass.IsPremium) return;
        if (PopupManager_uGUI.Instance.HaveAnyQueuePopup() || MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow != _live.Screen)
            _seenAt = World.Time.RealNow;
        else if (World.Time.RealNow > _seenAt + SecondsToLook) Unlock();
    }

    float IListSource.SizeOf(int index) => CellWidth;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var column = list.TakeCell<PassColumn>(ColumnTemplate);
        foreach (var (row, cell) in column.Fill(ElementSample, Rows).Index())
        {
            var level = index * Rows + row + 1;
            cell.Object.ActiveSelf = level <= Levels;
            if (level <= Levels) cell.Show(_live, _pass, _now, level, _isLocked);
        }
        return column;
    }

    /// <summary>Removes the locks with an animation, once the player sees the track after the purchase.</summary>
    private void Unlock()
    {
        _isLocked = false;
        var cells = Scroller.Cells;
        for (var i = 0; i < cells.Count; i++) ((PassColumn)cells[i]).Unlock(i * SecondsBetweenLocks);
        _great.Unlock(cells.Count * SecondsBetweenLocks);
    }

    private void ShowGreatOne()
    {
        if (Levels == 0) return;
        var last = (Scroller.LastVisible + 1) * Rows;
        _great.Show(_live, _pass, _now, Math.Min(((last - 1) / GreatEvery + 1) * GreatEvery, Levels), _isLocked);
    }
}
