using System.Globalization;

namespace Eightfold;

/// <summary>Popup in which the guild's leader chooses when the guild war starts.</summary>
public sealed class ModuleUIGuildWarSetupTime : AnimatorUGUIPanel
{
    private List<GuildWarStartTime> _times = [];

    /// <summary>One toggle for each possible start time.</summary>
    [FromTemplate] private Toggle[] Options { get; set; } = [];

    [FromTemplate] private Button ConfirmButton { get; set; } = null!;

    public void InitData(EventTime season)
    {
        var rules = Loaders.GuildWarStartTimeConfig.Get(season.DataId)!;
        CloseAt(season.StartTime + rules.SetupTimeDeadLine);
        _times = rules.StartTimeOptions;
        for (var i = 0; i < Options.Length; i++)
        {
            Options[i].Object.ActiveSelf = i < _times.Count;
            if (i >= _times.Count) continue;
            var startTime = DateTimeOffset.FromUnixTimeSeconds(season.StartTime + _times[i].StartTime);
            Options[i].Object.Child("label")!.Get<Text>()!.Content = UtilityGame.Format("war_hour".Localize(), startTime.ToString("dddd", Text.Culture),
                startTime.ToString("HH:mm", CultureInfo.InvariantCulture));
            if (_times[i].IsDefault) Options[i].On = true;
        }
    }

    protected override void OnCreated() => ConfirmButton.Clicked.Add(_ =>
    {
        if (Array.FindIndex(Options, option => option.On) is >= 0 and var selected) GuildHandler.ChooseTime(_times[selected], Close);
    });
}
