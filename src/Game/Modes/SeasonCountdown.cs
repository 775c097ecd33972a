namespace Eightfold;

/// <summary>
/// Countdown to the end of a mode's season, or to the start of the next one. When a new season begins, the mode's data
/// is reloaded.
/// </summary>
public abstract class SeasonCountdown : SceneComponent
{
    /// <summary>
    /// Delay before the next season's times are requested, and interval for repeating the request if the server doesn't
    /// have them yet.
    /// </summary>
    private const int RequestDelaySeconds = 5;

    /// <summary>How long after the end of a season its successor is requested. After that, a longer break between seasons is assumed.</summary>
    private const int MaxRequestSeconds = 120;

    private const int ReloadIntervalSeconds = 10;

    /// <summary>
    /// Events between two seasons. When their next season begins, all data is reloaded, even if the player wasn't on
    /// this screen at that moment.
    /// </summary>
    private static readonly HashSet<GameEventType> EventsBetweenSeasons = [];

    private long _requestedAt;
    private long _reloadedAt;

    /// <summary>Season that was running at the last update; 0 for none.</summary>
    private int _shownSeason;

    /// <summary>Event that defines the season's start and end.</summary>
    protected abstract GameEventType Event { get; }

    /// <summary>Text key of the mode's description.</summary>
    protected abstract string DescriptionKey { get; }

    /// <summary>Text key of the message at the end of a season. By default, it announces rewards by mail.</summary>
    protected virtual string EndMessageKey => "season_over";

    [FromTemplate] private Text Label { get; set; } = null!;

    public void OnClickShowInfo() => MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show(DescriptionKey.Localize());

    /// <summary>Reloads all data that depends on the season.</summary>
    protected abstract void Reload();

    /// <summary>Whether the loaded data belongs to another season.</summary>
    protected virtual bool IsOutdated(EventRun season) => false;

    protected override void OnActivated()
    {
        _shownSeason = 0;
        Every(1, Show);
        Show();
    }

    private void Show()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetRun(Event) is not { } season) return;
        var (now, isOver) = (GameManager.GetCurrentTime(), !season.IsRunning());
        var currentSeason = isOver ? 0 : season.Season;
        if (_shownSeason != 0 && currentSeason != _shownSeason) PopupManager.Instance.OpenNotification(EndMessageKey.Localize());
        _shownSeason = currentSeason;
        if (isOver) EventsBetweenSeasons.Add(Event);
        else
        {
            if ((EventsBetweenSeasons.Contains(Event) || IsOutdated(season)) && now >= _reloadedAt + ReloadIntervalSeconds)
            {
                _reloadedAt = now;
                Reload();
            }
            EventsBetweenSeasons.Remove(Event);
        }
        var secondsLeft = (isOver ? season.StartTime : season.EndTime) - now;
        Label.Content = secondsLeft < 0
            ? "season_ended".Localize()
            : $"{(isOver ? "time_to_start" : "time_until_end").Localize()} {TimeHelper.FormatTime(secondsLeft)}";
        if (secondsLeft >= 0 || now < _requestedAt + RequestDelaySeconds || _requestedAt > season.EndTime + MaxRequestSeconds) return;
        _requestedAt = now;
        GameManager.Instance.InvokeAfter(RequestDelaySeconds, () => AccountDataHandler.RequestParts(PlayerDataType.EVENT_TIME));
    }
}
