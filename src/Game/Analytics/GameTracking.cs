namespace Eightfold;

/// <summary>Notes what players press.</summary>
public static class GameTracking
{
    private static IAnalytics Analytics => World.Device.Services.Analytics;

    /// <param name="category">The screen that the button belongs to; "all" for what every screen has.</param>
    public static void ButtonClick(string category, string name, int id) =>
        Analytics.Note("button_click", ("category", category), ("name", name), ("id", id));

    /// <summary>Somebody looks for more gems.</summary>
    public static void TrackEventAddingGem() => Analytics.Note("add_gem");
}
