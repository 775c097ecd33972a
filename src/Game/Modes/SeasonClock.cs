namespace Eightfold;

/// <summary>Says how long the season of a mode still lasts, or when the next one begins. With a new one everything is fetched anew.</summary>
public abstract class SeasonClock : SceneComponent
{
    /// <summary>The server may still be on its way to the next season: then it is asked again after as long.</summary>
    private const int SecondsToNewTimes = 5;

    /// <summary>Where none has begun by then, there is a pause.</summary>
    private const int MostSecondsToNewTimes = 120;

    private const int SecondsBetweenRenewals = 10;

    /// <summary>Those seen between two seasons: the next clock of theirs fetches everything, even if the player was elsewhere when the new one began.</summary>
    private static readonly HashSet<GameEventType> Paused = [];

    private long _asked;
    private long _renewed;

    /// <summary>The season that runs while the player looks at it; 0 for none.</summary>
    private int _watched;

    /// <summary>In whose calendar the seasons stand.</summary>
    protected abstract GameEventType Event { get; }

    /// <summary>What the mode is about, a text key.</summary>
    protected abstract string About { get; }

    [FromTemplate] private Text Label { get; set; } = null!;

    public void OnClickShowInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show(About.Localize());

    /// <summary>Asks for all that differs from one season to the next.</summary>
    protected abstract void Renew();

    /// <summary>What the player has is still of another season.</summary>
    protected virtual bool IsOutdated(EventTime season) => false;

    protected override void OnActivated()
    {
        _watched = 0;
        Every(1, Show);
        Show();
    }

    private void Show()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetEventTime(Event) is not { } season) return;
        var (now, isOver) = (GameManager.GetCurrentTime(), !season.IsInTime());
        var runs = isOver ? 0 : season.Season;
        if (_watched != 0 && runs != _watched) PopupManager_uGUI.Instance.OpenNotification("season_over".Localize());
        _watched = runs;
        if (isOver) Paused.Add(Event);
        else
        {
            if ((Paused.Contains(Event) || IsOutdated(season)) && now >= _renewed + SecondsBetweenRenewals)
            {
                _renewed = now;
                Renew();
            }
            Paused.Remove(Event);
        }
        var left = (isOver ? season.StartTime : season.EndTime) - now;
        Label.Content = left < 0
            ? "season_ended".Localize()
            : $"{(isOver ? "time_to_start" : "time_until_end").Localize()} {TimeHelper.ToTimeSpanString(left)}";
        if (left >= 0 || now < _asked + SecondsToNewTimes || _asked > season.EndTime + MostSecondsToNewTimes) return;
        _asked = now;
        GameManager.Instance.StartDelayMethod(SecondsToNewTimes, () => AccountDataHandler.GetPlayerData(PlayerDataType.EVENT_TIME));
    }
}
