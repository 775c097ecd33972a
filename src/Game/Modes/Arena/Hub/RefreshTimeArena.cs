using R3;

namespace Eightfold;

/// <summary>Says how long the season still lasts, or when the next one begins. With it everything in the arena is fetched anew.</summary>
public sealed class RefreshTimeArena : SceneComponent
{
    /// <summary>The server may still be on its way to the next season.</summary>
    private const float SecondsToNewTimes = 12;

    private IDisposable? _ticking;
    private bool _isOver;
    private bool _hasAsked;

    [FromTemplate] private Text Label { get; set; } = null!;

    /// <summary>What the arena is about.</summary>
    public void OnClickShowInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show("arena_desc".Localize());

    protected override void OnActivated()
    {
        _ticking = World.Streams.Interval(1, real: true).Subscribe(_ => Show());
        Show();
    }

    protected override void OnDeactivated() => _ticking?.Dispose();

    private void Show()
    {
        if (DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.ARENA) is not { } season) return;
        var now = GameManager.GetCurrentTime();
        if (season.IsInTime()) _hasAsked = false;
        if (season.IsInTime() && _isOver) Renew();
        _isOver = !season.IsInTime();
        var left = (_isOver ? season.StartTime : season.EndTime) - now;
        Label.Content = $"{(_isOver ? "time_to_start" : "time_until_end").Localize()} {(left < 0 ? "--:--:--" : TimeHelper.ToTimeSpanString(left))}";
        if (left >= 0 || _hasAsked) return;
        _hasAsked = true;
        GameManager.Instance.StartDelayMethod(SecondsToNewTimes, () => AccountDataHandler.GetPlayerData(PlayerDataType.EVENT_TIME));
    }

    private static void Renew()
    {
        RankingHandler.GetRankingData(RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING);
        AccountDataHandler.GetPlayerData(PlayerDataType.ARENA, PlayerDataType.BASIC_INFO);
        ArenaHandler.GetBattleLog(TypeMode.PVPMode);
    }
}
