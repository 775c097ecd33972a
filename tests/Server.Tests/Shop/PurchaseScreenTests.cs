/*
 * Drives the client's shop screens against a running server and collects mismatches in Problems,
 * so that one run reports them together instead of stopping at the first. A case opens a screen
 * from home, buys, waits until the requests are idle and closes popups. Compare then checks the
 * account against the server's, opens the screen afresh and looks for texts that differ from those
 * shown right after the purchase. The price test also rotates through the conditions of
 * PurchaseCondition, which Buy sets up before the first click and takes back before it returns.
 */
using System.Text.RegularExpressions;

namespace Eightfold.Server.Tests;

/// <summary>
/// Buys on every shop, offer and event screen. Each purchase is charged once, client and server agree, and the screen
/// updates at once.
/// </summary>
public sealed partial class PurchaseScreenTests : LiveEventTestBase
{
    /// <summary>Conditions under which the purchases are made, in turn.</summary>
    private enum PurchaseCondition { Normal, DelayedResponse, ServerError, FullBag }

    /// <summary>
    /// Pairs a name for the problem reports with an action that opens the screen. The action is run
    /// twice per purchase, once to buy and once in Compare to reopen, so it has to lead to the same
    /// place each time.
    /// </summary>
    private static IEnumerable<(string Name, Action Open)> ShopScreens =>
    [
        .. Enum.GetValues<ShopTab>().Select(tab => ($"{tab}", (Action)(() => ModuleUIShop.Open(tab)))),
        .. ((PanelType[])
        [
            PanelType.GachaPanel, PanelType.SpecialOffer, PanelType.FlashSale, PanelType.FlashSale3,
            PanelType.StarterPack, PanelType.StarterPack2,
            PanelType.FullSetOffer, PanelType.StarterWeaponOffer, PanelType.HeroWeaponOffer, PanelType.EnhancementPacks,
        ]).Select(panel => ($"{panel}", (Action)(() => MainMenuCanvas.Open(panel)))),
        ("arena", () => OpenTab(PanelType.ArenaScreen, "shop")), ("survival", () => OpenTab(PanelType.SurvivalScreen, "shop")),
        // Excludes prize wheels: their rewards are only shown when the wheel has stopped.
        .. Events.Where(live => live.PrizeWheel is null
            && (live.Shops.Any() || live.Claims.Any(claim => claim.PaymentMethod == PaymentMethod.GameCurrency))).Select(live =>
                ($"{live.Type}", (Action)(() => OpenPage(live)))),
    ];

