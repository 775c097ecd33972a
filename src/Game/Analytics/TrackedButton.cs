namespace Eightfold;

/// <summary>Logs an analytics event when the button or tab on its object is pressed.</summary>
public sealed class TrackedButton : SceneComponent
{
    /// <summary>Screen to which the button belongs.</summary>
    public string Category { get; set; } = "";

    /// <summary>Name of the button in analytics.</summary>
    public string Button { get; set; } = "";

    /// <summary>Number of the button within its category, for analytics.</summary>
    public int ButtonNumber { get; set; }

    protected override void OnCreated()
    {
        Object.Get<Toggle>().OrNull()?.Clicked.Add(_ => LogClick());
        Object.Get<Button>().OrNull()?.Clicked.Add(_ => LogClick());
    }

    private void LogClick() => AnalyticsEvents.ButtonClick.LogEvent(Category, Button, ButtonNumber);
}
