/*
 * Plays a client against a test server, buys things on many screens, and checks that nothing is
 * charged twice and that the screen already shows the result. Show opens a screen, Buy or a direct
 * request makes the purchase, and Settle lets it finish. Compare then checks the accounts and
 * opens the screen again to see whether its texts change. Differences are gathered in Faults and
 * asserted at the end of a purchase test, so one bad screen doesn't hide the next. A third test
 * leaves a screen for the shop and returns to it.
 */
using System.Text.RegularExpressions;
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>
/// Buys on every shop, offer and event screen. Each purchase is charged once, client and server agree, and the screen
/// updates at once.
/// </summary>
public sealed partial class BuyingTests : PlayerOfEvents
{
    /// <summary>Conditions under which the purchases are made, in turn.</summary>
    private enum Mood { Quick, Late, Stumbling, FullBag }

    /// <summary>
    /// The list is built in full when the property is read, so the live events are chosen before
    /// the first purchase. An event without a prize wheel is included if it has a shop or a claim
    /// that costs money.
    /// </summary>
    private static IEnumerable<(string Name, Action Open)> Counters =>
    [
        .. Enum.GetValues<ShopTab>().Select(tab => ($"{tab}", (Action)(() => ModuleUIShop.Open(tab)))),
        .. ((MainMenuPanelType[])
        [
            MainMenuPanelType.GachaPanel, MainMenuPanelType.SpecialOffer, MainMenuPanelType.FlashSale, MainMenuPanelType.FlashSale3,
            MainMenuPanelType.StarterPack, MainMenuPanelType.StarterPack2,
            MainMenuPanelType.FullSetOffer, MainMenuPanelType.StarterWeapon, MainMenuPanelType.HeroWeaponOffer, MainMenuPanelType.EnhanceSupport,
        ]).Select(panel => ($"{panel}", (Action)(() => MainMenuCanvas.Open(panel)))),
        ("arena", () => OpenTab(MainMenuPanelType.ArenaScreen, "shop")), ("survival", () => OpenTab(MainMenuPanelType.SurvivalScreen, "shop")),
        // Excludes prize wheels: their rewards are only shown when the wheel has stopped.
        .. Events.Where(live => live.PrizeWheel is null
            && (live.Shops.Any() || live.Claims.Any(claim => claim.PaymentMethod == PaymentMethod.Money))).Select(live =>
                ($"{live.Type}", (Action)(() => Open(live)))),
    ];

