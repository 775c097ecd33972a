using System.Text.RegularExpressions;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>
/// Base of tests that play live events. The player is in the hub, has unlocked all features and owns plenty of
/// currency. All live events begin on the first day.
/// </summary>
public abstract partial class PlayerOfEvents : RealClient
{
    private static readonly MoneyType[] Purse =
        [.. Enum.GetValues<MoneyType>().Except([MoneyType.None, MoneyType.AccountExp, MoneyType.VipPoint, MoneyType.VipIaaPoint])];

    protected PlayerOfEvents()
    {
        (World.Device.Services.Ads, World.Device.Services.Store) = (new HouseAds(), new PocketMoneyStore());
        Server = Serve(clock: new GameClock(new DateTimeOffset(2026, 3, 2, 12, 0, 0, TimeSpan.Zero)));
        Line = new Line(Server.Port);
        Begin();
        // The client reports the tutorial step of the new account. That has to arrive before the account gets its sample progress.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Change(account =>
        {
            new SampleProgress(Server, account).Fill();
            Gates.Open(Server, account);
            account.Get<PlayerShop>().WishListWeaponHeroes = [0];
            account.Get<PlayerShop>().PocketMoney.Balance = 1_000_000;
            foreach (var live in LiveEvents.All.Values) Server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day: 0);
        });
        Hold(5000);
        IAPManager.Instance.Init();
        EnterHub();
    }

    protected static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    /// <summary>Live events with a page of their own. The guild war and Raredu's chest belong to permanent screens.</summary>
    protected static IEnumerable<LiveEvent> Events =>
        LiveEvents.All.Values.Where(live => live.Screen is not (MainMenuPanelType.GuildScene or MainMenuPanelType.GachaPanel));

    protected GameServer Server { get; }

    /// <summary>Proxy between the client and the server.</summary>
    private protected Line Line { get; }

    /// <summary>Problems found so far. The test reports them together at its end.</summary>
    protected List<string> Faults { get; } = [];

    public override void Dispose()
    {
        Line.Dispose();
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>Opens the page of an event.</summary>
    protected static void Open(LiveEvent live)
    {
        if (MainMenuCanvas.Open<MainMenuUGUIBase>(live.Screen) is ModuleUIEvent screen) screen.SelectEvent(live.Type);
    }

    /// <summary>Changes the player's account on the server.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));

    /// <summary>Sets all currencies to the same amount, with exceptions.</summary>
    protected void Hold(int amount, params (MoneyType Type, long Amount)[] others)
    {
        Change(account =>
        {
            foreach (var money in Purse) account.Info.Money[money] = amount;
            foreach (var (money, held) in others) account.Info.Money[money] = held;
        });
        Fetch();
    }

    /// <summary>Opens a screen from the home screen.</summary>
    protected void Show(Action open)
    {
        GoHome();
        open();
        Settle();
    }

    /// <summary>Confirms questions and closes popups until this screen or the home screen is in front.</summary>
    protected void Answer(MainMenuPanelType window)
    {
        for (var i = 0; i < 20 && Panels.CurrentWindow != window && Panels.CurrentWindow != MainMenuPanelType.MainScreen; i++)
        {
            var panel = Panels.GetCurrentPanel()!;
            if (panel.OrNull() is ModuleUIGachaScreen drawn)
            {
                drawn.TurnAll();
                Game.StepUntil(() => drawn.CanClose);
            }
            if (panel.OrNull() is ModuleUINotification question) question.ClickBtnYes();
            else panel.Close();
            Settle();
        }
    }

    /// <summary>Waits until all requests have been answered and all animations have ended.</summary>
    protected void Settle()
    {
        for (var i = 0; i < 2; i++)
        {
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle && !PopupManager_uGUI.Instance.MustWaitAnim);
            Game.Step(20);
        }
    }

    /// <summary>Skips time while the player stays in the hub.</summary>
    protected void Stay(int hours)
    {
        Change(_ => Server.SkipTime(hours * 3600));
        GameManager.SetServerTime(Server.Now);
    }

    /// <summary>Skips to noon of a later day. The player returns over the title screen.</summary>
    protected void Sleep(int days = 1)
    {
        Change(_ => Server.SkipTime((int)(days * TimeHelper.SecondsInDay + TimeHelper.SecondsInDay / 2 - Server.Now % TimeHelper.SecondsInDay)));
        SceneHelper.ToSceneLoading();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.loadingMenu) && Find("tabToPlayButton").OrNull() is { IsPressable: true });
        // Stays on the title screen for more than a second, in which the client forgets the previous day.
        Game.Step(70);
        Find("tabToPlayButton")!.Click();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
            && MainMenuCanvas.Instance != null
            && Panels.CurrentWindow == MainMenuPanelType.MainScreen);
        Settle();
        GoHome();
    }

    /// <summary>Records any difference between the accounts of client and server, and between their progress in these events.</summary>
    protected void Compare(string name, params LiveEvent[] events)
    {
        NetworkController.Instance.Requests.RunDeferred();
        Settle();
        var (here, standings) = (DataAccountPlayer.Snapshot, Array.ConvertAll(events, Standing));
        Fetch();
        Faults.AddRange(AccountComparison.FindDifferences(here, DataAccountPlayer.Account,
            DataAccountPlayer.Rules).Select(difference => $"{name}: {difference}"));
        foreach (var (live, standing) in events.Zip(standings))
            if (Standing(live) is var known && known != standing) Faults.Add($"{name}: {live.Type} stands at {standing}, not at {known}");
    }

    /// <summary>Returns the client's progress in an event as JSON, without timestamps: those of client and server may differ by a second.</summary>
    private static string Standing(LiveEvent live) => Second().Replace(Json.Write(live.Progress ?? ""), "now");

    [GeneratedRegex(@"\b1\d{9}\b")]
    private static partial Regex Second();
}
