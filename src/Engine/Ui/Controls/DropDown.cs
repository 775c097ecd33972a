namespace Eightfold.Engine;

/// <summary>Drop-down list: shows the selected one of several options, and opens a list of all below.</summary>
public sealed class DropDown : Control
{
    /// <summary>Maximum height of the list. A longer one can be scrolled.</summary>
    private const float MaxListHeight = 576;

    private readonly ObservableValue<int> _selectedIndex = new(0);
    private readonly List<Toggle> _rows = [];

    /// <summary>Texts of the options, as displayed.</summary>
    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = value;
            if (Stage >= ComponentStage.Created) FillRows();
        }
    } = [];

    /// <summary>Index of the selected option. <see cref="Changed"/> is raised whenever it changes, also by code.</summary>
    public int SelectedIndex
    {
        get => _selectedIndex.Value;
        set
        {
            _selectedIndex.Set(value);
            ShowSelectedOption();
        }
    }

    public Listeners<int> Changed => _selectedIndex.Changed;

    public bool IsOpen => List.ActiveSelf;

    /// <summary>Label that displays the selected option.</summary>
    [FromTemplate] private Text Caption { get; set; } = null!;

    [FromTemplate] private SceneObject List { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <summary>Scrolled content, and parent of the rows.</summary>
    [FromTemplate] private UiTransform Rows { get; set; } = null!;

    /// <summary>Button behind the list and above everything else: a press there closes the list.</summary>
    [FromTemplate] private Button Outside { get; set; } = null!;

    /// <summary>Template of a row: a <see cref="Toggle"/> with a <see cref="Text"/>.</summary>
    [FromTemplate] private Template Row { get; set; } = null!;

    public void SetSilently(int value)
    {
        _selectedIndex.SetSilently(value);
        ShowSelectedOption();
    }

    public void Open()
    {
        if (IsOpen) return;
        List.ActiveSelf = true;
        PositionList();
        if (SelectedIndex < 0 || SelectedIndex >= _rows.Count) return;
        View.ScrollTo(_rows[SelectedIndex].Rect);
        _rows[SelectedIndex].Focus();
    }

    public void Close()
    {
        if (!IsOpen) return;
        ShowHideAnimation.HideObject(List);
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
        if (IsOpen && World.Input["back"].Consume()) Close();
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

    /// <summary>
    /// Places the list below the button, or above it if it doesn't fit below and there is more space above. Limits its
    /// height to the visible area.
    /// </summary>
    private void PositionList()
    {
        var list = (UiTransform)List.Transform;
        var (gap, height, anchorY) = (MathF.Abs(list.AnchoredPosition.Y), MathF.Min(Rows.Size.Y, MaxListHeight), 0);
        if (Rect.Scope.Canvas is { } canvas)
        {
            var (buttonArea, visibleArea) = (Rect.Area.Transformed(Rect.ToWorld2D), Rect.Scope.Clip?.Intersect(canvas.Camera.View) ?? canvas.Camera.View);
            var (below, above) = (buttonArea.Min.Y - visibleArea.Min.Y - gap, visibleArea.Max.Y - buttonArea.Max.Y - gap);
            if (height > below && above > below) anchorY = 1;
            height = MathF.Min(height, MathF.Max(below, above));
        }
        list.Size = list.Size with { Y = height };
        list.AnchorMin = list.AnchorMin with { Y = anchorY };
        list.AnchorMax = list.AnchorMax with { Y = anchorY };
        list.Pivot = list.Pivot with { Y = 1 - anchorY };
        list.AnchoredPosition = list.AnchoredPosition with { Y = anchorY == 1 ? gap : -gap };
    }

    private void FillRows()
    {
        while (_rows.Count < Options.Count) AddRow(_rows.Count);
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].Object.ActiveSelf = i < Options.Count;
            if (i < Options.Count) _rows[i].Object.GetInChildren<Text>(includeInactive: true)!.Content = Options[i];
        }
        ShowSelectedOption();
    }

    private void AddRow(int index)
    {
        var row = Row.Create(Rows).Get<Toggle>()!;
        row.Clicked.Add(_ =>
        {
            SelectedIndex = index;
            Close();
        });
        _rows.Add(row);
    }

    private void ShowSelectedOption()
    {
        if (Stage < ComponentStage.Created) return;
        Caption.Content = SelectedIndex >= 0 && SelectedIndex < Options.Count ? Options[SelectedIndex] : "";
        for (var i = 0; i < _rows.Count; i++) _rows[i].SetSilently(i == SelectedIndex);
    }
}
