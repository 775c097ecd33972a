using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Eightfold.Server.Tests;

/// <summary>The pages of live events, played by their buttons.</summary>
public sealed class EventScreenTests : PlayerInHub
{
    private readonly ModuleUIEvent _screen;

    public EventScreenTests()
    {
        Stage(LiveEvents.CheckIn, day: 2);
        _screen = MainMenuCanvas.Open<ModuleUIEvent>(MainMenuPanelType.EventScreen)!;
    }

    [Fact]
    public void EveryPageShowsItsEvent()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var live in _screen.Events)
        {
            Stage(live, day: 0);
            _screen.SelectEvent(live.Type);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            Game.Step(2);
            Assert.Contains(live.Name.Localize(), Texts());
            Assert.All(In<ButtonInfoController>(_screen.Object),
                about => Assert.True(about.Object.Get<Button>()!.IsPressable, $"something lies over what explains {live.Name}"));
            foreach (var page in live.Pages) Assert.True(GameLoaders.EventTabs.Get()!.IconOf(page) is not null, $"{page} has no picture");
        }
        Assert.Empty(Game.Complaints);
    }

    /// <summary>Passes, feasts and sales have screens of their own, drawn anew with all that is done there.</summary>
    [Fact]
    public void EveryOtherScreenIsDrawnAnew()
    {
        foreach (var live in LiveEvents.All.Values.Where(live => live.Screen != MainMenuPanelType.EventScreen))
        {
            Stage(live, day: 0);
            MainMenuCanvas.Open(live.Screen);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            ShopSignals.Changed.Post();
            Game.Step(2);
            MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel()!.Close();
        }
        Assert.Empty(Game.Complaints);
    }

    /// <summary>Something is bought or heard before its clock has looked.</summary>
    [Fact]
    public void WithTheLastEventTheirScreenCloses()
    {
        MainMenuCanvas.Open(MainMenuPanelType.GachaRate);
        DataAccountPlayer.PlayerEventTimes = new PlayerEventTimes();
        ShopSignals.Changed.Post();
        Assert.False(_screen.IsOpened);
        // With what lay over it.
        Assert.False(MainMenuCanvas.Instance!.ControllerPanel.GetPanelPopup(MainMenuPanelType.GachaRate)!.IsOpened);
        Assert.Empty(Game.Complaints);
    }

    /// <summary>Two days were left out: each is had for a video, and only then today's.</summary>
    [Fact]
    public void GiftsOfDaysAreClaimedInTheirOrder()
    {
        _screen.SelectEvent(GameEventType.EVENT_CHECK_IN);
        var today = LiveEvents.CheckIn.Claims[0];
        Requests.AskForResult<FullRewardInbound>(today.OpCode, today.Wire.BodyFor(3), answer => Assert.Equal(LogicCode.INVALID_INPUT_DATA, answer.LogicCode));
        var record = Claim(3);
        Assert.Equal((0, 3), (record.TotalDayClaimed, record.CurrentDay));
        Assert.True(LiveEvents.CheckIn.PendingCount > 0);
        foreach (var day in (int[])[1, 2, 3]) Assert.Equal(day, Claim(day).TotalDayClaimed);
        Assert.False(LiveEvents.CheckIn.PendingCount > 0);
        Agree(LiveEvents.CheckIn);

        PlayerEventCheckIn Claim(int day)
        {
            var cells = new List<RewardPathMarker>();
            _screen.Object.GetAllInChildren(cells);
            cells[day - 1].Object.Child("foot/price")!.Get<Button>()!.Click();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            return LiveEvents.CheckIn.Player!;
        }
    }

    [Fact]
    public void PacksStandOnTheirShelfAfterTheWindowWasHigher()
    {
        Stage(LiveEvents.KeyOffer, day: 0);
        var window = (NullGraphics)World.Painter.Graphics;
        window.Size = new(1600, 1200);
        _screen.SelectEvent(GameEventType.EVENT_KEY_OFFER);
        Game.Step(60);
        ShopSignals.Changed.Post();
        window.Size = new(1600, 900);
        Game.Step(2);
        Assert.True(In<PackBuyButton>(_screen.Object)[0].Object.Get<Button>()!.IsPressable);
    }

    /// <summary>What costs something is never had by a key alone.</summary>
    [Fact]
    public void EnterClaimsWhatIsFree()
    {
        Stage(LiveEvents.LuckyDay, day: 0);
        _screen.SelectEvent(GameEventType.EVENT_LUCKY_DAY);
        Game.Step(60);
        PressEnter();
        Assert.Equal(LuckyDayState.Claimed, Assert.Single(LiveEvents.LuckyDay.Player!.RewardStates).Value);

        _screen.SelectEvent(GameEventType.EVENT_CHECK_IN);
        Game.Step(60);
        PressEnter();
        Assert.Equal(0, LiveEvents.CheckIn.Player!.TotalDayClaimed);

        void PressEnter()
        {
            Game.Input.Hold(Key.Enter);
            Game.Step(1);
            Game.Input.Release(Key.Enter);
            Game.Step(1);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
    }

    /// <summary>What the wheel brings is paid and had once, though nobody waits for it to stop; then its money buys something.</summary>
    [Fact]
    public void TheWheelPaysForTheExchange()
    {
        Stage(LiveEvents.CelestialHaven, day: 0, new Resource(TypeResources.Money, (int)MoneyType.Gem, 300));
        _screen.SelectEvent(GameEventType.EVENT_CELESTIAL_HAVEN);
        Game.StepUntil(() => LiveEvents.CelestialHaven.Player is not null);
        _screen.Object.GetInChildren<WheelBlock>()!.Object.Child("buttons/ten")!.Get<Button>()!.Click();
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        Game.StepUntil(() => Held(MoneyType.FairyPeach) > 0);
        _screen.SelectEvent(GameEventType.EVENT_CHECK_IN);
        var (peaches, family) = (Held(MoneyType.FairyPeach), LiveEvents.CelestialHaven.Shop!);
        Agree(LiveEvents.CelestialHaven);
        Assert.True(LiveEvents.CelestialHaven.PendingCount > 0);

        var cheapest = family.Packs.OnSale(PlayerContext.Local).First();
        ShopHandler.Buy(family, cheapest);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((peaches - cheapest.Cost.Value, 1), (Held(MoneyType.FairyPeach), LiveEvents.CelestialHaven.Player!.Bought[cheapest.Id]));
        Agree(LiveEvents.CelestialHaven);
    }

    /// <summary>Its buttons are gone while it turns: the arrow keys began anew at the way back, and Enter left.</summary>
    [Fact]
    public void WhoTurnsTheWheelByKeysCanTurnItAgain()
    {
        Stage(LiveEvents.CelestialHaven, day: 0, new Resource(TypeResources.Money, (int)MoneyType.Gem, 300));
        _screen.SelectEvent(GameEventType.EVENT_CELESTIAL_HAVEN);
        Game.StepUntil(() => LiveEvents.CelestialHaven.Player is not null);
        var ten = _screen.Object.GetInChildren<WheelBlock>()!.Object.Child("buttons/ten")!.Get<Button>()!;
        ten.Focus();
        ten.Click();
        Game.Step(40);
        Game.Press(Key.Enter, 2, then: 1);
        Game.StepUntil(() => !ten.IsActive);
        Game.StepUntil(() => ten.IsActive);
        Assert.Same(ten, World.Pointers.Focus.Control);
    }

    /// <summary>He reads on the button what it costs.</summary>
    [Fact]
    public void WhoTurnsTheWheelTenByTenIsAskedOnce()
    {
        Stage(LiveEvents.CelestialHaven, day: 0, new Resource(TypeResources.Money, (int)MoneyType.Gem, 600));
        _screen.SelectEvent(GameEventType.EVENT_CELESTIAL_HAVEN);
        Game.StepUntil(() => LiveEvents.CelestialHaven.Player is not null);
        var (ten, gems) = (_screen.Object.GetInChildren<WheelBlock>()!.Object.Child("buttons/ten")!.Get<Button>()!, Held(MoneyType.Gem));
        ten.Click();
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        Game.StepUntil(() => !ten.IsActive);
        Game.StepUntil(() => ten.IsActive);
        MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        ten.Click();
        Game.StepUntil(() => Held(MoneyType.Gem) == gems - 600);
    }

    /// <summary>What the fireworks bring is told in passing, instead of lying between the shop and the fair.</summary>
    [Fact]
    public void WhoLeavesTheFireworksForTheShopFindsBack()
    {
        EnterHub();
        Stage(LiveEvents.LunarNewYearGacha, day: 0);
        MainMenuCanvas.Open(MainMenuPanelType.EventLunarNewYearScene);
        Game.StepUntil(() => Find("single") != null && NetworkController.Instance.Requests.IsIdle);
        Find("single")!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        MainMenuCanvas.Open(MainMenuPanelType.ShopScreen);
        var panels = MainMenuCanvas.Instance!.ControllerPanel;
        panels.BackGlobalWindow();
        Assert.Equal(MainMenuPanelType.EventLunarNewYearScene, panels.CurrentWindow);
        Assert.True(Find("backButton")!.IsPressable);
    }

    /// <summary>A gift can bring what the next quest on the same page asks for.</summary>
    [Fact]
    public void WhatCountsOnAnOpenPageIsSeenThere()
    {
        Stage(LiveEvents.NewServerQuests, day: 0);
        MainMenuCanvas.Open<ModuleUIEvent>(MainMenuPanelType.EventNewServerScreen)!.SelectEvent(GameEventType.EVENT_NEW_SERVER_QUEST);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Change(account => Server.CountAction(account, QuestType.CAMPAIGN_WIN, 5));
        Game.StepUntil(() => LiveEvents.NewServerQuests.Player!.QuestProgress[1].State == QuestState.Done);
    }

    /// <summary>What was done since the last visit opens before one's eyes, though the server tells of it twice meanwhile.</summary>
    [Fact]
    public void ABingoPaneOpensSlowly()
    {
        Stage(LiveEvents.Bingo, day: 0);
        Change(account => ((PlayerEventBingo)account.Get(GameEventType.EVENT_BINGO, LiveEvents.Bingo.CreateRecord)).QuestProgress[4].State = 1);
        Fetch();
        _screen.SelectEvent(GameEventType.EVENT_BINGO);
        GameEventHandler.GetPlayerEventData(GameEventType.EVENT_BINGO);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var pane = In<BingoCell>(_screen.Object)[4].Object.Child("cover")!;
        Assert.True(pane.ActiveSelf);
        Game.Step(90);
        Assert.False(pane.ActiveSelf);
    }

    /// <summary>Whoever has bought the card later has the second gift of a quest, and news of the event come while he waits for it.</summary>
    [Fact]
    public void ASecondGiftIsAskedForOnce()
    {
        Stage(LiveEvents.ArenaQuests, day: 0);
        Change(account =>
        {
            var quests = (PlayerEventArenaQuest)account.Get(GameEventType.EVENT_ARENA_QUEST, LiveEvents.ArenaQuests.CreateRecord);
            (quests.HasCard, quests.QuestProgress[1].State) = (true, QuestState.Claimed);
        });
        Fetch();
        _screen.SelectEvent(GameEventType.EVENT_ARENA_QUEST);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        GameEventHandler.GetPlayerEventData(GameEventType.EVENT_ARENA_QUEST);
        In<QuestBanner>(_screen.Object)[0].Object.GetInChildren<PriceButton>()!.Object.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal([1], LiveEvents.ArenaQuests.Player!.ClaimedPremiumRewards);
        Assert.Equal(MainMenuPanelType.EventScreen, MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow);
    }

    /// <summary>Whoever was cut off isn't paid for staying by the fire, though his own clock went on.</summary>
    [Fact]
    public void TimeAwayFromTheServerDoesntCount()
    {
        Stage(LiveEvents.Online, day: 0);
        LiveEvents.Online.Player!.LastCalculateTime -= 1000;
        Assert.True(LiveEvents.Online.PendingCount > 0);
        NetworkController.Instance.Connector!.Disconnect();
        Game.StepUntil(() => LiveEvents.Online.PendingCount == 0);
    }

    /// <summary>Two weeks of gifts would reach beyond the screen.</summary>
    [Fact]
    public void WhatThereIsOnceMoreIsCountedTogether()
    {
        Stage(LiveEvents.EasterCheckIn, day: 2);
        LiveEvents.EasterCheckIn.Player = new PlayerEventEasterCheckIn { PremiumReward = [Bunnies(10), Bunnies(15)] };
        MainMenuCanvas.Open(MainMenuPanelType.EventCheckinEasterBigReward);
        var things = In<ModuleItemReward>(MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel()!.Object).ConvertAll(cell => cell.ItemData);
        Assert.Equal(25, Assert.Single(things, thing => thing.Id == (int)MoneyType.ChocolateBunny).Value);

        static Resource Bunnies(int number) => new(TypeResources.Money, (int)MoneyType.ChocolateBunny, number);
    }

    /// <summary>The dot at home lights before anybody has asked the server.</summary>
    [Fact]
    public void WhatIsDoneCountsAtOnce()
    {
        const int sword = 7001;
        LiveEvent[] asking = [LiveEvents.GoldenChests, LiveEvents.ChestPoints, LiveEvents.EnhanceGear, LiveEvents.PurchaseDays, LiveEvents.ThreeDays];
        Change(account =>
        {
            account.Bag.Equipments.Add(new PlayerEquipment { UId = sword, Id = 2003, Level = 1 });
            account.Get<PlayerShop>().WishListWeaponHeroes = [1];
        });
        foreach (var live in asking)
            Stage(live, day: 0, new Resource(TypeResources.Money, (int)MoneyType.KeyPremium, 10), new Resource(TypeResources.Money, (int)MoneyType.Gold, 9000),
                new Resource(TypeResources.EnhanceCrystal, 3, 1));
        ChestHandler.Open(Loaders.ShopGacha.Get()!.GetShopGachaPack(2)!, isSingle: false, (_, _) => { });
        ForgeRequests.Enhance(new ItemUpgradeMessage { ItemUId = sword, ListCrystalsIds = { [3] = 1 } }, () => { });
        var pack = PurchaseFamily.Currency.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.Store);
        ShopHandler.Purchase(PurchaseFamily.Currency, pack, new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: false),
            code => Assert.Equal(LogicCode.SUCCESS, code));
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        foreach (var live in asking)
        {
            Assert.NotEqual(Json.Write(live.CreateRecord()), Json.Write(live.Progress!));
            Agree(live);
        }
    }

    /// <summary>Of quests that come in turn, the last one stays below the way on which its gift lies, too.</summary>
    [Fact]
    public void TheLastResolutionIsClaimedWhereItIsTold()
    {
        Stage(LiveEvents.NewYearChallenge, day: 0);
        Change(account =>
        {
            var quests = (PlayerEventQuests)account.Get(GameEventType.EVENT_NEW_YEAR_CHALLENGE, LiveEvents.NewYearChallenge.CreateRecord);
            foreach (var quest in quests.QuestProgress.Values) quest.State = QuestState.Done;
        });
        Fetch();
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(LiveEvents.NewYearChallenge.Screen)!;
        screen.SelectEvent(GameEventType.EVENT_NEW_YEAR_CHALLENGE);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        screen.Object.GetInChildren<QuestRow>()!.Object.Child("claimButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => LiveEvents.NewYearChallenge.Player!.GetQuestState(10) == QuestState.Claimed);
    }

    /// <summary>Nothing else can be pressed until his last quest is claimed.</summary>
    [Fact]
    public void ABoardWithNothingLeftIsntExchanged()
    {
        var (claim, exchange) = OpenTavern(done: 1, others: QuestState.Claimed);
        claim.Click();
        Assert.True(MainMenuCanvas.Instance!.ControllerPanel.IsBlockedByRequest);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((false, false), (LiveEvents.Tavern.Player!.HasUnclaimedQuests, exchange.Interactable));
        Agree(LiveEvents.Tavern);
    }

    /// <summary>The light on its row hasn't gone out yet.</summary>
    [Fact]
    public void AQuestIsClaimedBeforeTheBoardIsExchanged()
    {
        var (claim, exchange) = OpenTavern(done: 1, others: QuestState.Doing);
        claim.Click();
        exchange.Click();
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Single(LiveEvents.Tavern.Player!.PastQuests);
        Assert.Empty(Game.Complaints);
        Agree(LiveEvents.Tavern);
    }

    /// <summary>Once it is claimed, another one hangs in its place.</summary>
    [Fact]
    public void WhatIsPressedTwiceIsClaimedOnce()
    {
        var (claim, _) = OpenTavern(done: 2, others: QuestState.Doing);
        for (var press = 0; press < 2; press++)
        {
            Click(claim);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
        Assert.Single(LiveEvents.Tavern.Player!.QuestProgress.GetIds(QuestState.Claimed));
    }

    /// <summary>Before the answer comes, the server tells how he stood when he was asked earlier, and the event ends.</summary>
    [Fact]
    public void WhatWasDoneInTimeCounts()
    {
        var pass = LiveEvents.BattlePass;
        foreach (var (live, press) in ((LiveEvent, Action)[])
            [(LiveEvents.Tavern, TavernHandler.Refresh), (pass, () => GameEventHandler.BuyLevels(pass, 20)),
                (pass, () => GameEventHandler.ClaimAll(pass, pass.BulkClaims[0]))])
        {
            Stage(live, day: 3, new Resource(TypeResources.Money, (int)MoneyType.Gem, 1000));
            GameEventHandler.GetPlayerEventData(live.Type);
            press();
            DataAccountPlayer.PlayerEventTimes.GetEventTime(live.Type)!.EndTime = GameManager.GetCurrentTime();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            Agree(live);
        }
    }

    /// <summary>Whoever was refused can go on with what there is, once he has read why.</summary>
    [Fact]
    public void ARefusalShowsWhatTheServerKnows()
    {
        Stage(LiveEvents.BattlePass, day: 0);
        var levels = LiveEvents.BattlePass.Player!.BattlePassLevel;
        ((IPass)LiveEvents.BattlePass.Player!).Level = levels + 3;
        var screen = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(MainMenuPanelType.BattlePassScreen)!;
        var button = screen.Object.Child("buttons/claimAllBtn")!.Get<Button>()!;
        screen.ClaimAll();
        Game.StepUntil(() => MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow == MainMenuPanelType.Notification);
        World.Scenes.Find<ModuleUINotification>()!.Close();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((levels, levels > 0), (LiveEvents.BattlePass.Player!.BattlePassLevel, button.Interactable));
    }

    /// <summary>One more map waits for a video, on a page of its own.</summary>
    [Fact]
    public void ExpeditionsBeginAtTheMaps()
    {
        Stage(LiveEvents.Expedition, day: 0);
        Stage(LiveEvents.ExpeditionOffer, day: 0);
        LiveEvents.Expedition.Player!.IsClaimed = true;
        Assert.Equal((0, true), (LiveEvents.Expedition.PendingCount, LiveEvents.ExpeditionOffer.PendingCount > 0));
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(MainMenuPanelType.EventExpeditionScreen)!;
        Assert.Equal("expedition", screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
    }

    /// <summary>He was led there because he had no stamina for it.</summary>
    [Fact]
    public void WhoComesBackFromTheShopFindsTheMapThatHeChose()
    {
        Change(account => Server.Rewards.Grant(account,
            [new Resource(TypeResources.EventExpeditionMap, 1, 1), new Resource(TypeResources.EventExpeditionMap, 3, 1)]));
        Stage(LiveEvents.ExpeditionChallenge, day: 0);
        Stage(LiveEvents.Expedition, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(MainMenuPanelType.EventExpeditionScreen)!;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var wanted = Maps().Single(map => !map.IsSelected);
        wanted.Object.Get<Button>()!.Click();
        Assert.True(wanted.IsSelected);
        ModuleUIShop.Open(ShopTab.CURRENCY_STAMINA);
        MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.True(wanted.IsSelected);

        List<ModuleItemAccessory> Maps() => In<ModuleItemAccessory>(screen.Object).FindAll(cell => cell.DataOfView is PlayerItemMap);
    }

    /// <summary>
    /// Who looks at an event as it ends is led to one that is still on; after the last one the screen closes. With a pass closes what is sold over it.
    /// </summary>
    [Fact]
    public void ATabGivesWayWhenItsEventEnds()
    {
        Stage(LiveEvents.NewHeroTraining, day: 0);
        Stage(LiveEvents.NewHeroOffer, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(MainMenuPanelType.EventRudevavScreen)!;
        screen.SelectEvent(GameEventType.EVENT_RUDEVAV_OFFER);
        Assert.Equal("rudevav_offer", screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
        End(GameEventType.EVENT_RUDEVAV_OFFER);
        Assert.Equal("training", screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
        End(GameEventType.EVENT_RUDEVAV_TRAINING);
        Assert.False(screen.IsOpened);

        Stage(LiveEvents.BattlePass, day: 0);
        var pass = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(MainMenuPanelType.BattlePassScreen)!;
        pass.BuyLevels();
        var levels = MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel()!;
        Assert.IsType<ModuleUiBattlePassBuyLevel>(levels);
        End(GameEventType.EVENT_BATTLE_PASS);
        Assert.Equal((false, false), (pass.IsOpened, levels.IsOpened));

        void End(GameEventType live)
        {
            DataAccountPlayer.PlayerEventTimes.GetEventTime(live)!.EndTime = GameManager.GetCurrentTime();
            Game.Step(90);
        }
    }

    /// <summary>For money one is led to the shop, from whatever page.</summary>
    [Fact]
    public void WhoComesBackFromTheShopSeesThePageThatHeLeft()
    {
        Stage(LiveEvents.NewHeroTraining, day: 0);
        Stage(LiveEvents.NewHeroOffer, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(MainMenuPanelType.EventRudevavScreen)!;
        foreach (var (live, page) in ((GameEventType, string)[])[(GameEventType.EVENT_RUDEVAV_OFFER, "rudevav_offer"),
            (GameEventType.EVENT_RUDEVAV_TRAINING, "training")])
        {
            screen.SelectEvent(live);
            ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
            Assert.False(screen.IsOpened);
            MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
            Assert.Equal(page, screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
        }

        Stage(LiveEvents.BattlePass, day: 0);
        var quests = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(MainMenuPanelType.BattlePassScreen)!.Object.Child("tabs/quests")!.Get<Toggle>()!;
        quests.On = true;
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        MainMenuCanvas.Instance!.ControllerPanel.CloseCurrentPopupAndOpenOrigin();
        Assert.True(quests.On);
    }

    /// <summary>Their tabs tell each second what waits. A busy machine disturbs some seconds, hardly all of them.</summary>
    [Fact]
    public void AllEventsAtOnceCostNoFrame()
    {
        foreach (var live in _screen.Events) Stage(live, day: 1);
        Game.Step(120);
        var quietest = Enumerable.Range(0, 15).Min(_ => Enumerable.Range(0, 60).Max(_ =>
        {
            var began = Stopwatch.GetTimestamp();
            Game.Step(1);
            return Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        }));
        Assert.True(quietest < 1000 / 60f, $"{quietest:0.0} ms with {_screen.Events.Count} events");
    }

    /// <summary>Whoever is in the hub at midnight needn't come again to hear what else runs now.</summary>
    [Fact]
    public void WithANewDayComesANewCalendar()
    {
        new SceneObject("clock").Add<EventDayRefresher>();
        Game.Step(90);
        var asked = DataAccountPlayer.PlayerEventTimes;
        Game.Step(90);
        Assert.Same(asked, DataAccountPlayer.PlayerEventTimes);
        Server.SkipTime(TimeHelper.SecondsInDay);
        Game.StepUntil(() => DataAccountPlayer.PlayerEventTimes != asked);
    }

    private static long Held(MoneyType money) => DataAccountPlayer.PlayerBasicInfo!.GetMoney(money);

    private List<string> Texts()
    {
        var texts = new List<Text>();
        _screen.Object.GetAllInChildren(texts);
        return texts.ConvertAll(text => text.Content);
    }

    /// <param name="done">So many of its quests, from the first one on.</param>
    /// <returns>What claims the first one, and what exchanges them.</returns>
    private (Button Claim, Button Exchange) OpenTavern(int done, QuestState others)
    {
        Stage(LiveEvents.Tavern, day: 0);
        Change(account =>
        {
            var board = (PlayerEventTavern)account.Get(GameEventType.EVENT_TAVERN, LiveEvents.Tavern.CreateRecord);
            foreach (var (place, quest) in board.QuestProgress.Values.Index()) quest.State = place < done ? QuestState.Done : others;
        });
        Fetch();
        _screen.SelectEvent(GameEventType.EVENT_TAVERN);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        return (In<QuestRow>(_screen.Object)[0].Object.Child("claimButton")!.Get<Button>()!,
            _screen.Object.GetInChildren<QuestRefreshBlock>()!.Object.Child("exchange")!.Get<Button>()!);
    }

    private void Stage(LiveEvent live, int day, params Resource[] gifts)
    {
        Server.Accounts.Change(() =>
        {
            var account = Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            foreach (var gift in gifts) Server.Treasury.Give(account, gift);
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day);
        });
        Fetch();
    }

    /// <summary>The player has what the server says, and stands there as it knows.</summary>
    private void Agree(LiveEvent live)
    {
        var (here, standing) = (DataAccountPlayer.Snapshot, Json.Write(live.Progress!));
        DataAccountPlayer.PlayerEvents.Remove(live.Type);
        Fetch();
        Assert.Empty(AccountComparison.FindDifferences(here, DataAccountPlayer.Account, DataAccountPlayer.Rules));
        Assert.Equal(WithoutTimes(standing), WithoutTimes(Json.Write(live.Progress!)));

        // Two clocks may stand on both sides of a second.
        static string WithoutTimes(string text) => Regex.Replace(text, @"\b1\d{9}\b", "now");
    }
}