    /// <summary>Purchases made in a popup over a screen, or by requests of their own.</summary>
    private static (string Name, Action Open, Action Buy)[] Elsewhere =>
    [
        ("hero coins for a video", () => ModuleUIShop.Open(ShopTab.HERO_COIN_SHOP), () =>
        {
            MainMenuCanvas.Open(MainMenuPanelType.HomeAds);
            // The request carries the number of claimed ads as it is at the moment of the call, so
            // it must be read here and not when the list is built.
            AdsHandler.SendHomeAdsRequest(DataAccountPlayer.PlayerAds!.ClaimedAds, isSkipAds: false);
        }),
        ("skip tickets", () => MainMenuCanvas.Open(MainMenuPanelType.DailyDungeonScreen), () =>
            ShopHandler.Buy(PurchaseFamily.SkipTickets,
                PurchaseFamily.SkipTickets.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.Store))),
        ("a ticket for a dungeon", () => MainMenuCanvas.Open(MainMenuPanelType.DailyDungeonScreen),
            () => DailyDungeonHandler.WatchAdsTicket(1, isSkipAds: false)),
        ("a ticket for the arena", () => OpenTab(MainMenuPanelType.ArenaScreen, "shop"), ArenaHandler.BuyTicketByMoney),
        ("a ticket for survival", () => OpenTab(MainMenuPanelType.SurvivalScreen, "shop"), SurvivalHandler.BuyTicketByMoney),
        ("keys of love", () => Open(LiveEvents.MazeOfLove), () => EventMinigames.BuyKeys(3)),
        ("levels of a pass", () => Open(LiveEvents.BattlePass), () => GameEventHandler.BuyLevels(LiveEvents.BattlePass, 8)),
        ("room in the bag", () => MainMenuCanvas.Open(MainMenuPanelType.EquipmentScreen), () => ForgeRequests.EnlargeBag(() => { })),
        ("room for pets", () => MainMenuCanvas.Open(MainMenuPanelType.PetInventoryScreen), PetHandler.UpgradePetInventorySlot),
        ("other quests", () => Open(LiveEvents.Tavern), TavernHandler.Refresh),
    ];

    /// <summary>Double-clicks the first and the last price on each screen.</summary>
    [Fact]
    public void WhatIsBoughtIsPaidOnceAndSeenAtOnce()
    {
        var (paidCurrencies, purchases) = (new List<MoneyType>(), 0);
        // Notes the currency of each spending signal. The list is shared by the whole test and
        // cleared before each purchase, so it holds what one double click has cost.
        AccountSignals.SpendMoneyCost.Listen(NetworkController.Instance, cost => paidCurrencies.Add(cost.MoneyType));
        foreach (var (name, open) in Counters)
        {
            Show(open);
            // With a single price on the screen, both indices mean the same button, which is then
            // bought twice under different conditions.
            foreach (var index in (Index[])[0, ^1])
            {
                // The buttons are looked up anew for each purchase, because Compare has opened the
                // screen again and the last purchase may have changed which prices can be pressed.
                var prices = In<PriceButton>(Panels.GetCurrentPanel()!.Object)
                    .ConvertAll(price => price.Object.Get<Button>()!)
                    .FindAll(button => button.IsPressable && button.Name != "fight");
                // Without this, the index would throw on an empty list. Only this screen is left,
                // and the outer loop goes on.
                if (prices.Count == 0) break;
                // The counter runs on across screens: purchases 0 to 3 are Quick, Late, Stumbling
                // and FullBag, and 4 is Quick again. A screen with two purchases therefore sees
                // only two of the moods.
                var condition = (Mood)(purchases++ % 4);
                paidCurrencies.Clear();
                Buy(prices[index], condition);
                // A currency that appears twice means a double charge: Gem and Gem gives 1
                // distinct of 2 and is a fault. Two different currencies are accepted as one
                // price.
                if (paidCurrencies.Distinct().Count() < paidCurrencies.Count) Faults.Add($"{name}, {condition}: paid {string.Join(" and ", paidCurrencies)}");
                Compare($"{name}, {condition}", open);
            }
        }
        // Guards against an empty success: if screens stopped opening or prices were no longer
        // found, there would be no faults either.
        Assert.True(purchases > 100, $"{purchases}");
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
    }

    [Fact]
    public void WhatIsBoughtElsewhereIsSeenToo()
    {
        foreach (var (name, open, buy) in Elsewhere)
        {
            Hold(0, (MoneyType.Gem, 1000), (MoneyType.HeroCoin, 9));
            Show(open);
            // Taken before the purchase, since buying may open a popup, as the video for hero
            // coins does.
            var window = Panels.CurrentWindow;
            buy();
            Settle();
            Answer(window);
            Compare(name, open);
        }
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
    }

    /// <summary>
    /// Only the places of the texts are compared, not their contents, so a changed number passes
    /// but a different tab with other texts fails.
    /// </summary>
    [Fact]
    public void WhoComesBackFromTheShopSeesWhatHeLeft()
    {
        foreach (var (panel, tab) in ((MainMenuPanelType, string)[])
        [
            (MainMenuPanelType.EquipmentScreen, "runes"), (MainMenuPanelType.QuestScreen, "upgrades"), (MainMenuPanelType.TowerScreen, "hard"),
            (MainMenuPanelType.MailScreen, "transaction"),
            (MainMenuPanelType.FriendScreen, "requests"), (MainMenuPanelType.BattlePassScreen, "quests"), (MainMenuPanelType.DailyDungeonScreen, "item"),
            (MainMenuPanelType.SurvivalScreen, "talent"), (MainMenuPanelType.EventBossTrialMenuScreen, "shopTab"), (MainMenuPanelType.ArenaScreen, "battles"),
        ])
        {
            Show(() => OpenTab(panel, tab));
            var previousTexts = Seen();
            ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
            Settle();
            Panels.CloseCurrentPopupAndOpenOrigin();
            Settle();
            // The tab stands on both sides and can't fail; it is there so that the message names
            // it.
            Assert.Equal((panel, tab, true), (Panels.CurrentWindow, tab, previousTexts.Keys.ToHashSet().SetEquals(Seen().Keys)));
        }
    }

    private static void OpenTab(MainMenuPanelType panel, string tab)
    {
        MainMenuCanvas.Open(panel);
        // Tabs are found by the object name of their toggle. A wrong name finds nothing, and the
        // test stops with a null reference.
        In<Toggle>(Panels.GetCurrentPanel()!.Object).Find(toggle => toggle.Object.Name == tab)!.On = true;
    }

    /// <summary>
    /// Clicks the price twice under the given condition and then undoes the condition, so that the
    /// next purchase starts without it.
    /// </summary>
    private void Buy(Button price, Mood condition)
    {
        var window = Panels.CurrentWindow;
        if (condition == Mood.FullBag) FillBag(isFull: true);
        // While the line is stalled, the first request gets no answer, so the second click comes
        // while it is still pending. That is why the wait below is skipped for Late.
        Line.IsStalled = condition == Mood.Late;
        if (condition == Mood.Stumbling) LeaveRoom(Server, upTo: 0);
        Click(price);
        // Long enough for the server to respond, but short enough for a double click.
        for (var frame = 0; frame < 9 && condition != Mood.Late && !NetworkController.Instance.Requests.IsIdle; frame++)
        {
            // At most nine rounds, about 180 ms plus the steps themselves. The loop ends sooner
            // once no request is pending.
            Thread.Sleep(20);
            Game.Step();
        }
        Click(price);
        // The line must move again before Settle, which waits for the requests of both clicks.
        Line.IsStalled = false;
        Settle();
        // Lifted only after Settle, so that the requests of both clicks meet the limit.
        if (condition == Mood.Stumbling) LeaveRoom(Server, upTo: long.MaxValue);
        Answer(window);
        if (condition == Mood.FullBag) FillBag(isFull: false);
    }

    private void FillBag(bool isFull)
    {
        // Replaces the contents rather than adding to them: a capacity of 3 gives pieces with the
        // ids 1, 2 and 3. Emptying doesn't bring back what was there before.
        Change(account => account.Bag.Equipments = isFull
            ? [.. Enumerable.Range(1, account.Bag.Capacity(Server.RuleBook)).Select(uid => new PlayerEquipment { UId = uid, Id = 2003 })]
            : []);
        Fetch();
    }

    /// <summary>Compares the account with the server's, and the screen's texts with those after opening it again.</summary>
    private void Compare(string name, Action open)
    {
        // Deferred requests are run first, otherwise the two accounts could differ merely because
        // something had not been sent yet.
        NetworkController.Instance.Requests.RunDeferred();
        Settle();
        // The texts must be read before the screen is opened again, as that would hide a text the
        // purchase failed to update.
        var (window, seen) = (Panels.CurrentWindow, Seen());
        Compare(name);
        Show(open);
        // The purchase has opened another screen.
        if (Panels.CurrentWindow != window) return;
        var anew = Seen();
        // The union also catches a text that is present on one side only, as its missing partner
        // is null. Three differences per purchase are enough to keep the message readable.
        Faults.AddRange(seen.Keys.Union(anew.Keys).Where(place => seen.GetValueOrDefault(place) != anew.GetValueOrDefault(place)).Take(3)
            .Select(place => $"{name}: {place} says {seen.GetValueOrDefault(place)}, not {anew.GetValueOrDefault(place)}"));
    }

    /// <summary>Visible texts with their colours, by object path. Countdowns are left out.</summary>
    private static Dictionary<string, string> Seen() => ((SceneObject[])[Panels.GetCurrentPanel()!.Object, MainMenuCanvas.Instance!.TopBar!.Object])
        .SelectMany(In<Text>).Where(text => text.Object.IsActive && text.Content.Length > 0).GroupBy(text => text.Object.Path)
        .SelectMany(group => group.Select((text, i) => (Path: $"{group.Key} {i}", Content: $"{Times().Replace(text.Content, "")} {text.Color}")))
        .ToDictionary(text => text.Path, text => text.Content);

    /// <summary>
    /// Matches times such as 4:59, 1:04:59, 12h or 5 m, which may change between two readings. "3
    /// days" stays, because the letter must end the word, but a price written as 5m would be
    /// removed too.
    /// </summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?|\d+ ?[dhms]\b")]
    private static partial Regex Times();
}
