namespace Eightfold;

/// <summary>Day of an event, with a mark if the player logged in or missed it.</summary>
public sealed class FireCell : SceneComponent
{
    [FromTemplate] private Text Day { get; set; } = null!;
    [FromTemplate] private SceneObject Came { get; set; } = null!;
    [FromTemplate] private SceneObject Missed { get; set; } = null!;
    [FromTemplate] private SceneObject Later { get; set; } = null!;

    public void Show(string day, DayState state, bool isToday)
    {
        Day.Content = day;
        Day.Color = isToday ? Ink.Gold : state == DayState.Missed ? Ink.Faint : Ink.Bright;
        (Came.ActiveSelf, Missed.ActiveSelf, Later.ActiveSelf) = (state == DayState.Came, state == DayState.Missed, state == DayState.Later);
    }
}
