using System.Globalization;

namespace Eightfold;

/// <summary>What an event is called, its rules, and how its player stands.</summary>
public sealed class HeadBlock : EventBlock
{
    /// <summary>
    /// Below the name: {0} is what he has done, {1} the day and {2} how many there are, {3} the server's time, {4} minutes done;
    /// from {5} on what deeds are worth.
    /// </summary>
    [TextKey] public string? Standing { get; set; }

    /// <summary>Where an event has several pages, each says its own name.</summary>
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
