using System.Numerics;

namespace Eightfold;

/// <summary>Base class for popups with a list of options, applied by a confirm button.</summary>
public abstract class ChoicePopup<T> : AnimatedPanel where T : struct
{
    private const float RowHeight = 94;

    /// <summary>Height of the popup without its rows.</summary>
    private const float FrameHeight = 264;

    /// <summary>Maximum number of visible rows. A longer list scrolls.</summary>
    private const int MaxVisibleRows = 5;

    private readonly List<ChoiceRow> _rows = [];
    private readonly List<T> _choices = [];

    protected T Chosen { get; private set; }

    [FromTemplate] private Button OkButton { get; set; } = null!;

    [FromTemplate] private Button CloseButton { get; set; } = null!;

    /// <summary>Darkened area around the popup. A press there closes it.</summary>
    [FromTemplate] private Button Backdrop { get; set; } = null!;

    [FromTemplate] private UiTransform Frame { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    /// <summary>Whether the confirm button can be pressed now.</summary>
    protected virtual bool CanConfirm => true;

    protected abstract void Confirm();

    protected override void OnCreated()
    {
        OkButton.Clicked.Add(_ => Confirm());
        CloseButton.Clicked.Add(_ => Close());
        Backdrop.Clicked.Add(_ => Close());
    }

    /// <param name="show">Shows an option in its row.</param>
    protected void Show(IEnumerable<T> choices, T chosen, Action<ChoiceRow, T> show)
    {
        _choices.Clear();
        _choices.AddRange(choices);
        while (_rows.Count < _choices.Count) AddRow();
        for (var i = 0; i < _rows.Count; i++)
        {
            _rows[i].Object.ActiveSelf = i < _choices.Count;
            if (i >= _choices.Count) continue;
            show(_rows[i], _choices[i]);
            _rows[i].Toggle.On = _choices[i].Equals(chosen);
        }
        Frame.Size = new Vector2(Frame.Size.X, FrameHeight + RowHeight * Math.Clamp(_choices.Count, 1, MaxVisibleRows));
        Choose(chosen);
        if (_choices.IndexOf(chosen) is >= 0 and var index) View.ScrollTo(_rows[index].Rect);
    }

    private void AddRow()
    {
        var row = RowTemplate.Create(View.Content).Get<ChoiceRow>()!;
        var index = _rows.Count;
        row.Toggle.WhenTurnedOn(() => Choose(_choices[index]));
        _rows.Add(row);
    }

    private void Choose(T choice)
    {
        Chosen = choice;
        OkButton.Interactable = CanConfirm;
    }
}
