/*
 * Lists the live events as buttons and starts the clicked one through a cheat request. Begin then
 * removes the event's local entry and asks for its times and the basic player info. Show runs as
 * the callback of that request, which keeps the screen from opening on old data.
 */
namespace Eightfold;

/// <summary>Developer page that starts any live event on any of its days. Start with <c>./play --scene events</c>.</summary>
public sealed class EventStart : SceneComponent
{
    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    [FromTemplate] private Transform Events { get; set; } = null!;
    [FromTemplate] private ToggleGroup Days { get; set; } = null!;

    protected override void OnCreated()
    {
        LanguageManager.Instance.InitLanguage();
        IAPManager.Instance.Init();
        // The top bar needs the account.
        AccountSignals.GetDataPlayer.Listen(this, () =>
        {
            // Creates the bar at most once per canvas, and only when the player info it displays
            // has arrived; until then each signal tries again.
            if (MainMenuCanvas.Instance is not { } canvas || canvas.TopBar != null || DataAccountPlayer.Own.Info.ReactivePlayerInfo is null) return;
            canvas.TopBar = World.Assets.Template("ui/hub/top_bar")!.Create(canvas.Transform).Get<TopBarControl>();
            canvas.ReShowTopBar(canvas.ControllerPanel.CurrentWindow);
        });
        new CellList<Button>(ButtonTemplate, Events).Show([.. LiveEvents.All.Values.OrderBy(live => live.Type)], (button, live) =>
        {
            button.Object.Name = live.Name;
            button.Object.Child("label")!.Get<Text>()!.Value = live.Name;
            button.Clicked.Add(_ => Begin(live));
        });
    }

    private void Begin(LiveEvent live)
    {
        // Toggle order in the template defines the day: the first toggle sends 0, the second 1.
        // Reordering them changes which day is started.
        CheatDataHandler.ChangeThere(CheatDataType.RUN_EVENT, (int)live.Type, Days.Selected!.Transform.SiblingIndex);
        DataAccountPlayer.PlayerEvents.Remove(live.Type);
        AccountDataHandler.GetPlayerData(_ => Show(live), PlayerDataType.EVENT_TIME, PlayerDataType.BASIC_INFO);
    }

    private static void Show(LiveEvent live)
    {
        var screen = MainMenuCanvas.Open<MainMenuUGUIBase>(live.Screen);
        // Opening the screen alone doesn't choose a page or tab, so that is done here for the two
        // screen types that have them.
        if (screen.OrNull() is ModuleUIEvent pages) pages.SelectEvent(live.Type);
        else if (screen.OrNull() is ModuleUIGacha chests) chests.ClickTab(GachaTab.GACHA_RAREDU);
    }
}
