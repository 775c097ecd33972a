using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A list of any length, on the object of a <see cref="ScrollView"/>: it makes only the cells that are seen, and the next
/// one on each side, to which directions lead on. It uses them again.
/// </summary>
public sealed class ListView : SceneComponent
{
    private readonly List<ListCell> _shown = [];
    private readonly List<ListCell> _spare = [];

    /// <summary>Where each row begins; the last entry is where another one would.</summary>
    private float[] _starts = [0];
    private ScrollView _scroll = null!;
    private int _first;
    private bool _isStale;

    public IListSource? Source
    {
        get;
        set
        {
            field = value;
            Reload();
        }
    }

    /// <summary>Between two rows.</summary>
    public float Spacing { get; set; }

    /// <summary>Before the first row and behind the last.</summary>
    public float Padding { get; set; }

    /// <summary>A thrown list comes to rest with a row at <see cref="SnapAt"/>.</summary>
    public bool Snaps { get; set; }

    /// <summary>The place in the view, 0 for its start and 1 for its end, and in the row, that are brought together.</summary>
    public float SnapAt { get; set; }

    /// <summary>Told when a row came into view, its cell filled, and when it is about to leave.</summary>
    public Listeners<ListCell> CellShown { get; } = new();

    public Listeners<ListCell> CellHidden { get; } = new();

    public int Count => _starts.Length - 1;

    /// <summary>The first row of which something is seen.</summary>
    public int FirstVisible => Count == 0 ? 0 : RowAt(Place);

    public int LastVisible => Count == 0 ? -1 : RowAt(Place + Room);

    /// <summary>The row that is nearest to <see cref="SnapAt"/>.</summary>
    public int SnappedRow => Count == 0 ? -1 : NearestTo(_scroll.Position);

    /// <summary>Those that there are now, in their order.</summary>
    public IReadOnlyList<ListCell> Cells
    {
        get
        {
            Update();
            return _shown;
        }
    }

    public ScrollView Scroll => _scroll;

    private int Axis => _scroll.Vertical ? 1 : 0;

    private float Place => _scroll.Position[Axis];

    private float Room => _scroll.Rect.Size[Axis];

    /// <summary>Asks the source for everything anew: from the top, or where it stood.</summary>
    public void Reload(bool keepPlace = false)
    {
        if (Stage < ComponentStage.Created) return;
        var count = Source?.Count ?? 0;
        if (_starts.Length != count + 1) _starts = new float[count + 1];
        _starts[0] = Padding;
        for (var i = 0; i < count; i++) _starts[i + 1] = _starts[i] + Source!.SizeOf(i) + Spacing;

        var size = _scroll.Content.SizeDelta;
        size[Axis] = count == 0 ? 0 : _starts[count] - Spacing + Padding;
        _scroll.Content.SizeDelta = size;
        HideAll();
        _scroll.ScrollTo(keepPlace ? _scroll.Position : Vector2.Zero);
        _isStale = true;
    }

    /// <summary>Lets the visible cells show their rows anew.</summary>
    public void Refresh()
    {
        foreach (var cell in _shown) cell.Refresh();
    }

    /// <summary>Scrolls to a row.</summary>
    /// <param name="viewPart">The place in the view to which it comes, 0 for its start and 1 for its end.</param>
    /// <param name="rowPart">The place in the row that comes there.</param>
    /// <param name="seconds">0 is there at once.</param>
    /// <returns>The movement, if there is one.</returns>
    public Tween? JumpTo(int index, float viewPart = 0, float rowPart = 0, float seconds = 0)
    {
        if (Count == 0) return null;
        var target = _scroll.Position;
        target[Axis] = PlaceFor(Math.Clamp(index, 0, Count - 1), viewPart, rowPart);
        return _scroll.ScrollTo(target, seconds);
    }

    /// <summary>A cell for <see cref="IListSource.CellAt"/> to fill: a used one, or a new copy.</summary>
    public T Take<T>(Template template) where T : ListCell =>
        (T)(TakeSpare(template) ?? Keep(template.Create(_scroll.Content).Get<T>()!, template));

