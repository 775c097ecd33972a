using System.Text.RegularExpressions;

namespace Eightfold.Server.Tests;

/// <summary>
/// Base of tests that play live events. The player is in the hub, has unlocked all features and owns plenty of
/// currency. All live events begin on the first day.
/// </summary>
public abstract partial class LiveEventTestBase : ClientServerTestBase
{
    private static readonly MoneyType[] Currencies =
        [.. Enum.GetValues<MoneyType>().Except([MoneyType.None, MoneyType.AccountExp, MoneyType.VipPoint, MoneyType.VipIaaPoint])];

    protected LiveEventTestBase()
    {
        (World.Device.Services.Ads, World.Device.Services.Store) = (new HouseAdService(), new PocketMoneyStore());
        Server = StartServer(clock: new GameClock(new DateTimeOffset(2026, 3, 2, 12, 0, 0, TimeSpan.Zero)));
        Proxy = new ConnectionProxy(Server.GamePort);
        LogIn();
        // The client reports the tutorial step of the new account. That has to arrive before the account gets its sample progress.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        ChangeAccount(account =>
        {
            new SampleProgress(Server, account).Fill();
            FeatureUnlocker.UnlockAll(Server, account);
            account.Get<PlayerShop>().WishListHeroes = [0];
            account.Get<PlayerShop>().PocketMoney.BalanceCents = 1_000_000;
            foreach (var liveEvent in LiveEvents.All.Values) Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
        });
        SetBalances(5000);
        IAPManager.Instance.Init();
        EnterHub();
    }

    protected static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    /// <summary>Live events with a page of their own. The guild war and Raredu's chest belong to permanent screens.</summary>
    protected static IEnumerable<LiveEvent> Events =>
        LiveEvents.All.Values.Where(liveEvent => liveEvent.Screen is not (PanelType.GuildScreen or PanelType.GachaPanel));

    protected GameServer Server { get; }

    /// <summary>Proxy between the client and the server.</summary>
    private protected ConnectionProxy Proxy { get; }

    /// <summary>Problems found so far. The test reports them together at its end.</summary>
    protected List<string> Problems { get; } = [];

    public override void Dispose()
    {
        Proxy.Dispose();
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>Opens the page of an event.</summary>
    protected static void OpenPage(LiveEvent liveEvent)
    {
        if (MainMenuCanvas.Open<MenuPanel>(liveEvent.Screen) is ModuleUIEvent screen) screen.SelectEvent(liveEvent.Type);
    }

    /// <summary>Changes the player's account on the server.</summary>
    protected void ChangeAccount(Action<Account> change) =>
        Server.Accounts.RunAndSave(() => change(Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));

    /// <summary>Sets all currencies to the same amount, with exceptions.</summary>
    protected void SetBalances(int amount, params (MoneyType Type, long Amount)[] exceptions)
    {
        ChangeAccount(account =>
        {
            foreach (var money in Currencies) account.Info.Money[money] = amount;
            foreach (var (money, balance) in exceptions) account.Info.Money[money] = balance;
        });
        FetchAccount();
    }

    /// <summary>Opens a screen from the home screen.</summary>
    protected void OpenFromHome(Action open)
    {
        GoHome();
        open();
        WaitUntilIdle();
    }

    /// <summary>Confirms questions and closes popups until this screen or the home screen is in front.</summary>
    protected void ClosePopups(PanelType targetScreen)
    {
        for (var i = 0; i < 20 && Panels.CurrentPanel != targetScreen && Panels.CurrentPanel != PanelType.MainScreen; i++)
        {
            var panel = Panels.GetCurrentPanel()!;
            if (panel.OrNull() is ModuleUIDrawResult drawnCards)
            {
                drawnCards.TurnAll();
                Game.StepUntil(() => drawnCards.CanClose);
            }
            if (panel.OrNull() is ModuleUINotification question) question.ClickBtnYes();
            else panel.Close();
            WaitUntilIdle();
        }
    }

    /// <summary>Waits until all requests have been answered and all animations have ended.</summary>
    protected void WaitUntilIdle()
    {
        for (var i = 0; i < 2; i++)
        {
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle && !PopupManager.Instance.IsInputLocked);
            Game.Step(20);
        }
    }

    /// <summary>Skips time while the player stays in the hub.</summary>
    protected void SkipHours(int hours)
    {
        ChangeAccount(_ => Server.SkipTime(hours * 3600));
        GameManager.SetServerTime(Server.Now);
    }

    /// <summary>Skips to noon of a later day. The player returns over the title screen.</summary>
    protected void SkipDays(int days = 1)
    {
        ChangeAccount(_ => Server.SkipTime((int)(days * TimeHelper.SecondsInDay + TimeHelper.SecondsInDay / 2 - Server.Now % TimeHelper.SecondsInDay)));
        SceneHelper.ReturnToTitle();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.loadingMenu) && FindButton("tabToPlayButton").OrNull() is { IsPressable: true });
        // Stays on the title screen for more than a second, in which the client forgets the previous day.
        Game.Step(70);
        FindButton("tabToPlayButton")!.Click();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
            && MainMenuCanvas.Instance != null
            && Panels.CurrentPanel == PanelType.MainScreen);
        WaitUntilIdle();
        GoHome();
    }

    /// <summary>Records any difference between the accounts of client and server, and between their progress in these events.</summary>
    protected void CompareWithServer(string name, params LiveEvent[] events)
    {
        NetworkController.Instance.Requests.RunDeferred();
        WaitUntilIdle();
        var (clientAccount, clientProgress) = (DataAccountPlayer.Snapshot, Array.ConvertAll(events, SerializeProgress));
        FetchAccount();
        Problems.AddRange(AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules)
            .Select(difference => $"{name}: {difference}"));
        foreach (var (liveEvent, expected) in events.Zip(clientProgress))
            if (SerializeProgress(liveEvent) is var actual
                && actual != expected) Problems.Add($"{name}: {liveEvent.Type} stands at {expected}, not at {actual}");
    }

    /// <summary>Returns the client's progress in an event as JSON, without timestamps: those of client and server may differ by a second.</summary>
    private static string SerializeProgress(LiveEvent liveEvent) => TimestampPattern().Replace(Json.Write(liveEvent.Progress ?? ""), "now");

    [GeneratedRegex(@"\b1\d{9}\b")]
    private static partial Regex TimestampPattern();
}
