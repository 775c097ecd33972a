using R3;

namespace Eightfold;

/// <summary>
/// Lets stamina and tickets come back second by second, and begins the game anew when the server's day changes. It stands in the
/// first scene and keeps itself from there on.
/// </summary>
public sealed class ResourcesTimerManager : SceneComponent
{
    /// <summary>What he is asked, and what he has just got, isn't taken from him.</summary>
    private static readonly MainMenuPanelType[] Undisturbed =
    [
        MainMenuPanelType.Notification, MainMenuPanelType.GachaScreen, MainMenuPanelType.HalloweenChestOpenPopup, MainMenuPanelType.PetEggOpenPopup,
        MainMenuPanelType.RewardScreen, MainMenuPanelType.OneRewardScreen, MainMenuPanelType.ReceiveHeroPopup,
    ];

    private static ResourcesTimerManager? _instance;

    private int _nextDay;

    private static bool IsPlayerBusy => MainMenuCanvas.Instance is { } canvas
        && Array.Exists(Undisturbed, panel => canvas.ControllerPanel.GetOpenPanel(panel) is not null);

    protected override void OnCreated()
    {
        if (_instance != null)
        {
            Object.Destroy();
            return;
        }
        _instance = this;
        Object.PersistAcrossScenes();
        World.Streams.Interval(1, real: true).Subscribe(_ => UpdateClock()).AddTo(this);
    }

    private void UpdateClock()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } info)
        {
            // Whoever signs in next comes on the day that it is by then.
            _nextDay = 0;
            return;
        }
        info.Regenerate(DataAccountPlayer.Rules);
        info.ReactivePlayerInfo?.SetValue(info);

        // The server may have been found long before: some look at the title over midnight.
        if (_nextDay == 0) _nextDay = DayOf(info.LastLoginTime) + 1;
        var (isInHub, today) = (SceneManager.Instance.CurrentScene == NameScene.SceneDemo, DayOf(GameManager.GetCurrentTime()));
        // A clock that is put back a little repeats no day.
        if (isInHub && (today >= _nextDay || today < _nextDay - 2) && !IsPlayerBusy)
            PopupManager_uGUI.Instance.OpenNotification(Keys.NEW_DAY_RELOAD.Localize(), NewDay, keepOnclickBg: true, layer: "Tutorial", canClose: false);
    }

    private void NewDay()
    {
        // The hub still runs for a moment: it keeps its account until the first scene begins.
        _nextDay = DayOf(GameManager.GetCurrentTime()) + 1;
        SceneHelper.ToSceneLoading();
    }

    private static int DayOf(long seconds) => TimeHelper.TotalDays(TimeHelper.ToDate(seconds));
}
