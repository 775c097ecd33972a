/*
 * Offers the start times that the season's rules allow and sends the leader's choice to
 * GuildHandler. InitData has to run first: it fills _times and sets up the toggles so that toggle
 * i stands for _times[i]. The confirm button relies on that shared index to turn the selected
 * toggle back into a time.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>Popup in which the guild's leader chooses when the guild war starts.</summary>
public sealed class ModuleUIGuildWarSetupTime : AnimatedPanel
{
    private List<GuildWarStartTime> _times = [];

    /// <summary>One toggle for each possible start time.</summary>
    [FromTemplate] private Toggle[] TimeToggles { get; set; } = [];

    /// <summary>Tells when the war starts if the leader doesn't choose a time.</summary>
    [FromTemplate] private Text DefaultTimeText { get; set; } = null!;

    [FromTemplate] private Button ConfirmButton { get; set; } = null!;

    public void InitData(EventRun season)
    {
        var rules = AssetPaths.GuildWarStartTimeConfig.Get(season.DataId)!;
        CloseAt(season.StartTime + rules.SetupSeconds);
        _times = rules.StartTimeOptions;
        for (var i = 0; i < TimeToggles.Length; i++)
        {
            TimeToggles[i].Object.ActiveSelf = i < _times.Count;
            if (i >= _times.Count) continue;
            TimeToggles[i].Object.Child("label")!.Get<Text>()!.Content = FormatStart(season, _times[i]);
            if (_times[i].IsDefault) TimeToggles[i].On = true;
        }
        DefaultTimeText.Content = UtilityGame.Format("setup_time_des_bot".Localize(), FormatStart(season, rules.Default));
    }

    protected override void OnCreated() => ConfirmButton.Clicked.Add(_ =>
    {
        // Without a selected toggle, FindIndex gives -1, so nothing is sent and the popup stays
        // open.
        if (Array.FindIndex(TimeToggles, toggle => toggle.On) is >= 0 and var selected) GuildHandler.ChooseWarTime(_times[selected], Close);
    });

    private static string FormatStart(EventRun season, GuildWarStartTime option)
    {
        // Option times are seconds after the season's start, and the result is in UTC: 72000 gives
        // the moment 20 hours after the start.
        var startTime = DateTimeOffset.FromUnixTimeSeconds(season.StartTime + option.StartTime);
        return UtilityGame.Format("war_hour".Localize(), startTime.ToString("dddd", Text.Culture), startTime.ToString("HH:mm", CultureInfo.InvariantCulture));
    }
}
