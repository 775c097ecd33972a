using R3;

namespace Eightfold;

/// <summary>
/// Checks every second whether stamina or tickets have regenerated, and restarts the game when a new day begins on the
/// server. It is created with the first scene and persists across scenes.
/// </summary>
public sealed class ResourcesTimerManager : SceneComponent
{
    /// <summary>Panels that aren't interrupted by the restart: questions and newly received rewards.</summary>
    private static readonly PanelType[] UninterruptedPanels =
    [
        PanelType.Dialog, PanelType.GachaScreen, PanelType.ChestOpenPopup, PanelType.PetEggOpenPopup,
        PanelType.RewardScreen, PanelType.OneRewardScreen, PanelType.ReceiveHeroPopup,
    ];

    private static ResourcesTimerManager? _instance;

    /// <summary>Day, counted from 1970, on which the game restarts; 0 while no player is logged in.</summary>
    private int _nextDay;

    private static bool IsPlayerBusy => MainMenuCanvas.Instance is { } canvas
        && Array.Exists(UninterruptedPanels, panel => canvas.Panels.GetOpenPanel(panel) is not null);

    protected override void OnCreated()
    {
        if (_instance != null)
        {
            Object.Destroy();
            return;
        }
        _instance = this;
        Object.PersistAcrossScenes();
        World.Streams.Interval(1, isRealTime: true).Subscribe(_ => OnSecondPassed()).AddTo(this);
    }

    private void OnSecondPassed()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } info)
        {
            // No player is logged in. The next login determines the day.
            _nextDay = 0;
            return;
        }
        info.Regenerate(DataAccountPlayer.Rules);
        info.ReactivePlayerInfo?.OnInfoChanged(info);

        // Counts from the login, not from the connection to the server: the title screen may have been open over midnight.
        if (_nextDay == 0) _nextDay = DayOf(info.LastLoginTime) + 1;
        var (isInHub, today) = (SceneManager.Instance.CurrentScene == SceneName.SceneDemo, DayOf(GameManager.GetCurrentTime()));
        // If the clock was set back by a day, the same day isn't announced twice.
        if (isInHub && (today >= _nextDay || today < _nextDay - 2) && !IsPlayerBusy)
            PopupManager.Instance.OpenNotification(TextKeys.NEW_DAY_HAS_BEGUN.Localize(), RestartForNewDay, ignoresBackgroundPress: true,
                layer: "Tutorial",
                canClose: false);
    }

    private void RestartForNewDay()
    {
        // The hub keeps running until the first scene has been loaded, and must not ask again.
        _nextDay = DayOf(GameManager.GetCurrentTime()) + 1;
        SceneHelper.ReturnToTitle();
    }

    private static int DayOf(long seconds) => TimeHelper.ToUnixDays(TimeHelper.ToDate(seconds));
}
