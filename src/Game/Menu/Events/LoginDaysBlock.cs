namespace Eightfold;

/// <summary>Days of an event, with marks for those on which the player logged in and those that the player missed.</summary>
public sealed class LoginDaysBlock : EventBlock
{
    /// <summary>Horizontal distance of the hero's figure from the centre of a day.</summary>
    private const float FigureOffsetX = 92;

    private CellList<LoginDayCell> _days = null!;

    [FromTemplate] private Template DayTemplate { get; set; } = null!;
    [FromTemplate] private Transform Days { get; set; } = null!;

    /// <summary>Figure of a hero next to the current day.</summary>
    [FromTemplate] private UiTransform HeroFigure { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var loginDays = ((PlayerEventLoginDays)progress).LoginDays;
        var firstDate = TimeHelper.ToDate(context.Run.StartTime);
        _days.Show([.. Enumerable.Range(0, (int)((context.Run.EndTime - context.Run.StartTime) / TimeHelper.SecondsInDay))], (cell, day) => cell.Show(
            firstDate.AddDays(day).ToString("ddd", Text.Culture),
            loginDays.Contains(day) ? LoginDayState.LoggedIn : day < context.Day ? LoginDayState.Missed : LoginDayState.Upcoming, isToday: day == context.Day));
        if (context.Day < _days.Cells.Count)
            HeroFigure.AnchoredPosition = HeroFigure.AnchoredPosition with { X = _days.Cells[context.Day].Rect.ConvertTo(Rect, default).X - Rect.Area.Min.X
                + FigureOffsetX };
    }

    protected override void OnCreated() => _days = new CellList<LoginDayCell>(DayTemplate, Days);
}

public enum LoginDayState { Upcoming, LoggedIn, Missed }
