using System.Globalization;

namespace Eightfold;

/// <summary>Popup in which the guild's leader chooses when the guild war starts.</summary>
public sealed class ModuleUIGuildWarSetupTime : AnimatedPanel
{
    private List<GuildWarStartTime> _times = [];

    /// <summary>One toggle for each possible start time.</summary>
    [FromTemplate] private Toggle[] TimeToggles { get; set; } = [];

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
            var startTime = DateTimeOffset.FromUnixTimeSeconds(season.StartTime + _times[i].StartTime);
            TimeToggles[i].Object.Child("label")!.Get<Text>()!.Content = UtilityGame.Format("war_hour".Localize(), startTime.ToString("dddd", Text.Culture),
                startTime.ToString("HH:mm", CultureInfo.InvariantCulture));
            if (_times[i].IsDefault) TimeToggles[i].On = true;
        }
    }

    protected override void OnCreated() => ConfirmButton.Clicked.Add(_ =>
    {
        if (Array.FindIndex(TimeToggles, toggle => toggle.On) is >= 0 and var selected) GuildHandler.ChooseWarTime(_times[selected], Close);
    });
}