    /// <summary>The same for cells that are made by code; <typeparamref name="T"/> tells their kinds apart.</summary>
    public T Take<T>(Func<Transform, T> make) where T : ListCell =>
        (T)(TakeSpare(typeof(T)) ?? Keep(make(_scroll.Content), typeof(T)));

    protected internal override void OnCreated()
    {
        _scroll = Object.Get<ScrollView>()!;
        _scroll.ChooseRest = place => Snaps && Count > 0 ? Snapped(place) : place;
        Reload();
    }

    protected internal override void OnLateFrame() => Update();

    /// <summary>Shows the rows that are in view now, their neighbours, and no others.</summary>
    private void Update()
    {
        var (first, end) = Count == 0 ? (0, 0) : (Math.Max(0, FirstVisible - 1), Math.Min(Count, LastVisible + 2));
        if (!_isStale && first == _first && end == _first + _shown.Count) return;
        _isStale = false;
        while (_shown.Count > 0 && _first < first) Hide(0, ++_first);
        while (_shown.Count > 0 && _first + _shown.Count > end) Hide(_shown.Count - 1, _first);
        if (_shown.Count == 0) _first = first;
        while (_first > first) Show(--_first, 0);
        while (_first + _shown.Count < end) Show(_first + _shown.Count, _shown.Count);
    }

    private void Show(int row, int at)
    {
        var cell = Source!.CellAt(this, row);
        cell.Index = row;
        _shown.Insert(at, cell);
        PlaceCell(cell, row);
        CellShown.Tell(cell);
    }

    private void PlaceCell(ListCell cell, int row)
    {
        var element = cell.Rect;
        var size = _starts[row + 1] - _starts[row] - Spacing;
        if (Axis == 1)
        {
            (element.AnchorMin, element.AnchorMax, element.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
            element.SizeDelta = new Vector2(0, size);
            element.AnchoredPosition = new Vector2(0, -_starts[row]);
        }
        else
        {
            (element.AnchorMin, element.AnchorMax, element.Pivot) = (Vector2.Zero, new Vector2(0, 1), new Vector2(0, 0.5f));
            element.SizeDelta = new Vector2(size, 0);
            element.AnchoredPosition = new Vector2(_starts[row], 0);
        }
    }

    private void Hide(int at, int first)
    {
        var cell = _shown[at];
        CellHidden.Tell(cell);
        _shown.RemoveAt(at);
        _first = first;
        cell.Index = -1;
        cell.Object.ActiveSelf = false;
        _spare.Add(cell);
    }

    private void HideAll()
    {
        while (_shown.Count > 0) Hide(_shown.Count - 1, _first);
    }

    private ListCell? TakeSpare(object kind)
    {
        for (var i = _spare.Count - 1; i >= 0; i--)
        {
            var cell = _spare[i];
            if (!Equals(cell.Kind, kind)) continue;
            _spare.RemoveAt(i);
            cell.Object.ActiveSelf = true;
            return cell;
        }
        return null;
    }

    private static ListCell Keep(ListCell made, object kind)
    {
        made.Kind = kind;
        return made;
    }

    /// <summary>The row at a place of the content; a gap belongs to the row before it.</summary>
    private int RowAt(float place)
    {
        var found = Array.BinarySearch(_starts, 0, Count, place);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Count - 1);
    }

    private float PlaceFor(int row, float viewPart, float rowPart) =>
        _starts[row] + (_starts[row + 1] - Spacing - _starts[row]) * rowPart - Room * viewPart;

    private Vector2 Snapped(Vector2 place)
    {
        place[Axis] = Math.Clamp(PlaceFor(NearestTo(place), SnapAt, SnapAt), 0, _scroll.MostPosition[Axis]);
        return place;
    }

    private int NearestTo(Vector2 position)
    {
        var place = position[Axis];
        var row = RowAt(place + Room * SnapAt);
        var isNextNearer = row + 1 < Count && Away(row + 1) < Away(row);
        return isNextNearer ? row + 1 : row;

        float Away(int row) => MathF.Abs(PlaceFor(row, SnapAt, SnapAt) - place);
    }
}
