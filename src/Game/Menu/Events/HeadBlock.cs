using System.Globalization;

namespace Eightfold;

/// <summary>Header of an event page: title, rules, and a line with the player's progress.</summary>
public sealed class HeadBlock : EventBlock
{
    /// <summary>
    /// Key of the progress text. {0} is the player's progress, {1} the current day, {2} the number of days, {3} the
    /// server's time, {4} the progress in minutes. From {5} on, the points for each kind of action follow.
    /// </summary>
    [TextKey] public string? Standing { get; set; }

    /// <summary>Key of the title, if the event has several pages; null for the event's name.</summary>
    [TextKey] public string? PageName { get; set; }

    public override bool IsTimed => Standing is not null;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private ButtonInfoController About { get; set; } = null!;
    [FromTemplate] private Text Line { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        Title.Content = (PageName ?? live.Name).Localize();
        About.DetailInfo = live.Name + "_info";
        if (Standing is null) return;
        var done = standing is IEventProgress reach ? reach.Reached(now) : 0;
        Line.Content = UtilityGame.Format(Standing.Localize(),
        [
            done.Format(), now.Day + 1, (now.Run.EndTime - now.Run.StartTime) / TimeHelper.SecondsInDay,
            TimeHelper.ToDate(now.Now).ToString("HH:mm:ss", CultureInfo.InvariantCulture), done / 60,
            .. (live.PointValues is { } worth ? now.Get(worth)?.Content.All : null)?.Select(static points => points.Format()) ?? [],
        ]);
    }
}
