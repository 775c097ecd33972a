namespace Eightfold;

/// <summary>Login days of an event: on which days the player logged in, and which he missed.</summary>
public sealed class FireBlock : EventBlock
{
    /// <summary>Horizontal distance of the hero's figure from the centre of a day.</summary>
    private const float BesideTower = 92;

    private CellList<FireCell> _days = null!;

    [FromTemplate] private Template DayTemplate { get; set; } = null!;
    [FromTemplate] private Transform Days { get; set; } = null!;

    /// <summary>Figure of a hero next to the current day.</summary>
    [FromTemplate] private UiTransform Guest { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var there = ((PlayerEventWeeklyChallenge)standing).LoginDays;
        var first = TimeHelper.ToDate(now.Run.StartTime);
        _days.Show([.. Enumerable.Range(0, (int)((now.Run.EndTime - now.Run.StartTime) / TimeHelper.SecondsInDay))], (cell, day) => cell.Show(
            first.AddDays(day).ToString("ddd", Text.Culture),
            there.Contains(day) ? DayState.Came : day < now.Day ? DayState.Missed : DayState.Later, isToday: day == now.Day));
        if (now.Day < _days.Cells.Count)
            Guest.AnchoredPosition = Guest.AnchoredPosition with { X = _days.Cells[now.Day].Rect.To(Rect, default).X - Rect.Area.Min.X + BesideTower };
    }

    protected override void OnCreated() => _days = new CellList<FireCell>(DayTemplate, Days);
}

public enum DayState { Later, Came, Missed }
