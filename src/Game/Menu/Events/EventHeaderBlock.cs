using System.Globalization;

namespace Eightfold;

/// <summary>Header of an event page: title, rules, and a line with the player's progress.</summary>
public sealed class EventHeaderBlock : EventBlock
{
    /// <summary>
    /// Key of the progress text. {0} is the player's progress, {1} the current day, {2} the number of days, {3} the
    /// server's time, {4} the progress in minutes. From {5} on, the points for each kind of action follow.
    /// </summary>
    [TextKey] public string? ProgressTextKey { get; set; }

    /// <summary>Key of the title, if the event has several pages; null for the title of the event's run, or else the event's name.</summary>
    [TextKey] public string? TitleKey { get; set; }

    public override bool UpdatesEverySecond => ProgressTextKey is not null;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private HelpButton InfoButton { get; set; } = null!;
    [FromTemplate] private Text ProgressText { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var runTitleKey = liveEvent.Claims.OfType<TrackClaim>().FirstOrDefault()?.GetTitleKey(context);
        Title.Content = (TitleKey ?? runTitleKey ?? liveEvent.Name).Localize();
        InfoButton.HelpTextKey = liveEvent.Name + "_info";
        if (ProgressTextKey is null) return;
        var playerProgress = progress is IEventProgress counter ? counter.GetProgress(context) : 0;
        ProgressText.Content = UtilityGame.Format(ProgressTextKey.Localize(),
        [
            playerProgress.Format(), context.Day + 1, (context.Run.EndTime - context.Run.StartTime) / TimeHelper.SecondsInDay,
            TimeHelper.ToDate(context.Now).ToString("HH:mm:ss", CultureInfo.InvariantCulture), playerProgress / 60,
            .. (liveEvent.PointValues is { } pointTable ? context.Get(pointTable)?.Content.All : null)?.Select(static points => points.Format()) ?? [],
        ]);
    }
}