    /// <summary>Purchases made in a popup over a screen, or by requests of their own.</summary>
    private static (string Name, Action Open, Action Buy)[] OtherPurchases =>
    [
        ("hero coins for a video", () => ModuleUIShop.Open(ShopTab.HERO_COIN_SHOP), () =>
        {
            MainMenuCanvas.Open(PanelType.AdRewardSeries);
            HomeAdsHandler.ClaimReward(DataAccountPlayer.PlayerAds!.ClaimedRewardCount, isAdSkipped: false);
        }),
        ("skip tickets", () => MainMenuCanvas.Open(PanelType.DailyDungeonScreen), () =>
            ShopHandler.Buy(PackFamily.SkipTickets,
                PackFamily.SkipTickets.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.Store))),
        ("a ticket for a dungeon", () => MainMenuCanvas.Open(PanelType.DailyDungeonScreen),
            () => DailyDungeonHandler.EarnTicketByAd(1, isAdSkipped: false)),
        ("a ticket for the arena", () => OpenTab(PanelType.ArenaScreen, "shop"), ArenaHandler.BuyTicket),
        ("a ticket for survival", () => OpenTab(PanelType.SurvivalScreen, "shop"), SurvivalHandler.BuyTicket),
        ("keys of love", () => OpenPage(LiveEvents.MazeOfLove), () => EventMinigames.BuyKeys(3)),
        ("levels of a pass", () => OpenPage(LiveEvents.BattlePass), () => LiveEventRequests.BuyLevels(LiveEvents.BattlePass, 8)),
        ("room in the bag", () => MainMenuCanvas.Open(PanelType.EquipmentScreen), () => ForgeRequests.EnlargeBag(() => { })),
        ("room for pets", () => MainMenuCanvas.Open(PanelType.PetInventoryScreen), PetHandler.UpgradePetInventorySlot),
        ("other quests", () => OpenPage(LiveEvents.Tavern), TavernHandler.ReplaceQuests),
    ];

    /// <summary>Double-clicks the first and the last price on each screen.</summary>
    [Fact]
    public void PurchaseIsChargedOnceAndShownAtOnce()
    {
        // The counter runs on across screens, so the conditions follow each other regardless of
        // where a button is found: purchase 0 is Normal, 1 DelayedResponse, 2 ServerError, 3
        // FullBag, and 4 is Normal again.
        var (paidCurrencies, purchases) = (new List<MoneyType>(), 0);
        AccountSignals.PricePaid.Listen(NetworkController.Instance, cost => paidCurrencies.Add(cost.MoneyType));
        foreach (var (name, open) in ShopScreens)
        {
            OpenFromHome(open);
            // With a single price on the screen, 0 and ^1 mean the same button, which is then
            // bought in two rounds under two different conditions.
            foreach (var index in (Index[])[0, ^1])
            {
                // Searched again in each round, because the first purchase can change the buttons
                // and Compare has reopened the screen.
                var prices = FindIn<PriceButton>(Panels.GetCurrentPanel()!.Object)
                    .ConvertAll(price => price.Object.Get<Button>()!)
                    .FindAll(button => button.IsPressable && button.Name != "fight");
                if (prices.Count == 0) break;
                var condition = (PurchaseCondition)(purchases++ % 4);
                paidCurrencies.Clear();
                Buy(prices[index], condition);
                // A currency that occurs twice means the double click was charged twice: Gem, Gem
                // has one distinct value out of two. A price made up of two different currencies
                // passes.
                if (paidCurrencies.Distinct().Count() < paidCurrencies.Count) Problems.Add($"{name}, {condition}: paid {string.Join(" and ", paidCurrencies)}");
                Compare($"{name}, {condition}", open);
            }
        }
        // Guards against an empty success: if screens stopped showing pressable prices, the loop
        // would find no problems either.
        Assert.True(purchases > 100, $"{purchases}");
        Assert.True(Problems.Count == 0, string.Join('\n', Problems));
    }

    [Fact]
    public void OtherPurchasesAreShownAtOnce()
    {
        foreach (var (name, open, buy) in OtherPurchases)
        {
            // Set anew for each purchase, so that none depends on what the ones before it have
            // spent.
            SetBalances(0, (MoneyType.Gem, 1000), (MoneyType.HeroCoin, 9));
            OpenFromHome(open);
            // Remembered before buying, so that ClosePopups knows which panel to return to.
            var window = Panels.CurrentPanel;
            buy();
            WaitUntilIdle();
            ClosePopups(window);
            Compare(name, open);
        }
        Assert.True(Problems.Count == 0, string.Join('\n', Problems));
    }

    /// <summary>Opened from the home screen, it shows its first tab again.</summary>
    [Fact]
    public void ScreenIsUnchangedAfterShopVisit()
    {
        foreach (var (panel, tab) in ((PanelType, string)[])
        [
            (PanelType.EquipmentScreen, "runes"), (PanelType.QuestScreen, "upgrades"), (PanelType.TowerScreen, "hard"),
            (PanelType.MailScreen, "transaction"),
            (PanelType.FriendScreen, "requests"), (PanelType.BattlePassScreen, "quests"), (PanelType.DailyDungeonScreen, "item"),
            (PanelType.SurvivalScreen, "talent"), (PanelType.EventBossTrialMenuScreen, "shopTab"), (PanelType.ArenaScreen, "battles"),
            (PanelType.CharacterSelectScreen, "skillsTab"), (PanelType.PetInventoryScreen, "larder"),
        ])
        {
            OpenFromHome(() => OpenTab(panel, tab));
            // Only the object paths are compared below, not the contents. The same set of paths
            // shows that the same tab is still open, while changed numbers don't matter.
            var previousTexts = ReadTexts();
            ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
            WaitUntilIdle();
            Panels.CloseCurrent();
            WaitUntilIdle();
            // The panel and the tab are part of both tuples so that a failure names the case in
            // this loop.
            Assert.Equal((panel, tab, true), (Panels.CurrentPanel, tab, previousTexts.Keys.ToHashSet().SetEquals(ReadTexts().Keys)));
            OpenFromHome(() => MainMenuCanvas.Open(panel));
            Assert.Equal((panel, tab, false), (panel, tab, FindTab(tab).On));
        }
    }

    private static void OpenTab(PanelType panel, string tab)
    {
        MainMenuCanvas.Open(panel);
        FindTab(tab).On = true;
    }

    /// <summary>
    /// Searches the current panel only, so the panel has to be open already. A misspelt name gives
    /// null and fails at the caller.
    /// </summary>
    private static Toggle FindTab(string name) => FindIn<Toggle>(Panels.GetCurrentPanel()!.Object).Find(toggle => toggle.Object.Name == name)!;

    private void Buy(Button price, PurchaseCondition condition)
    {
        // Taken before the click, since the purchase may put popups on top of this panel.
        var window = Panels.CurrentPanel;
        if (condition == PurchaseCondition.FullBag) FillBag(isFull: true);
        Proxy.IsStalled = condition == PurchaseCondition.DelayedResponse;
        // From here on the server's requests fail. The call with long.MaxValue further down ends
        // this, and must come before Compare needs a working server.
        if (condition == PurchaseCondition.ServerError) SimulateFullDisk(Server, lastRequest: 0);
        Click(price);
        // Long enough for the server to respond, but short enough for a double click.
        for (var frame = 0; frame < 9 && condition != PurchaseCondition.DelayedResponse && !NetworkController.Instance.Requests.IsIdle; frame++)
        {
            Thread.Sleep(20);
            Game.Step();
        }
        Click(price);
        // Has to be released before waiting, otherwise a stalled request would never let the
        // client become idle.
        Proxy.IsStalled = false;
        WaitUntilIdle();
        if (condition == PurchaseCondition.ServerError) SimulateFullDisk(Server, lastRequest: long.MaxValue);
        ClosePopups(window);
        if (condition == PurchaseCondition.FullBag) FillBag(isFull: false);
    }

    private void FillBag(bool isFull)
    {
        // Fills the bag to exactly its capacity, with uids from 1 up. Emptying removes all
        // equipment and doesn't bring back what was there before. The change is made on the
        // server's account, so the client has to fetch it afterwards.
        ChangeAccount(account => account.Bag.Equipments = isFull
            ? [.. Enumerable.Range(1, account.Bag.Capacity(Server.RuleBook)).Select(uid => new EquipmentPiece { UId = uid, Id = 2003 })]
            : []);
        FetchAccount();
    }

    /// <summary>Compares the account with the server's, and the screen's texts with those after opening it again.</summary>
    private void Compare(string name, Action open)
    {
        // Deferred requests must reach the server first, or the two accounts would differ only
        // because of work still waiting.
        NetworkController.Instance.Requests.RunDeferred();
        WaitUntilIdle();
        // Read before the screen is reopened, since afterwards the texts as the purchase left them
        // are gone.
        var (window, previousTexts) = (Panels.CurrentPanel, ReadTexts());
        CompareWithServer(name);
        OpenFromHome(open);
        // The purchase has opened another screen.
        if (Panels.CurrentPanel != window) return;
        var reopenedTexts = ReadTexts();
        // The union also catches texts that exist on one side only, as the missing side yields
        // null. At most three differences are reported per purchase, so one broken screen doesn't
        // bury the others.
        Problems.AddRange(previousTexts.Keys.Union(reopenedTexts.Keys).Where(path =>
            previousTexts.GetValueOrDefault(path) != reopenedTexts.GetValueOrDefault(path)).Take(3)
            .Select(path => $"{name}: {path} says {previousTexts.GetValueOrDefault(path)}, not {reopenedTexts.GetValueOrDefault(path)}"));
    }

    /// <summary>Visible texts with their colours, by object path. Countdowns are left out.</summary>
    private static Dictionary<string, string> ReadTexts() => ((SceneObject[])[Panels.GetCurrentPanel()!.Object, MainMenuCanvas.Instance!.TopBar!.Object])
        .SelectMany(FindIn<Text>).Where(text => text.Object.IsActive && text.Content.Length > 0).GroupBy(text => text.Object.Path)
        .SelectMany(group => group.Select((text, i) => (Path: $"{group.Key} {i}", Content: $"{CountdownPattern().Replace(text.Content, "")} {text.Color}")))
        .ToDictionary(text => text.Path, text => text.Content);

    /// <summary>
    /// Removes "1:05:30", "12:45", "3d" or "20 s", which may change between two readings. In "2h
    /// 15m" both parts go and the space stays. "5 min" is kept, because the unit must end at a word
    /// boundary.
    /// </summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+ ?[dhms]\b")]
    private static partial Regex CountdownPattern();
}
