using System.Text.RegularExpressions;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Whatever is bought on whatever screen: it is paid once, both sides know the same of it, and the screen says at once what is left and what it costs now.</summary>
public sealed partial class BuyingTests : RealClient
{
    private static readonly MoneyType[] Purse = [.. Enum.GetValues<MoneyType>().Except([MoneyType.None, MoneyType.AccountExp, MoneyType.VipPoint, MoneyType.VipIaaPoint])];

    private readonly GameServer _server;
    private readonly Line _line;
    private readonly List<string> _faults = [];

    public BuyingTests()
    {
        (World.Device.Services.Ads, World.Device.Services.Store) = (new HouseAds(), new HouseStore());
        _server = Serve(clock: new GameClock(new DateTimeOffset(2026, 3, 2, 12, 0, 0, TimeSpan.Zero)));
        _line = new Line(_server.Port);
        Begin();
        // What a beginner tells of his lesson mustn't come after it.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsQuiet);
        Change(account =>
        {
            new Veteran(_server, account).Make();
            Gates.Open(_server, account);
            account.Get<PlayerShop>().WishListWeaponHeroes = [0];
            account.Get<PlayerShop>().PocketMoney.Counted = 1_000_000;
            foreach (var live in LiveEvents.All.Values) _server.Feature<LiveEventFeature>().Stage(account, live, day: 0);
        });
        Hold(5000);
        IAPManager.Instance.Init();
        EnterHub();
    }

    /// <summary>How the server takes it, in turn.</summary>
    private enum Mood { Quick, Late, Stumbling, FullBag }

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    private static IEnumerable<(string Name, Action Open)> Counters =>
    [
        .. Enum.GetValues<ShopTab>().Select(tab => ($"{tab}", (Action)(() => ModuleUIShop.Open(tab)))),
        .. ((MainMenuPanelType[])
        [
            MainMenuPanelType.GachaPanel, MainMenuPanelType.SpecialOffer, MainMenuPanelType.FlashSale, MainMenuPanelType.FlashSale3, MainMenuPanelType.StarterPack, MainMenuPanelType.StarterPack2,
            MainMenuPanelType.FullSetOffer, MainMenuPanelType.StarterWeapon, MainMenuPanelType.HeroWeaponOffer, MainMenuPanelType.EnhanceSupport,
        ]).Select(panel => ($"{panel}", (Action)(() => MainMenuCanvas.Open(panel)))),
        ("arena", () => OpenTab(MainMenuPanelType.ArenaScreen, "shop")), ("survival", () => OpenTab(MainMenuPanelType.SurvivalScreen, "shop")),
        // What wheels bring is told when they stand.
        .. LiveEvents.All.Values.Where(live => live.Draw is null && (live.Screen != MainMenuPanelType.EventScreen || OwnEvents.On(live.Screen).Contains(live)) && (live.Shops.Any() || live.Claims.Any(claim => claim.Road == PurchaseRoad.Money))).Select(live => ($"{live.Type}", (Action)(() => Open(live)))),
    ];

