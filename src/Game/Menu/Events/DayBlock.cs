namespace Eightfold;

/// <summary>The days of a check-in, each with what it brings.</summary>
public sealed class DayBlock : EventBlock
{
    private CellList<DayCell> _cells = null!;
    private float _height;

    /// <summary>Said when a day is pressed before whose turn another one has.</summary>
    [TextKey] public string OutOfTurn { get; set; } = "require_checkin_the_day_before";

    /// <summary>By how much each day stands higher than the one before.</summary>
    public float Rise { get; set; }

    [FromTemplate] private Template DayTemplate { get; set; } = null!;
    [FromTemplate] private Transform Days { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventMoment now) => _cells.Show([.. live.Claims[0].Steps(now).Index()], (cell, day) =>
    {
        // Today's and the missed ones are claimed in different ways.
        var claim = Array.Find(live.Claims, claim => claim.StateOf(standing, day.Item, now) == StepState.Ready);
        cell.Rect.Size = cell.Rect.Size with { Y = _height + Rise * day.Index };
        cell.Show(day.Index + 1, day.Item, live.Claims[0].StateOf(standing, day.Item, now) == StepState.Claimed, claim, now, () =>
        {
            if (!claim!.IsInTurn(standing, day.Item)) AndroidUtils.ShowToast(OutOfTurn.Localize());
            else GameEventHandler.Claim(live, claim, day.Item);
        });
    });

    protected override void OnCreated() => _cells = new CellList<DayCell>(DayTemplate, Days, cell => _height = cell.Rect.Size.Y);
}
