/*
 * Runs the client's live event screens against a test server and checks what the player sees, can
 * press and is paid. A test prepares the account on the server with StartEvent or ChangeAccount,
 * gets it to the client through FetchAccount or a server message, opens a panel or selects a page,
 * and steps the game before it looks at the result. Requests are answered while the game steps, so
 * most tests wait until the request queue is idle. Client state is reached through static members
 * such as DataAccountPlayer, LiveEvents and MainMenuCanvas.Instance, and tests sometimes change it
 * directly to create a state that the server doesn't have. AssertMatchesServer compares both sides
 * and leaves the client with the server's data.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Eightfold.Server.Tests;

/// <summary>Opens the pages of live events and presses their buttons.</summary>
public sealed class EventScreenTests : HubTestBase
{
    /// <summary>
    /// The panel for events whose Screen is PanelType.EventScreen. Tests of events with another
    /// Screen open that panel themselves and must look for controls there, not in this field.
    /// </summary>
    private readonly ModuleUIEvent _screen;

    /// <summary>
    /// xUnit creates a new instance for each test, so this runs before each of them. The event has
    /// to start before the panel opens, because the panel closes when no event is running.
    /// </summary>
    public EventScreenTests()
    {
        // The day counts from 0 here but from 1 in the progress: day 2 gives CurrentDay 3, so the
        // rewards of days 1 and 2 are already missed. The tests of check-in order and of the Enter
        // key depend on this.
        StartEvent(LiveEvents.CheckIn, day: 2);
        _screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.EventScreen)!;
    }

    /// <summary>
    /// Walks through the events of the shared screen, starts each one, selects its page and
    /// inspects the finished page for its name, missing texts, invisible controls, odd scroll
    /// ranges, covered help buttons and missing tab icons.
    /// </summary>
    [Fact]
    public void EveryPageShowsItsEvent()
    {
        // Localize and the texts on the pages both depend on the current language, so it is set
        // before the loop selects its first page.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var liveEvent in _screen.Events)
        {
            StartEvent(liveEvent, day: 0);
            _screen.SelectEvent(liveEvent.Type);
            // The page may be rebuilt by the server's answer, so the answer has to be in before
            // the frames for the animations are counted.
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            // Long enough for all entrance animations.
            Game.Step(40);
            // The help keys are translated directly in the check after this one, so that no help
            // popup has to be opened to find a missing text.
            Assert.Contains(liveEvent.Name.Localize(), GetTexts());
            // Missing texts are shown as "#" and their key.
            Assert.DoesNotContain(GetTexts().Concat(FindIn<HelpButton>(_screen.Object).Select(button => button.HelpTextKey.Localize())),
                text => text.StartsWith('#'));
            // A usable control at alpha 0 would be a button that reacts but can't be seen. The
            // entrance animations have ended by now, so a control that is still transparent must
            // not be usable.
            Assert.DoesNotContain(FindIn<Control>(_screen.Object), control => control.IsUsable && control.Rect.Alpha == 0);
            // Packs that fit must not move under the mouse.
            Assert.DoesNotContain(FindIn<ScrollView>(_screen.Object), view => view.MaxPosition.Length() is > 0 and < 20);
            // IsPressable also fails when another element covers the button, which a look at the
            // button's own state wouldn't reveal.
            Assert.All(FindIn<HelpButton>(_screen.Object),
                infoButton => Assert.True(infoButton.Object.Get<Button>()!.IsPressable, $"something lies over what explains {liveEvent.Name}"));
            foreach (var page in liveEvent.Pages)
                Assert.True(GameAssetPaths.EventTabIcons.Get()!.IconOf(page) is not null, $"conf/event/event_tabs.csv has no icon for {page}");
        }
        // Problems that a page only logs, without throwing, would otherwise go unnoticed.
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>Passes, festivals and sales have screens of their own, which refresh after each purchase.</summary>
    [Fact]
    public void OtherEventScreensCanBeRefreshed()
    {
        foreach (var liveEvent in LiveEvents.All.Values.Where(liveEvent => liveEvent.Screen != PanelType.EventScreen))
        {
            StartEvent(liveEvent, day: 0);
            MainMenuCanvas.Open(liveEvent.Screen);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            // Posting the signal refreshes the screen as a purchase would, but nothing has to be
            // bought. The two frames after it give a delayed refresh the time to run before the
            // panel is closed.
            ShopSignals.Changed.Post();
            Game.Step(2);
            // Closes whichever panel is current, so that the next event's screen doesn't open on
            // top of this one.
            MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Close();
        }
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>Rewards that the player claims on the screen can count for the same event.</summary>
    [Fact]
    public void OpenScreensRequestNewProgress()
    {
        foreach (var liveEvent in LiveEvents.All.Values.Where(liveEvent => liveEvent.ProgressNotification is not null))
        {
            StartEvent(liveEvent, day: 0);
            MainMenuCanvas.Open(liveEvent.Screen);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            // Taken after the requests of the opening are answered. Otherwise that first answer
            // could replace Progress and end the wait below without any reaction to the
            // notification.
            var previousProgress = liveEvent.Progress;
            // The test sends the notification and nothing else, so the open screen has to ask for
            // the progress on its own. The wait then ends when Progress holds something other than
            // the remembered value.
            ChangeAccount(account => Server.Notify(account, liveEvent.ProgressNotification!.Value));
            Game.StepUntil(() => liveEvent.Progress != previousProgress);
        }
    }

    /// <summary>A purchase refreshes the screen before its countdown has noticed the end of the event.</summary>
    [Fact]
    public void EventScreenClosesWithTheLastEvent()
    {
        // Puts a popup over the event screen, so that the test can check that both close.
        MainMenuCanvas.Open(PanelType.ChestChances);
        // An empty set of times means that no event is running. It is replaced on the client
        // alone; the server isn't told.
        DataAccountPlayer.PlayerEventTimes = new PlayerEventTimes();
        ShopSignals.Changed.Post();
        // No frame is stepped after the signal, so the panel has to close while Post is still
        // running. Closing it in a later frame would fail here.
        Assert.False(_screen.IsOpened);
        // Popups over the screen close too.
        Assert.False(MainMenuCanvas.Instance!.Panels.GetOrCreatePanel(PanelType.ChestChances)!.IsOpened);
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>After two missed days, each of them can be claimed for an ad. Only then today's reward is available.</summary>
    [Fact]
    public void CheckInRewardsAreClaimedInOrder()
    {
        _screen.SelectEvent(GameEventType.EVENT_CHECK_IN);
        var checkInClaim = LiveEvents.CheckIn.Claims[0];
        // Asks for day 3 directly, without the page, to check that the server itself refuses a
        // claim while days 1 and 2 are open. The answer is not awaited here; Claim(3) below steps
        // until the queue is idle.
        Requests.AskForResult<FullRewardInbound>(checkInClaim.OpCode, checkInClaim.MessageFormat.BodyFor(3),
            answer => Assert.Equal(LogicCode.INVALID_INPUT_DATA, answer.LogicCode));
        // The same attempt through the page. The count stays at 0 while CurrentDay is 3, so the
        // click on the third cell has claimed nothing.
        var record = Claim(3);
        Assert.Equal((0, 3), (record.ClaimedDayCount, record.CurrentDay));
        Assert.True(LiveEvents.CheckIn.AvailableActionCount > 0);
        // In order, the claims succeed: the clicks on days 1, 2 and 3 raise ClaimedDayCount to 1,
        // 2 and 3. Afterwards no action may be left, and client and server must agree.
        foreach (var day in (int[])[1, 2, 3]) Assert.Equal(day, Claim(day).ClaimedDayCount);
        Assert.False(LiveEvents.CheckIn.AvailableActionCount > 0);
        AssertMatchesServer(LiveEvents.CheckIn);

        // Clicks the price button of a day's cell and returns the progress after the answer. Days
        // count from 1 and cells from 0, so day 3 is cells[2]. Cells and progress are read again
        // at each call, so that a refresh of the page in between does no harm.
        PlayerEventCheckIn Claim(int day)
        {
            var cells = new List<RewardPathMarker>();
            _screen.Object.GetAllInChildren(cells);
            cells[day - 1].Object.Child("foot/price")!.Get<Button>()!.Click();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            return LiveEvents.CheckIn.TypedProgress!;
        }
    }

    /// <summary>
    /// Shrinks the window in the same moment as the page is refreshed, and checks that the first
    /// pack can still be pressed.
    /// </summary>
    [Fact]
    public void PacksStayOnTheirShelfWhenTheWindowShrinks()
    {
        StartEvent(LiveEvents.KeyOffer, day: 0);
        // The cast is needed for setting WindowSize, and it requires that the tests run with
        // NullGraphics.
        var window = (NullGraphics)World.Painter.Graphics;
        window.WindowSize = new(1600, 1200);
        _screen.SelectEvent(GameEventType.EVENT_KEY_OFFER);
        // Lets the page settle in the tall window first, so that the later change moves a finished
        // layout.
        Game.Step(60);
        // No frame passes between the signal and the new size, so refresh and resize meet in the
        // next frame. The width stays at 1600 while the height drops from 1200 to 900, which turns
        // 4:3 into 16:9.
        ShopSignals.Changed.Post();
        window.WindowSize = new(1600, 900);
        Game.Step(2);
        Assert.True(FindIn<PackBuyButton>(_screen.Object)[0].Object.Get<Button>()!.IsPressable);
    }

    /// <summary>The shelf shows four packs at once.</summary>
    [Fact]
    public void ArrowsOfShelfSkipNoPack()
    {
        StartEvent(LiveEvents.BlackFriday, day: 0);
        var sale = MainMenuCanvas.Open<ModuleUISale>(PanelType.BlackFridayEvent)!;
        // Calls the tab's handler directly to choose the third tab. The list of packs is read only
        // afterwards, so that it belongs to this tab.
        FindIn<SaleTab>(sale.Object)[2].Selected(2);
        var (seenPacks, packs) = (new HashSet<PackBuyButton>(), FindIn<PackBuyButton>(sale.Object));
        // Counts the packs that are visible before the first click. Without this call, the start
        // of the shelf would be missing from the set.
        AddVisiblePacks();
        // The button must disappear at the end of the shelf, which ends the loop. It is looked up
        // again after each click.
        while (FindButton("next").OrNull() is { } next)
        {
            next.Click();
            AddVisiblePacks();
        }
        // The set ignores packs that were seen twice, so overlapping steps are fine, but a gap is
        // not. With four visible packs, a click that moved by five would show packs 1 to 4, then 6
        // to 9. Pack 5 would be missing and the counts would differ.
        Assert.Equal(packs.Count, seenPacks.Count);

        // Waits 60 frames for the shelf to stop moving, then adds the packs that can be pressed.
        // IsPressable serves as the test for being visible, because the packs beyond the edge
        // exist too.
        void AddVisiblePacks()
        {
            Game.Step(60);
            seenPacks.UnionWith(packs.Where(pack => pack.Object.Get<Button>()!.IsPressable));
        }
    }

    /// <summary>The Enter key never claims a reward that costs something.</summary>
    [Fact]
    public void EnterKeyClaimsOnlyFreeRewards()
    {
        StartEvent(LiveEvents.LuckyDay, day: 0);
        _screen.SelectEvent(GameEventType.EVENT_LUCKY_DAY);
        Game.Step(60);
        PressEnter();
        // The reward of this event is free, so Enter claims it. Assert.Single also requires that
        // the progress holds exactly one reward state.
        Assert.Equal(LuckyDayState.Claimed, Assert.Single(LiveEvents.LuckyDay.TypedProgress!.RewardStates).Value);

        // The constructor has started this event with two missed days, so the next reward in order
        // costs an ad. Enter has to leave ClaimedDayCount at 0.
        _screen.SelectEvent(GameEventType.EVENT_CHECK_IN);
        Game.Step(60);
        PressEnter();
        Assert.Equal(0, LiveEvents.CheckIn.TypedProgress!.ClaimedDayCount);

        // Holds the key for one frame and releases it for another, so that the game sees both
        // changes. Then it waits for a claim that the key may have sent.
        void PressEnter()
        {
            Game.Input.Hold(Key.Enter);
            Game.Step(1);
            Game.Input.Release(Key.Enter);
            Game.Step(1);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
    }

    /// <summary>Only the button with the price pays for a missed reward.</summary>
    [Fact]
    public void PressOnMissedRewardShowsItsDetails()
    {
        // Day 2 leaves the first reward missed. The 100 gems make a payment possible, so that an
        // unwanted one would show in the balance.
        StartEvent(LiveEvents.HalloweenCheckIn, day: 2, new Resource(ResourceType.Money, (int)MoneyType.Gem, 100));
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(LiveEvents.HalloweenCheckIn.Screen)!;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // Presses the reward itself, not the price button under "foot/price" that other tests use
        // for claiming.
        FindIn<RewardPathMarker>(screen.Object)[0].StepRewards.Object.GetInChildren<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.True(MainMenuCanvas.Instance!.Panels.GetOpenPanel(PanelType.ResourceDetail) is not null);
        // An unchanged balance and a count of 0 show together that the press neither paid nor
        // claimed. The exact value of 100 also requires that the test account starts without gems.
        Assert.Equal((100, 0), (GetBalance(MoneyType.Gem), LiveEvents.HalloweenCheckIn.TypedProgress!.ClaimedDayCount));
    }

    /// <summary>Before the first claim, there is nothing to sell a second time.</summary>
    [Fact]
    public void SecondPayoutIsOfferedOnlyAfterTheFirstClaim()
    {
        StartEvent(LiveEvents.EasterCheckIn, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(LiveEvents.EasterCheckIn.Screen)!;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The same press is tried before and after the first claim. The first attempt must open
        // nothing, or the second check would prove nothing.
        Assert.False(OpensOffer());
        // Claims the first day, which is today's reward because the event was started at day 0.
        FindIn<RewardPathMarker>(screen.Object)[0].Object.Child("foot/price")!.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.True(OpensOffer());

        // Presses the button of the completion reward and reports whether the offer's panel is
        // open. No frame is stepped in between, so the panel has to open during the click.
        bool OpensOffer()
        {
            screen.Object.GetInChildren<CompletionRewardBlock>()!.Object.Child("take")!.Get<Button>()!.Click();
            return MainMenuCanvas.Instance!.Panels.GetOpenPanel(PanelType.EventEasterCheckInReward) is not null;
        }
    }

    /// <summary>Prizes are paid once, even if the player leaves before the wheel stops. The currency among them then buys a pack.</summary>
    [Fact]
    public void PrizesOfTheWheelPayForPacks()
    {
        StartEvent(LiveEvents.CelestialHaven, day: 0, new Resource(ResourceType.Money, (int)MoneyType.Gem, 300));
        _screen.SelectEvent(GameEventType.EVENT_CELESTIAL_HAVEN);
        // TypedProgress is null until the server has sent the progress, and the wheel needs it.
        Game.StepUntil(() => LiveEvents.CelestialHaven.TypedProgress is not null);
        _screen.Object.GetInChildren<WheelBlock>()!.Object.Child("buttons/ten")!.Get<Button>()!.Click();
        // The tenfold spin asks for confirmation first. The request isn't sent before this click.
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        // Ends as soon as the prize currency has arrived, without waiting for the wheel to stop.
        // The ten spins have to win at least one FairyPeach for this.
        Game.StepUntil(() => GetBalance(MoneyType.FairyPeach) > 0);
        // Leaves the page while the wheel may still be spinning. If leaving paid the prizes again,
        // the client's balance would differ from the server's in the comparison that follows.
        _screen.SelectEvent(GameEventType.EVENT_CHECK_IN);
        var (peaches, packFamily) = (GetBalance(MoneyType.FairyPeach), LiveEvents.CelestialHaven.Shop!);
        AssertMatchesServer(LiveEvents.CelestialHaven);
        Assert.True(LiveEvents.CelestialHaven.AvailableActionCount > 0);

        // Takes the pack that OnSale lists first. The peaches won above have to cover its price.
        var cheapest = packFamily.Packs.OnSale(PlayerContext.Local).First();
        ShopHandler.Buy(packFamily, cheapest);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The balance has to fall by exactly the price of one pack, and the pack's counter has to
        // show one purchase.
        Assert.Equal((peaches - cheapest.Cost.Value, 1),
            (GetBalance(MoneyType.FairyPeach), LiveEvents.CelestialHaven.TypedProgress!.PurchaseCounts[cheapest.Id]));
        AssertMatchesServer(LiveEvents.CelestialHaven);
    }

    /// <summary>
    /// The buttons are hidden while the wheel spins. The focus used to move to the back button meanwhile, so that Enter
    /// left the page.
    /// </summary>
    [Fact]
    public void SpinButtonRegainsTheFocus()
    {
        StartEvent(LiveEvents.CelestialHaven, day: 0, new Resource(ResourceType.Money, (int)MoneyType.Gem, 300));
        _screen.SelectEvent(GameEventType.EVENT_CELESTIAL_HAVEN);
        Game.StepUntil(() => LiveEvents.CelestialHaven.TypedProgress is not null);
        var tenSpinsButton = _screen.Object.GetInChildren<WheelBlock>()!.Object.Child("buttons/ten")!.Get<Button>()!;
        // The focus is set explicitly, so that the test knows which control must get it back in
        // the end.
        tenSpinsButton.Focus();
        tenSpinsButton.Click();
        Game.Step(40);
        // Confirms the dialog with the key instead of ClickBtnYes, because the test is about where
        // keyboard focus goes afterwards.
        Game.Press(Key.Enter, 2, framesAfterRelease: 1);
        // The button is still active until the spin begins. Without this first wait, the second
        // one would succeed at once and the focus would be checked too early.
        Game.StepUntil(() => !tenSpinsButton.IsActive);
        Game.StepUntil(() => tenSpinsButton.IsActive);
        Assert.Same(tenSpinsButton, World.Pointers.Focus.Control);
    }

    /// <summary>After one confirmation, the price on the button is enough.</summary>
    [Fact]
    public void TenfoldSpinIsConfirmedOnce()
    {
        // Enough for two tenfold spins at 300 gems each.
        StartEvent(LiveEvents.CelestialHaven, day: 0, new Resource(ResourceType.Money, (int)MoneyType.Gem, 600));
        _screen.SelectEvent(GameEventType.EVENT_CELESTIAL_HAVEN);
        Game.StepUntil(() => LiveEvents.CelestialHaven.TypedProgress is not null);
        var (tenSpinsButton, gems) = (_screen.Object.GetInChildren<WheelBlock>()!.Object.Child("buttons/ten")!.Get<Button>()!, GetBalance(MoneyType.Gem));
        tenSpinsButton.Click();
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        // Waits for the button to vanish and return, which frames one complete spin. A single wait
        // for the active button would already end before the spin.
        Game.StepUntil(() => !tenSpinsButton.IsActive);
        Game.StepUntil(() => tenSpinsButton.IsActive);
        // Closes the panel that is current after the spin, so that the button below it can be used
        // again.
        MainMenuCanvas.Instance!.Panels.CloseCurrent();
        tenSpinsButton.Click();
        // No dialog is confirmed this time. If one still appeared, the balance would stay at gems
        // - 300 and the wait would not be met; with 600 gems at the start it goes from 600 to 300
        // to 0.
        Game.StepUntil(() => GetBalance(MoneyType.Gem) == gems - 600);
    }

    /// <summary>After the player has left, the rewards of the fireworks appear as a toast. A popup would remain between shop and fair.</summary>
    [Fact]
    public void BackButtonLeadsFromTheShopToTheLunarFair()
    {
        EnterHub();
        StartEvent(LiveEvents.LunarNewYearExchange, day: 0);
        MainMenuCanvas.Open(PanelType.EventLunarNewYearScene);
        // The button exists only after the scene is built, and it needs the progress from the
        // server, so both conditions are awaited together.
        Game.StepUntil(() => FindButton("single") != null && NetworkController.Instance.Requests.IsIdle);
        FindButton("single")!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The answer has arrived, but no further frames are given to the fireworks before the
        // player leaves for the shop.
        MainMenuCanvas.Open(PanelType.ShopScreen);
        var panels = MainMenuCanvas.Instance!.Panels;
        panels.GoBack();
        Assert.Equal(PanelType.EventLunarNewYearScene, panels.CurrentPanel);
        // A popup left over the fair would cover the back button, and then it couldn't be pressed.
        Assert.True(FindButton("backButton")!.IsPressable);
    }

    /// <summary>The page is updated every second, and after each answer of the server.</summary>
    [Fact]
    public void UpdateOfThePageDoesNotRestartTheGuestsJump()
    {
        StartEvent(LiveEvents.SpentGems, day: 0);
        _screen.SelectEvent(LiveEvents.SpentGems.Type);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var guest = (UiTransform)_screen.Object.GetInChildren<RewardPathBlock>()!.Object.Child("behind/guest")!.Transform;
        var progress = LiveEvents.SpentGems.TypedProgress!;
        var steps = EventStepStatus.GetAll(LiveEvents.SpentGems, progress, LiveEvents.SpentGems.ActiveContext!.Value);
        // Marks the first two steps as claimed on the client alone, which gives the guest a new
        // place to jump to at the next refresh. The record is changed in place, so no answer of
        // the server is involved.
        progress.ClaimedRewards = [steps[0].Step.Id, steps[1].Step.Id];
        var heights = new List<float>();
        for (var frame = 0; frame < 60; frame++)
        {
            // The signal of frame 0 starts the jump. The one of frame 15 refreshes the page again
            // in the middle of it, as the update each second or an answer would.
            if (frame is 0 or 15) ShopSignals.Changed.Post();
            Game.Step();
            heights.Add(guest.AnchoredPosition.Y);
        }
        // Makes sure that there is a jump at all: in frame 10 the guest must be more than 20 above
        // its last position. Otherwise a guest that stands still would pass the next check.
        Assert.True(heights[10] > heights[^1] + 20, "the guest doesn't jump");
        // From frame 10 on, the height may only fall or stay. The heights 50, 40, 30, 30 equal
        // their descending order; 50, 40, 45 don't, since sorting gives 50, 45, 40. A jump
        // restarted in frame 15 would rise again like that.
        Assert.Equal(heights[10..].OrderDescending(), heights[10..]);
    }

    /// <summary>A claimed reward can advance the next quest on the same page.</summary>
    [Fact]
    public void OpenPageShowsNewQuestProgress()
    {
        StartEvent(LiveEvents.NewServerQuests, day: 0);
        MainMenuCanvas.Open<ModuleUIEvent>(PanelType.EventNewServerScreen)!.SelectEvent(GameEventType.EVENT_NEW_SERVER_QUEST);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // Counts the wins on the server while the page is open. FetchAccount is left out on
        // purpose of the check: the client has to learn of the progress by itself.
        ChangeAccount(account => Server.CountAction(account, QuestType.CAMPAIGN_WIN, 5));
        Game.StepUntil(() => LiveEvents.NewServerQuests.TypedProgress!.QuestProgress[1].State == QuestState.Done);
    }

    /// <summary>Cells completed since the last visit open with an animation, even if the server sends the progress twice meanwhile.</summary>
    [Fact]
    public void NewlyCompletedBingoCellsAreAnimated()
    {
        StartEvent(LiveEvents.Bingo, day: 0);
        // Completes the quest on the server before the page is selected, so that the page finds it
        // as new. The test relies on cell 4 showing QuestProgress[4].
        ChangeAccount(account => ((PlayerEventBingo)account.Get(GameEventType.EVENT_BINGO, LiveEvents.Bingo.CreateRecord)).QuestProgress[4].State = 1);
        FetchAccount();
        _screen.SelectEvent(GameEventType.EVENT_BINGO);
        // Asks a second time while the page's own request can still be pending, so that the
        // progress arrives twice.
        LiveEventRequests.RequestProgress(GameEventType.EVENT_BINGO);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var cover = FindIn<BingoCell>(_screen.Object)[4].Object.Child("cover")!;
        // Both checks are needed. If the second answer made the cell count as already seen, the
        // cover would be gone here; if the animation never ran, it would still be there after 90
        // frames.
        Assert.True(cover.ActiveSelf);
        Game.Step(90);
        Assert.False(cover.ActiveSelf);
    }

    /// <summary>
    /// The player bought the card after claiming the quest's free reward. The event's progress is reloaded while the
    /// claim is pending.
    /// </summary>
    [Fact]
    public void PremiumQuestRewardIsClaimedOnce()
    {
        StartEvent(LiveEvents.ArenaQuests, day: 0);
        // Leaves just the premium reward of quest 1 open: the card is owned and the free reward is
        // already claimed.
        ChangeAccount(account =>
        {
            var quests = (PlayerEventArenaQuest)account.Get(GameEventType.EVENT_ARENA_QUEST, LiveEvents.ArenaQuests.CreateRecord);
            (quests.HasCard, quests.QuestProgress[1].State) = (true, QuestState.Claimed);
        });
        FetchAccount();
        _screen.SelectEvent(GameEventType.EVENT_ARENA_QUEST);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // No frame is stepped between this request and the click, so the reload and the claim are
        // under way together.
        LiveEventRequests.RequestProgress(GameEventType.EVENT_ARENA_QUEST);
        FindIn<QuestBanner>(_screen.Object)[0].Object.GetInChildren<PriceButton>()!.Object.Get<Button>()!.Click();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // A second claim of the same reward would give two entries in the list and fail this
        // comparison.
        Assert.Equal([1], LiveEvents.ArenaQuests.TypedProgress!.ClaimedPremiumRewards);
        // The premium reward flies to the top bar, not the one that was claimed before.
        var reward = AssetPaths.EventArenaQuestData.Get()!.GetEventCollection(1)!.Content.AllQuests[0].PremiumRewards[0];
        Assert.Equal(IconHelper.GetIcon(reward), FindIn<FlyingReward>(MainMenuCanvas.Instance!.Object)[0].Object.Child("icon")!.Get<Image>()!.Sprite);
        Assert.Equal(PanelType.EventScreen, MainMenuCanvas.Instance!.Panels.CurrentPanel);
    }

    /// <summary>Online time doesn't count without a connection, although the client's clock continues.</summary>
    [Fact]
    public void OnlineTimeNeedsAConnection()
    {
        StartEvent(LiveEvents.OnlineTime, day: 0);
        // Moves the last update back by 1000 on the client, so that the elapsed online time is
        // enough for a reward at once.
        LiveEvents.OnlineTime.TypedProgress!.LastUpdateTime -= 1000;
        Assert.True(LiveEvents.OnlineTime.AvailableActionCount > 0);
        // The available action has to disappear again although the stored update time stays in the
        // past. That shows that the time since then is no longer counted.
        NetworkController.Instance.Connector!.Disconnect();
        Game.StepUntil(() => LiveEvents.OnlineTime.AvailableActionCount == 0);
    }

    /// <summary>A separate cell for every reward of two weeks wouldn't fit on the screen.</summary>
    [Fact]
    public void EqualRewardsShareACell()
    {
        StartEvent(LiveEvents.EasterCheckIn, day: 2);
        // Sets the progress on the client directly, which saves claiming on many days. Both
        // entries have the same type and id and differ in their number alone.
        LiveEvents.EasterCheckIn.TypedProgress = new PlayerEventEasterCheckIn { PremiumRewards = [Bunnies(10), Bunnies(15)] };
        MainMenuCanvas.Open(PanelType.EventEasterCheckInReward);
        var rewards = FindIn<ModuleItemReward>(MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Object).ConvertAll(cell => cell.Entry);
        // Assert.Single fails if the currency is missing or fills two cells. The one cell must
        // show the sum, 10 + 15 = 25; other rewards in the panel are ignored.
        Assert.Equal(25, Assert.Single(rewards, reward => reward.Id == (int)MoneyType.ChocolateBunny).Value);

        static Resource Bunnies(int number) => new(ResourceType.Money, (int)MoneyType.ChocolateBunny, number);
    }

    /// <summary>The badge on the home screen appears without a request to the server.</summary>
    [Fact]
    public void ActionsCountInEventsAtOnce()
    {
        // Connects the sword in the server's bag with the request that enhances it.
        const int swordUid = 7001;
        LiveEvent[] affectedEvents = [LiveEvents.GoldenChests, LiveEvents.ChestPoints, LiveEvents.EnhanceGear, LiveEvents.PurchaseDays,
            LiveEvents.ThreeDayChallenge];
        // No FetchAccount follows here, because the StartEvent calls below load the changed
        // account into the client.
        ChangeAccount(account =>
        {
            account.Bag.Equipments.Add(new EquipmentPiece { UId = swordUid, Id = 2003, Level = 1 });
            account.Get<PlayerShop>().WishListHeroes = [1];
        });
        // The resources are given once per event, so the five events add up to 50 premium keys,
        // 45000 gold and 5 crystals. That has to cover the chests and the enhancement below.
        foreach (var liveEvent in affectedEvents)
            StartEvent(liveEvent, day: 0, new Resource(ResourceType.Money, (int)MoneyType.KeyPremium, 10),
                new Resource(ResourceType.Money, (int)MoneyType.Gold, 9000),
                new Resource(ResourceType.EnhanceCrystal, 3, 1));
        ChestHandler.Open(AssetPaths.ShopChests.Get()!.GetChest(2)!, isSingle: false, (_, _) => { });
        // The crystal with id 3 is the one granted above, and one of them is used.
        ForgeRequests.Enhance(new ItemUpgradeMessage { ItemUId = swordUid, CrystalCounts = { [3] = 1 } }, () => { });
        var pack = PackFamily.Currency.Packs.OnSale(PlayerContext.Local).First(pack => pack.PaymentMethod == PaymentMethod.Store);
        // Requests the delivery of a pack with store payment directly, so that no store has to be
        // opened.
        ShopHandler.RequestDelivery(PackFamily.Currency, pack, new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: false),
            code => Assert.Equal(LogicCode.SUCCESS, code));
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        foreach (var liveEvent in affectedEvents)
        {
            // Compares with a fresh record to show that the actions have changed the progress.
            // This has to come before AssertMatchesServer, which replaces the client's progress
            // with the server's and would hide a client that counted nothing.
            Assert.NotEqual(Json.Write(liveEvent.CreateRecord()), Json.Write(liveEvent.Progress!));
            AssertMatchesServer(liveEvent);
        }
    }

    /// <summary>The quests of this event come one after the other. The last one has to stay visible until it is claimed.</summary>
    [Fact]
    public void LastNewYearQuestCanBeClaimed()
    {
        StartEvent(LiveEvents.NewYearChallenge, day: 0);
        ChangeAccount(account =>
        {
            var quests = (PlayerEventQuests)account.Get(GameEventType.EVENT_NEW_YEAR_CHALLENGE, LiveEvents.NewYearChallenge.CreateRecord);
            // Completes the quests all at once, so that the page has to decide which one it still
            // shows.
            foreach (var quest in quests.QuestProgress.Values) quest.State = QuestState.Done;
        });
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(LiveEvents.NewYearChallenge.Screen)!;
        screen.SelectEvent(GameEventType.EVENT_NEW_YEAR_CHALLENGE);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        screen.Object.GetInChildren<QuestRow>()!.Object.Child("claimButton")!.Get<Button>()!.Click();
        // The pressed row has to belong to quest 10. If the page showed an earlier quest or none,
        // this state would not be reached.
        Game.StepUntil(() => LiveEvents.NewYearChallenge.TypedProgress!.GetQuestState(10) == QuestState.Claimed);
    }

    /// <summary>The claim of the last quest blocks all input until the server has responded.</summary>
    [Fact]
    public void TavernQuestsCantBeReplacedOnceAllAreClaimed()
    {
        // With one completed quest and the others claimed, the click below claims the last open
        // one.
        var (claimButton, replaceButton) = OpenTavern(completedCount: 1, otherState: QuestState.Claimed);
        claimButton.Click();
        // Checked directly after the click, without a frame in between, so the block must be in
        // place before the player could press anything else.
        Assert.True(MainMenuCanvas.Instance!.Panels.IsBlockedByRequest);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal((false, false), (LiveEvents.Tavern.TypedProgress!.HasUnclaimedQuests, replaceButton.Interactable));
        AssertMatchesServer(LiveEvents.Tavern);
    }

    /// <summary>The player replaces the quests while the claim is still animated.</summary>
    [Fact]
    public void TavernQuestIsClaimedBeforeTheQuestsAreReplaced()
    {
        // The other quests are still in progress, so replacing them remains possible after the
        // claim.
        var (claimButton, replaceButton) = OpenTavern(completedCount: 1, otherState: QuestState.Doing);
        claimButton.Click();
        // No frame passes between the claim, this click and the confirmation, so the replacement
        // is asked for before the claim's answer is processed.
        replaceButton.Click();
        World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The claimed quest must be the one entry among the past quests. If the replacement
        // overtook the claim, the quest would be gone before it could be claimed.
        Assert.Single(LiveEvents.Tavern.TypedProgress!.PastQuestIds);
        Assert.Empty(Game.LoggedProblems);
        AssertMatchesServer(LiveEvents.Tavern);
    }

    /// <summary>After the first click, another quest moves into the same position.</summary>
    [Fact]
    public void SecondClickDoesntClaimTheNextQuest()
    {
        // Two completed quests are needed: the second one moves up after the first claim and could
        // be hit by the next click.
        var (claimButton, _) = OpenTavern(completedCount: 2, otherState: QuestState.Doing);
        Click(claimButton);
        // No time passes in the game, so that the second click is in time even if the server is busy.
        Assert.True(SpinWait.SpinUntil(IsClaimedOnServer, TimeSpan.FromMinutes(1)));
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Click(claimButton);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // Two claimed ids would mean that the second click went to the quest that had moved up.
        Assert.Single(LiveEvents.Tavern.TypedProgress!.QuestProgress.GetIds(QuestState.Claimed));

        // Looks at the server's account. ChangeAccount is used just for reading here, and it must
        // have run the action when it returns, because the result is passed out through the
        // captured variable.
        bool IsClaimedOnServer()
        {
            var isClaimed = false;
            ChangeAccount(account => isClaimed = TavernOf(account).QuestProgress.Any(QuestState.Claimed));
            return isClaimed;
        }
    }

    /// <summary>Older progress arrives before the response, and the event ends.</summary>
    [Fact]
    public void RequestsCountIfTheEventEndsBeforeTheResponse()
    {
        var pass = LiveEvents.BattlePass;
        // Pairs each event with the request under test, so that the three requests go through the
        // same race.
        foreach (var (liveEvent, press) in ((LiveEvent, Action)[])
            [(LiveEvents.Tavern, TavernHandler.ReplaceQuests), (pass, () => LiveEventRequests.BuyLevels(pass, 20)),
                (pass, () => LiveEventRequests.ClaimAll(pass, pass.BulkClaims[0]))])
        {
            StartEvent(liveEvent, day: 3, new Resource(ResourceType.Money, (int)MoneyType.Gem, 1000));
            // Sent before the request under test, so that its answer carries progress from before
            // the change.
            LiveEventRequests.RequestProgress(liveEvent.Type);
            press();
            // Ends the event on the client while both answers are outstanding. The client must
            // still apply them, or the comparison with the server fails.
            DataAccountPlayer.PlayerEventTimes.GetRun(liveEvent.Type)!.EndTime = GameManager.GetCurrentTime();
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
            AssertMatchesServer(liveEvent);
        }
    }

    /// <summary>After the error message, the screen shows the server's progress and works with it.</summary>
    [Fact]
    public void RefusedClaimReloadsTheProgress()
    {
        StartEvent(LiveEvents.BattlePass, day: 0);
        var levels = LiveEvents.BattlePass.TypedProgress!.BattlePassLevel;
        ((IPass)LiveEvents.BattlePass.TypedProgress!).Level = levels + 3;
        var screen = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(PanelType.BattlePassScreen)!;
        var button = screen.Object.Child("buttons/claimAllBtn")!.Get<Button>()!;
        screen.ClaimAll();
        Game.StepUntil(() => MainMenuCanvas.Instance!.Panels.CurrentPanel == PanelType.Dialog);
        World.Scenes.Find<ModuleUINotification>()!.Close();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // The level must be back at the server's value. The button may be pressed again if that
        // level is above 0; at level 0 there is nothing to claim.
        Assert.Equal((levels, levels > 0), (LiveEvents.BattlePass.TypedProgress!.BattlePassLevel, button.Interactable));
    }

    /// <summary>Another map is available for an ad, a limited number of times. It has a page of its own, too.</summary>
    [Fact]
    public void ExpeditionScreenOpensWithTheMaps()
    {
        StartEvent(LiveEvents.Expedition, day: 0);
        StartEvent(LiveEvents.ExpeditionOffer, day: 0);
        // Takes away the expedition's own action on the client. Only the offer has one left, and
        // yet the screen must open with the page of the maps.
        LiveEvents.Expedition.TypedProgress!.IsClaimed = true;
        Assert.Equal((0, true), (LiveEvents.Expedition.AvailableActionCount, LiveEvents.ExpeditionOffer.AvailableActionCount > 0));
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.EventExpeditionScreen)!;
        Assert.Equal("expedition", screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);

        var (offers, player) = (LiveEvents.ExpeditionOffer.Shop!, PlayerContext.Local);
        var price = FindButton("giftButton")!.Object.Child("cost/price")!.Get<Text>()!;
        Assert.Equal(TextKeys.FREE.Localize(), price.Content);
        // The loop after this line records purchases until none remain, which uses up the limit
        // without showing ads.
        var pack = offers.Packs.OnSale(player).First(pack => pack.PaymentMethod == PaymentMethod.Ad);
        while (offers.RemainingPurchasesOf(pack, player) > 0) offers.RecordPurchase(pack, player);
        ShopSignals.Changed.Post();
        // The same text element must change from free to sold out during the signal, since no
        // frame is stepped.
        Assert.Equal("sold_out".Localize(), price.Content);
    }

    /// <summary>The battle needs stamina, which the shop sells.</summary>
    [Fact]
    public void SelectedMapSurvivesAVisitToTheShop()
    {
        // Two different maps are granted before the events start. StartEvent then brings them to
        // the client.
        ChangeAccount(account => Server.Rewards.Grant(account,
            [new Resource(ResourceType.EventExpeditionMap, 1, 1), new Resource(ResourceType.EventExpeditionMap, 3, 1)]));
        StartEvent(LiveEvents.ExpeditionChallenge, day: 0);
        StartEvent(LiveEvents.Expedition, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.EventExpeditionScreen)!;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        // One of the two maps is selected when the screen opens, so Single finds the other.
        // Choosing the one that isn't the default shows later that the selection was kept and not
        // merely made anew.
        var selectedMap = Maps().Single(map => !map.IsSelected);
        selectedMap.Object.Get<Button>()!.Click();
        Assert.True(selectedMap.IsSelected);
        ModuleUIShop.Open(ShopTab.CURRENCY_STAMINA);
        MainMenuCanvas.Instance!.Panels.CloseCurrent();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.True(selectedMap.IsSelected);

        List<InventoryCell> Maps() => FindIn<InventoryCell>(screen.Object).FindAll(cell => cell.Entry is ExpeditionMap);
    }

    /// <summary>The player has more maps than fit beside each other.</summary>
    [Fact]
    public void ReopenedScreenScrollsToSelectedMap()
    {
        // Twelve maps of the same kind make the list longer than the visible part, so that the
        // last one needs scrolling.
        ChangeAccount(account => Server.Rewards.Grant(account, [new Resource(ResourceType.EventExpeditionMap, 1, 12)]));
        StartEvent(LiveEvents.ExpeditionChallenge, day: 0);
        StartEvent(LiveEvents.Expedition, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.EventExpeditionScreen)!;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        var lastMap = FindIn<InventoryCell>(screen.Object).FindLast(cell => cell.Entry is ExpeditionMap)!;
        lastMap.Object.Get<Button>()!.Click();
        screen.Close();
        MainMenuCanvas.Open(PanelType.EventExpeditionScreen);
        Assert.True(lastMap.IsSelected);
        var list = lastMap.Object.GetInParents<ScrollView>()!;
        // The end of the list is MaxPosition.X. A distance of up to 20 is accepted, so the last
        // map may be reached without scrolling to the very end.
        Assert.Equal(list.MaxPosition.X, list.Position.X, 20f);
    }

    /// <summary>
    /// When the selected event ends, the screen selects another running one. After the last event it closes, with any
    /// popup over it.
    /// </summary>
    [Fact]
    public void EndOfAnEventClosesItsPage()
    {
        StartEvent(LiveEvents.NewHeroTraining, day: 0);
        StartEvent(LiveEvents.NewHeroOffer, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.RudevavReleaseScreen)!;
        screen.SelectEvent(GameEventType.EVENT_RUDEVAV_OFFER);
        Assert.Equal("rudevav_offer", screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
        End(GameEventType.EVENT_RUDEVAV_OFFER);
        // The training is still running, so the screen stays open and changes to its page.
        Assert.Equal("training", screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
        End(GameEventType.EVENT_RUDEVAV_TRAINING);
        Assert.False(screen.IsOpened);

        StartEvent(LiveEvents.BattlePass, day: 0);
        var pass = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(PanelType.BattlePassScreen)!;
        pass.BuyLevels();
        var levels = MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!;
        Assert.IsType<ModuleUiBattlePassBuyLevel>(levels);
        End(GameEventType.EVENT_BATTLE_PASS);
        Assert.Equal((false, false), (pass.IsOpened, levels.IsOpened));

        // Ends an event on the client by setting its end to the current time, then steps 90
        // frames. At 60 frames per second that is one and a half seconds, so a countdown that runs
        // once per second has noticed the end.
        void End(GameEventType type)
        {
            DataAccountPlayer.PlayerEventTimes.GetRun(type)!.EndTime = GameManager.GetCurrentTime();
            Game.Step(90);
        }
    }

    /// <summary>Dera Zududed's pass has no free rewards, and shows those that the player still has to unlock.</summary>
    [Fact]
    public void LevelsForSaleShowTheirRewards()
    {
        // Selects the events that sell levels, so a new pass of this kind is covered without a
        // change here.
        foreach (var pass in LiveEvents.All.Values.Where(liveEvent => liveEvent.Leveling?.BuyRequest is not null))
        {
            StartEvent(pass, day: 0);
            MainMenuCanvas.Open<ModuleUiBattlePassScreen>(pass.Screen)!.BuyLevels();
            Assert.NotEmpty(FindIn<PassRewardCell>(MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Object));
        }
    }

    /// <summary>Dera Zududed's pass sells its packs on a tab. One of them doesn't contain the rewards of the pass.</summary>
    [Fact]
    public void RewardOverviewLeadsToThePacksOfThePass()
    {
        // Pairs each pass with the panel that must open for its packs, because the passes don't
        // share one.
        foreach (var (pass, expectedPanel) in ((LiveEvent, PanelType)[])[(LiveEvents.DeraZududedPass, PanelType.EventDeraZududedPassScreen),
            (LiveEvents.FrozenGlory, PanelType.FrozenLandPassPurchase), (LiveEvents.BattlePass, PanelType.BattlePassPurchasePopup)])
        {
            StartEvent(pass, day: 0);
            MainMenuCanvas.Open<ModuleUiBattlePassScreen>(pass.Screen)!.ReviewRewards();
            World.Scenes.Find<ModuleUiBattlePassRewardReview>()!.OpenPremiumOffer();
            var panel = MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!;
            Assert.Equal(expectedPanel, panel.WindowType);
            Assert.NotEmpty(FindIn<PassPackCell>(panel.Object));
        }
    }

    /// <summary>Every page can lead to the shop, when the player lacks currency.</summary>
    [Fact]
    public void SelectedPageSurvivesAVisitToTheShop()
    {
        StartEvent(LiveEvents.NewHeroTraining, day: 0);
        StartEvent(LiveEvents.NewHeroOffer, day: 0);
        var screen = MainMenuCanvas.Open<ModuleUIEvent>(PanelType.RudevavReleaseScreen)!;
        foreach (var (type, page) in ((GameEventType, string)[])[(GameEventType.EVENT_RUDEVAV_OFFER, "rudevav_offer"),
            (GameEventType.EVENT_RUDEVAV_TRAINING, "training")])
        {
            // Both pages take a turn. With one alone, a screen that simply returned to its default
            // page could pass by chance.
            screen.SelectEvent(type);
            ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
            Assert.False(screen.IsOpened);
            MainMenuCanvas.Instance!.Panels.CloseCurrent();
            Assert.Equal(page, screen.Object.GetInChildren<LiveEventPage>()!.Object.Name);
        }

        StartEvent(LiveEvents.BattlePass, day: 0);
        // The pass has tabs instead of event pages, so the state of the toggle is what must
        // survive the visit.
        var quests = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(PanelType.BattlePassScreen)!.Object.Child("tabs/quests")!.Get<Toggle>()!;
        quests.On = true;
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        MainMenuCanvas.Instance!.Panels.CloseCurrent();
        Assert.True(quests.On);
    }

    /// <summary>The tabs update their badges every second. A busy machine may slow down some of these updates, but hardly all.</summary>
    [Fact]
    public void AllEventsAtOnceFitIntoTheFrameTime()
    {
        foreach (var liveEvent in _screen.Events) StartEvent(liveEvent, day: 1);
        // Lets the work caused by starting the events settle before anything is measured.
        Game.Step(120);
        // Takes the slowest frame of each group of 60, then the best of the 15 groups. If the
        // slowest frames were 30, 12 and 25 ms, the result would be 12. A single disturbance
        // spoils one group, but a slow update in every second spoils them all.
        var fastestSecond = Enumerable.Range(0, 15).Min(_ => Enumerable.Range(0, 60).Max(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            Game.Step(1);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }));
        // The limit is the length of a frame at 60 per second, about 16.7 ms.
        Assert.True(fastestSecond < 1000 / 60f, $"{fastestSecond:0.0} ms with {_screen.Events.Count} events");
    }

    /// <summary>A player in the hub sees new events without a restart.</summary>
    [Fact]
    public void EventCalendarIsReloadedAtMidnight()
    {
        new SceneObject("clock").Add<EventDayRefresher>();
        // Gives the new component time for its first work, so that the object remembered next is a
        // settled one.
        Game.Step(90);
        var previousTimes = DataAccountPlayer.PlayerEventTimes;
        Game.Step(90);
        // The same object after another 90 frames shows that the calendar isn't reloaded all the
        // time. After the server's clock has skipped a day, a different object must appear.
        Assert.Same(previousTimes, DataAccountPlayer.PlayerEventTimes);
        Server.SkipTime(TimeHelper.SecondsInDay);
        Game.StepUntil(() => DataAccountPlayer.PlayerEventTimes != previousTimes);
    }

    /// <summary>
    /// Reads the client's balance. It matches the server's only after the answer has arrived.
    /// </summary>
    private static long GetBalance(MoneyType money) => DataAccountPlayer.PlayerBasicInfo!.GetMoney(money);

    /// <summary>
    /// Passes CreateRecord along, so that Get can supply a record if the account has none for this
    /// event yet.
    /// </summary>
    private static PlayerEventTavern TavernOf(Account account) =>
        (PlayerEventTavern)account.Get(GameEventType.EVENT_TAVERN, LiveEvents.Tavern.CreateRecord);

    /// <summary>
    /// Collects the texts below the shared screen. Texts of popups or other panels are not
    /// included.
    /// </summary>
    private List<string> GetTexts()
    {
        var texts = new List<Text>();
        _screen.Object.GetAllInChildren(texts);
        return texts.ConvertAll(text => text.Content);
    }

    /// <param name="completedCount">Number of completed quests, from the first one.</param>
    /// <returns>Button that claims the first quest, and button that replaces all quests.</returns>
    private (Button Claim, Button Replace) OpenTavern(int completedCount, QuestState otherState)
    {
        StartEvent(LiveEvents.Tavern, day: 0);
        ChangeAccount(account =>
        {
            // Index counts from 0, so a completedCount of 1 completes the quest at index 0 and
            // gives the others otherState.
            foreach (var (index, quest) in TavernOf(account).QuestProgress.Values.Index())
                quest.State = index < completedCount ? QuestState.Done : otherState;
        });
        // The page is selected after the client has the changed quests, so that the first row
        // already shows a completed one.
        FetchAccount();
        _screen.SelectEvent(GameEventType.EVENT_TAVERN);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        return (FindIn<QuestRow>(_screen.Object)[0].Object.Child("claimButton")!.Get<Button>()!,
            _screen.Object.GetInChildren<QuestRefreshBlock>()!.Object.Child("exchange")!.Get<Button>()!);
    }

    /// <summary>
    /// Starts an event for the connected player on the server, after giving the resources, and
    /// reloads the client's account. The day counts from 0. Changes made to the server's account
    /// before this call reach the client with it.
    /// </summary>
    private void StartEvent(LiveEvent liveEvent, int day, params Resource[] startingResources)
    {
        Server.Accounts.RunAndSave(() =>
        {
            var account = Server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            foreach (var resource in startingResources) Server.Treasury.Give(account, resource);
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day);
        });
        FetchAccount();
    }

    /// <summary>Checks that the client's account and its progress in the event match the server's.</summary>
    private void AssertMatchesServer(LiveEvent liveEvent)
    {
        // Both are taken before the reload below, which overwrites the client's data. Progress
        // must already be loaded.
        var (clientAccount, clientProgress) = (DataAccountPlayer.Snapshot, Json.Write(liveEvent.Progress!));
        // Removes the client's own record, so that the one compared afterwards comes from the
        // server and not from the client again.
        DataAccountPlayer.PlayerEvents.Remove(liveEvent.Type);
        FetchAccount();
        Assert.Empty(AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules));
        // Ten-digit numbers that begin with 1 are replaced by "now" on both sides: 1700000000
        // becomes "now", while 12 or 7001 stays and is compared.
        Assert.Equal(WithoutTimes(clientProgress), WithoutTimes(Json.Write(liveEvent.Progress!)));

        // The timestamps of client and server may differ by a second.
        static string WithoutTimes(string text) => Regex.Replace(text, @"\b1\d{9}\b", "now");
    }
}