    /// <summary>What is bought over a screen, or comes when one is back there.</summary>
    private static (string Name, Action Open, Action Buy)[] Elsewhere =>
    [
        ("hero coins for a video", () => ModuleUIShop.Open(ShopTab.HERO_COIN_SHOP), () =>
        {
            MainMenuCanvas.Open(MainMenuPanelType.HomeAds);
            AdsHandler.SendHomeAdsRequest(DataAccountPlayer.PlayerAds!.AdCurrent, isSkipAds: false);
        }),
        ("skip tickets", () => MainMenuCanvas.Open(MainMenuPanelType.DailyDungeonScreen), () => ShopHandler.Buy(PurchaseFamily.SkipTickets, PurchaseFamily.SkipTickets.Packs.Sold(Buyer.Player).First(pack => pack.Road == PurchaseRoad.Store))),
        ("a ticket for a dungeon", () => MainMenuCanvas.Open(MainMenuPanelType.DailyDungeonScreen), () => DailyDungeonHandler.WatchAdsTicket(1, isSkipAds: false)),
        ("a ticket for the arena", () => OpenTab(MainMenuPanelType.ArenaScreen, "shop"), ArenaHandler.BuyTicketByMoney),
        ("a ticket for survival", () => OpenTab(MainMenuPanelType.SurvivalScreen, "shop"), SurvivalHandler.BuyTicketByMoney),
        ("keys of love", () => Open(LiveEvents.MazeOfLove), () => EventGames.BuyKeys(3)),
        ("levels of a pass", () => Open(LiveEvents.BattlePass), () => GameEventHandler.BuyLevels(LiveEvents.BattlePass, 8)),
        ("room in the bag", () => MainMenuCanvas.Open(MainMenuPanelType.EquipmentScreen), () => ForgeRequests.EnlargeBag(() => { })),
        ("room for pets", () => MainMenuCanvas.Open(MainMenuPanelType.PetInventoryScreen), PetHandler.UpgradePetInventorySlot),
        ("other quests", () => Open(LiveEvents.Tavern), TavernHandler.Refresh),
    ];

