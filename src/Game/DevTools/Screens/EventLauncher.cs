/*
 * Builds one button per live event, ordered by type. A click asks the server to run the event on
 * the selected day, drops the local entry for it, and requests fresh data. The event's screen
 * opens only from the answer to that request, so it doesn't show the state from before the start.
 */
namespace Eightfold;

/// <summary>Developer page that starts any live event on any of its days. Start with <c>./play --scene events</c>.</summary>
public sealed class EventLauncher : SceneComponent
{
    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    [FromTemplate] private Transform Events { get; set; } = null!;
    [FromTemplate] private ToggleGroup Days { get; set; } = null!;

    protected override void OnCreated()
    {
        LanguageManager.Instance.InitLanguage();
        IAPManager.Instance.Init();
        // The top bar needs the account.
        AccountSignals.PartsRequestAnswered.Listen(this, () =>
        {
            // Answers arrive repeatedly, so an existing top bar ends the handler early. Without a
            // canvas or player info it waits for a later answer.
            if (MainMenuCanvas.Instance is not { } canvas || canvas.TopBar != null || DataAccountPlayer.Account.Info.ReactivePlayerInfo is null) return;
            canvas.TopBar = World.Assets.Template("ui/hub/top_bar")!.Create(canvas.Transform).Get<TopBarControl>();
            canvas.ShowTopBarFor(canvas.Panels.CurrentPanel);
        });
        new CellList<Button>(ButtonTemplate, Events).Show([.. LiveEvents.All.Values.OrderBy(liveEvent => liveEvent.Type)], (button, liveEvent) =>
        {
            button.Object.Name = liveEvent.Name;
            button.Object.Child("label")!.Get<Text>()!.Content = liveEvent.Name;
            button.Clicked.Add(_ => StartEvent(liveEvent));
        });
    }

    private void StartEvent(LiveEvent liveEvent)
    {
        // The day is the position of the selected toggle among its siblings, counted from 0: the
        // third toggle sends 2. One toggle must be selected.
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.RUN_EVENT, (int)liveEvent.Type, Days.Selected!.Transform.SiblingIndex);
        DataAccountPlayer.PlayerEvents.Remove(liveEvent.Type);
        AccountDataHandler.RequestParts(_ => Show(liveEvent), PlayerDataType.EVENT_TIME, PlayerDataType.BASIC_INFO);
    }

    private static void Show(LiveEvent liveEvent)
    {
        var screen = MainMenuCanvas.Open<MenuPanel>(liveEvent.Screen);
        // An event screen has pages for several events, so the right one must be selected after
        // opening. Other screen types stay as they opened.
        if (screen.OrNull() is ModuleUIEvent pages) pages.SelectEvent(liveEvent.Type);
        else if (screen.OrNull() is ModuleUIGacha chests) chests.ClickTab(GachaTab.GACHA_RAREDU);
    }
}
