namespace Eightfold.Engine;

/// <summary>One of several words, chosen from a list that opens below.</summary>
public sealed class DropDown : Control
{
    /// <summary>A longer list is scrolled.</summary>
    private const float MostHeight = 576;

    private readonly Changing<int> _value = new(0);
    private readonly List<Toggle> _rows = [];

    /// <summary>The words to choose from, as they are shown.</summary>
    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = value;
            if (Stage >= ComponentStage.Created) FillRows();
        }
    } = [];

    /// <summary>The number of the chosen one. Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public int Value
    {
        get => _value.Value;
        set
        {
            _value.Set(value);
            ShowValue();
        }
    }

    public Listeners<int> Changed => _value.Changed;

    public bool IsOpen => List.ActiveSelf;

    /// <summary>Shows the chosen word.</summary>
    [FromTemplate] private Text Caption { get; set; } = null!;

    [FromTemplate] private SceneObject List { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <summary>What is scrolled, and where the rows are made.</summary>
    [FromTemplate] private UiTransform Rows { get; set; } = null!;

    /// <summary>Lies behind the list, over everything else: a press there closes it.</summary>
    [FromTemplate] private Button Outside { get; set; } = null!;

    /// <summary>A row: a <see cref="Toggle"/> with a <see cref="Text"/>.</summary>
    [FromTemplate] private Template Row { get; set; } = null!;

    public void SetSilently(int value)
    {
        _value.SetSilently(value);
        ShowValue();
    }

    public void Open()
    {
        if (IsOpen) return;
        List.ActiveSelf = true;
        PlaceList();
        if (Value < 0 || Value >= _rows.Count) return;
        View.ScrollTo(_rows[Value].Rect);
        _rows[Value].Focus();
    }

    public void Close()
    {
        if (!IsOpen) return;
        if (List.Get<Appearance>() is { } appearance) appearance.Leave();
        else List.ActiveSelf = false;
        Focus();
    }

    protected internal override void OnCreated()
    {
        List.ActiveSelf = false;
        Outside.Clicked.Add(_ => Close());
        FillRows();
    }

    protected internal override void OnEveryFrame()
    {
        if (IsOpen && World.Input["back"].Take()) Close();
    }

    protected internal override void OnDeactivated()
    {
        base.OnDeactivated();
        List.ActiveSelf = false;
    }

    protected override void OnReleased(bool click)
    {
        if (click) Open();
    }

    /// <summary>Below the button, or above it where there is no room; it is no longer than what can be seen of it.</summary>
    private void PlaceList()
    {
        var list = (UiTransform)List.Transform;
        var (gap, height, side) = (MathF.Abs(list.AnchoredPosition.Y), MathF.Min(Rows.Size.Y, MostHeight), 0);
        if (Rect.Scope.Canvas is { } canvas)
        {
            var (own, seen) = (Rect.Area.Under(Rect.ToPlane), Rect.Scope.Clip?.Intersect(canvas.Camera.View) ?? canvas.Camera.View);
            var (below, above) = (own.Min.Y - seen.Min.Y - gap, seen.Max.Y - own.Max.Y - gap);
            if (height > below && above > below) side = 1;
            height = MathF.Min(height, MathF.Max(below, above));
        }
        list.Size = list.Size with { Y = height };
        list.AnchorMin = list.AnchorMin with { Y = side };
        list.AnchorMax = list.AnchorMax with { Y = side };
        list.Pivot = list.Pivot with { Y = 1 - side };
        list.AnchoredPosition = list.AnchoredPosition with { Y = side == 1 ? gap : -gap };
    }

    private void FillRows()
    {
        while (_rows.Count < Options.Count) AddRow(_rows.Count);
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].Object.ActiveSelf = i < Options.Count;
            if (i < Options.Count) _rows[i].Object.GetInChildren<Text>(includeInactive: true)!.Content = Options[i];
        }
        ShowValue();
    }

    private void AddRow(int index)
    {
        var row = Row.Create(Rows).Get<Toggle>()!;
        row.Clicked.Add(_ =>
        {
            Value = index;
            Close();
        });
        _rows.Add(row);
    }

    private void ShowValue()
    {
        if (Stage < ComponentStage.Created) return;
        Caption.Content = Value >= 0 && Value < Options.Count ? Options[Value] : "";
        for (var i = 0; i < _rows.Count; i++) _rows[i].SetSilently(i == Value);
    }
}