    public override void Dispose()
    {
        _line.Dispose();
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>By a double click on the first price of each counter, and on the last.</summary>
    [Fact]
    public void WhatIsBoughtIsPaidOnceAndSeenAtOnce()
    {
        var (paid, purchases) = (new List<MoneyType>(), 0);
        AccountSignals.SpendMoneyCost.Listen(NetworkController.Instance, cost => paid.Add(cost.MoneyType));
        foreach (var (name, open) in Counters)
        {
            Show(open);
            foreach (var place in (Index[])[0, ^1])
            {
                var prices = In<PriceButton>(Panels.GetCurrentPanel()!.Object).ConvertAll(price => price.Object.Get<Button>()!).FindAll(button => button.IsWithinReach && button.Name != "fight");
                if (prices.Count == 0) break;
                var mood = (Mood)(purchases++ % 4);
                paid.Clear();
                Buy(prices[place], mood);
                if (paid.Distinct().Count() < paid.Count) _faults.Add($"{name}, {mood}: paid {string.Join(" and ", paid)}");
                Compare($"{name}, {mood}", open);
            }
        }
        Assert.True(purchases > 100, $"{purchases}");
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Fact]
    public void WhatIsBoughtElsewhereIsSeenToo()
    {
        foreach (var (name, open, buy) in Elsewhere)
        {
            Hold(0, (MoneyType.Gem, 1000), (MoneyType.HeroCoin, 9));
            Show(open);
            var window = Panels.CurrentWindow;
            buy();
            Settle();
            Answer(window);
            Compare(name, open);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>He has only gone for gems.</summary>
    [Fact]
    public void WhoComesBackFromTheShopSeesWhatHeLeft()
    {
        foreach (var (panel, tab) in ((MainMenuPanelType, string)[])
        [
            (MainMenuPanelType.EquipmentScreen, "runes"), (MainMenuPanelType.QuestScreen, "upgrades"), (MainMenuPanelType.TowerScreen, "hard"), (MainMenuPanelType.MailScreen, "transaction"),
            (MainMenuPanelType.FriendScreen, "requests"), (MainMenuPanelType.BattlePassScreen, "quests"), (MainMenuPanelType.DailyDungeonScreen, "item"),
            (MainMenuPanelType.SurvivalScreen, "talent"), (MainMenuPanelType.EventBossTrialMenuScreen, "shopTab"), (MainMenuPanelType.ArenaScreen, "battles"),
        ])
        {
            Show(() => OpenTab(panel, tab));
            var seen = Seen();
            ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
            Settle();
            Panels.CloseCurrentPopupAndOpenOrigin();
            Settle();
            Assert.Equal((panel, tab, true), (Panels.CurrentWindow, tab, seen.Keys.ToHashSet().SetEquals(Seen().Keys)));
        }
    }

    private static void Open(LiveEvent live)
    {
        if (MainMenuCanvas.Open<MainMenuUGUIBase>(live.Screen) is ModuleUIEvent screen) screen.SelectEvent(live.Type);
    }

    private static void OpenTab(MainMenuPanelType panel, string tab)
    {
        MainMenuCanvas.Open(panel);
        In<Toggle>(Panels.GetCurrentPanel()!.Object).Find(toggle => toggle.Object.Name == tab)!.On = true;
    }

    private void Change(Action<Account> change) => _server.Accounts.Change(() => change(_server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));

    /// <summary>So much of everything, but for these.</summary>
    private void Hold(int amount, params (MoneyType Type, long Amount)[] others)
    {
        Change(account =>
        {
            foreach (var money in Purse) account.Info.Money[money] = amount;
            foreach (var (money, held) in others) account.Info.Money[money] = held;
        });
        Fetch();
    }

    private void Show(Action open)
    {
        GoHome();
        open();
        Settle();
    }

    private void Buy(Button price, Mood mood)
    {
        var window = Panels.CurrentWindow;
        if (mood == Mood.FullBag) FillBag(isFull: true);
        _line.IsStalled = mood == Mood.Late;
        if (mood == Mood.Stumbling) LeaveRoom(_server, upTo: 0);
        Click(price);
        // Time enough for the server, and for the player not for another thought.
        for (var frame = 0; frame < 9 && mood != Mood.Late && !NetworkController.Instance.Requests.IsQuiet; frame++)
        {
            Thread.Sleep(20);
            Game.Step();
        }
        Click(price);
        _line.IsStalled = false;
        Settle();
        if (mood == Mood.Stumbling) LeaveRoom(_server, upTo: long.MaxValue);
        Answer(window);
        if (mood == Mood.FullBag) FillBag(isFull: false);
    }

    private void FillBag(bool isFull)
    {
        Change(account => account.Bag.Equipments = isFull ? [.. Enumerable.Range(1, account.Bag.Capacity(_server.Book)).Select(uid => new PlayerEquipment { UId = uid, Id = 2003 })] : []);
        Fetch();
    }

    /// <summary>Says yes to whatever is asked, and reads what came, until the screen is free again.</summary>
    private void Answer(MainMenuPanelType window)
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

    /// <summary>With what the server knows, and with what whoever comes anew sees there: he does.</summary>
    private void Compare(string name, Action open)
    {
        NetworkController.Instance.Requests.AskNow();
        Settle();
        var (window, seen, here) = (Panels.CurrentWindow, Seen(), DataAccountPlayer.Copy);
        Fetch();
        _faults.AddRange(AccountComparison.Between(here, DataAccountPlayer.Own, DataAccountPlayer.Rules).Select(difference => $"{name}: {difference}"));
        Show(open);
        // He was led elsewhere.
        if (Panels.CurrentWindow != window) return;
        var anew = Seen();
        _faults.AddRange(seen.Keys.Union(anew.Keys).Where(place => seen.GetValueOrDefault(place) != anew.GetValueOrDefault(place)).Take(3)
            .Select(place => $"{name}: {place} says {seen.GetValueOrDefault(place)}, not {anew.GetValueOrDefault(place)}"));
    }

    /// <summary>All that stands on the screen, and its colours.</summary>
    private static Dictionary<string, string> Seen() => ((SceneObject[])[Panels.GetCurrentPanel()!.Object, MainMenuCanvas.Instance!.TopBar!.Object])
        .SelectMany(In<Text>).Where(text => text.Object.IsActive && text.Content.Length > 0).GroupBy(text => text.Object.Path)
        .SelectMany(same => same.Select((text, i) => (Place: $"{same.Key} {i}", Says: $"{Times().Replace(text.Content, "")} {text.Color}"))).ToDictionary(text => text.Place, text => text.Says);

    private void Settle()
    {
        for (var i = 0; i < 2; i++)
        {
            Game.StepUntil(() => NetworkController.Instance.Requests.IsQuiet && !PopupManager_uGUI.Instance.MustWaitAnim);
            Game.Step(20);
        }
    }

    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+ ?[dhms]\b")]
    private static partial Regex Times();
}
