namespace Eightfold;

/// <summary>Day of an event, with a mark that tells whether the player logged in, missed it, or it is yet to come.</summary>
public sealed class LoginDayCell : SceneComponent
{
    [FromTemplate] private Text Day { get; set; } = null!;
    [FromTemplate] private SceneObject LoggedInMark { get; set; } = null!;
    [FromTemplate] private SceneObject MissedMark { get; set; } = null!;
    [FromTemplate] private SceneObject UpcomingMark { get; set; } = null!;

    public void Show(string day, LoginDayState state, bool isToday)
    {
        Day.Content = day;
        Day.Color = isToday ? TextColors.Gold : state == LoginDayState.Missed ? TextColors.Muted : TextColors.Primary;
        LoggedInMark.ActiveSelf = state == LoginDayState.LoggedIn;
        MissedMark.ActiveSelf = state == LoginDayState.Missed;
        UpcomingMark.ActiveSelf = state == LoginDayState.Upcoming;
    }
}
