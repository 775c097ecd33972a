using System.Text.RegularExpressions;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Somebody who has come far stands in the hub. All live events begin today, and everything that he can do is open to him.</summary>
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
        // What a beginner tells of his lesson mustn't come after it.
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

    /// <summary>Those with a page of their own: the guild's war and Raredu's chest are where one goes at other times, too.</summary>
    protected static IEnumerable<LiveEvent> Events =>
        LiveEvents.All.Values.Where(live => live.Screen is not (MainMenuPanelType.GuildScene or MainMenuPanelType.GachaPanel));

    protected GameServer Server { get; }

    /// <summary>Between him and the server.</summary>
    private protected Line Line { get; }

    /// <summary>What was wrong on the way.</summary>
    protected List<string> Faults { get; } = [];

    public override void Dispose()
    {
        Line.Dispose();
        Server.Dispose();
        base.Dispose();
    }

    /// <summary>The event's own page.</summary>
    protected static void Open(LiveEvent live)
    {
        if (MainMenuCanvas.Open<MainMenuUGUIBase>(live.Screen) is ModuleUIEvent screen) screen.SelectEvent(live.Type);
    }

    /// <summary>The account, where it is kept.</summary>
    protected void Change(Action<Account> change) => Server.Accounts.Change(() => change(Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));

    /// <summary>So much of everything, but for these.</summary>
    protected void Hold(int amount, params (MoneyType Type, long Amount)[] others)
    {
        Change(account =>
        {
            foreach (var money in Purse) account.Info.Money[money] = amount;
            foreach (var (money, held) in others) account.Info.Money[money] = held;
        });
        Fetch();
    }

    /// <summary>From home, as somebody who has just come.</summary>
    protected void Show(Action open)
    {
        GoHome();
        open();
        Settle();
    }

    /// <summary>Says yes to whatever is asked, and reads what came, until the screen is free again.</summary>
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

    /// <summary>Until all is answered, and nothing moves that he would wait for.</summary>
    protected void Settle()
    {
        for (var i = 0; i < 2; i++)
        {
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle && !PopupManager_uGUI.Instance.MustWaitAnim);
            Game.Step(20);
        }
    }

    /// <summary>He stays in the hub meanwhile.</summary>
    protected void Stay(int hours)
    {
        Change(_ => Server.SkipTime(hours * 3600));
        GameManager.SetServerTime(Server.Now);
    }

    /// <summary>Midnight passes, and he comes back by the title at noon.</summary>
    protected void Sleep(int days = 1)
    {
        Change(_ => Server.SkipTime((int)(days * TimeHelper.SecondsInDay + TimeHelper.SecondsInDay / 2 - Server.Now % TimeHelper.SecondsInDay)));
        SceneHelper.ToSceneLoading();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.loadingMenu) && Find("tabToPlayButton").OrNull() is { IsPressable: true });
        // Nobody is as quick as this: whoever stands here for a second has forgotten what day it was.
        Game.Step(70);
        Find("tabToPlayButton")!.Click();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo)
            && MainMenuCanvas.Instance != null
            && Panels.CurrentWindow == MainMenuPanelType.MainScreen);
        Settle();
        GoHome();
    }

    /// <summary>Notes where he has something else than the server says, or stands elsewhere in these events.</summary>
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

    /// <summary>Two clocks may stand on both sides of a second.</summary>
    private static string Standing(LiveEvent live) => Second().Replace(Json.Write(live.Progress ?? ""), "now");

    [GeneratedRegex(@"\b1\d{9}\b")]
    private static partial Regex Second();
}
