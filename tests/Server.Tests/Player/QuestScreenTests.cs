/*
 * Drives the client's quest, achievement and battle pass screens against a server and checks what
 * the widgets and the client's copy of the account show. A test usually writes the wanted state
 * with ChangeAccount, has the client load it with FetchAccount, opens a screen, and then clicks
 * buttons or switches toggles. Responses arrive only while the game is stepped, so a test steps or
 * waits before it reads a result. Where FetchAccount is left out after a change, the client has to
 * learn of the change by itself, and that is what is being tested.
 */
namespace Eightfold.Server.Tests;

public sealed class QuestScreenTests : HubTestBase
{
    /// <summary>
    /// ClaimAll follows the click without a game step in between, so the two claims overlap. The
    /// quest of the single claim must not be requested a second time.
    /// </summary>
    [Fact]
    public void ClaimAllAfterSingleClaimIsNotRefused()
    {
        ChangeAccount(account =>
        {
            // Two finished quests are needed: one for the single claim, and one that is left for
            // ClaimAll. The state is written directly, without any progress.
            foreach (var quest in account.Get<PlayerQuest>().QuestProgress.Values.Take(2)) quest.State = QuestState.Done;
        });
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIQuest>(PanelType.QuestScreen)!;
        FindButton("claimButton")!.Click();
        screen.ClaimAll();
        // IsIdle can also hold before a request has been queued, so a fixed number of frames
        // passes before the wait.
        Game.Step(60);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Equal(2, DataAccountPlayer.PlayerQuest!.QuestProgress.GetIds(QuestState.Claimed).Count());
        // Two claimed quests alone would not reveal an additional request that was refused. The
        // log has to be empty as well.
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>The other tab has no rewards to claim.</summary>
    [Fact]
    public void ClaimSucceedsDespiteTabChange()
    {
        ChangeAccount(account => account.Get<PlayerQuest>().QuestProgress.Values.First().State = QuestState.Done);
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIQuest>(PanelType.QuestScreen)!;
        FindButton("claimButton")!.Click();
        // The toggle is switched right after the click and before the next step, so the response
        // arrives while another tab is selected.
        FindIn<Toggle>(screen.Object)[^1].On = true;
        Game.Step(60);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.Single(DataAccountPlayer.PlayerQuest!.QuestProgress.GetIds(QuestState.Claimed));
    }

    [Fact]
    public void BadgeCountsEveryClaimableChest()
    {
        // Having exactly the points of the third milestone opens that chest and the two before it,
        // which gives the 3 in the expected number. This needs milestones in ascending order.
        ChangeAccount(account => account.Info.Money[MoneyType.QuestPoint] = AssetPaths.DailyQuests.Get()!.Milestones[2].RequiredPoints);
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIQuest>(PanelType.QuestScreen)!;
        // A new account can already have finished quests, so they are counted instead of assumed
        // to be none. With one such quest the badge has to show 4.
        var quests = DataAccountPlayer.PlayerQuest!.QuestProgress.Count(QuestState.Done);
        Assert.Equal($"{quests + 3}", screen.Object.Child("tabs/today/number/label")!.Get<Text>()!.Content);
    }

    /// <summary>The account is often reloaded while the hero is still on the way to the new number of points.</summary>
    [Fact]
    public void HeroRunsUntilHeArrives()
    {
        ChangeAccount(account => account.Get<PlayerQuest>().QuestProgress.Values.First().State = QuestState.Done);
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUIQuest>(PanelType.QuestScreen)!;
        var hero = FindIn<UiHeroFigure>(screen.Object).Single();
        // Read before the click, as the claimed points move the hero to the right.
        var startX = hero.Rect.LocalPosition.X;
        FindButton("claimButton")!.Click();
        Game.StepUntil(() => hero.Rect.LocalPosition.X > startX);
        // Lets the hero get well under way, so that the reload in the first round of the loop hits
        // him in the middle of his run.
        Game.Step(15);
        for (var frame = 0; frame < 60; frame++)
        {
            if (frame == 0) screen.OnAccountReloaded();
            var previousX = hero.Rect.LocalPosition.X;
            Game.Step();
            // Only frames with a movement of more than one unit are checked. The animation may
            // therefore change while he covers the last bit or stands still.
            if (hero.Rect.LocalPosition.X - previousX > 1) Assert.Equal("run", hero.Object.Get<Skeleton>()!.CurrentAnimation(0));
        }
        // The run must be over within the 60 frames of the loop, and the reload must not leave him
        // running on the spot.
        Assert.Equal(hero.IdleAnimation, hero.Object.Get<Skeleton>()!.CurrentAnimation(0));
    }

    /// <summary>Otherwise the quest could be claimed again and again, always with an error.</summary>
    [Fact]
    public void RefusedClaimReloadsTheQuests()
    {
        SetFirstQuest(QuestState.Done);
        FetchAccount();
        MainMenuCanvas.Open(PanelType.QuestScreen);
        // There is no FetchAccount after this change. The client still takes the quest for
        // finished and offers the button, while the server has it as claimed and refuses.
        SetFirstQuest(QuestState.Claimed);
        FindButton("claimButton")!.Click();
        Game.StepUntil(() => MainMenuCanvas.Instance!.Panels.CurrentPanel == PanelType.Dialog);
        World.Scenes.Find<ModuleUINotification>()!.Close();
        // Nothing here fetches the account, so the state can only change if the client reloads the
        // quests after the refusal.
        Game.StepUntil(() => DataAccountPlayer.PlayerQuest!.QuestProgress.Values.First().State == QuestState.Claimed);

        void SetFirstQuest(QuestState state) => ChangeAccount(account => account.Get<PlayerQuest>().QuestProgress.Values.First().State = state);
    }

    /// <summary>Gold earned in the shop counts as well, while the shop covers the quest screen.</summary>
    [Fact]
    public void OpenScreenShowsNewQuestProgress()
    {
        // Taking the quest from the table keeps the test independent of its id and its required
        // amount.
        var goldQuest = AssetPaths.DailyQuests.Get()!.Quests.Find(quest => quest.Type == QuestType.EARN_MONEY)!;
        FetchAccount();
        MainMenuCanvas.Open(PanelType.QuestScreen);
        // Stops one short of the goal, for example at 1,999 of 2,000. The wait below shows that
        // progress reaches the open screen before the shop covers it.
        Earn(goldQuest.RequiredProgress - 1);
        Game.StepUntil(() => DataAccountPlayer.PlayerQuest!.QuestProgress[goldQuest.Id].Progress == goldQuest.RequiredProgress - 1);
        MainMenuCanvas.Open(PanelType.ShopScreen);
        Earn(1);
        // While the shop is on top, the client only has to know that something was completed. The
        // finished state is awaited after the shop is closed and the quest screen is visible
        // again.
        Game.StepUntil(() => DataAccountPlayer.PlayerQuest!.HasNewlyCompleted);
        MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Close();
        Game.StepUntil(() => DataAccountPlayer.PlayerQuest!.QuestProgress[goldQuest.Id].State == QuestState.Done);

        // Counts the action directly instead of giving gold, with the quest's own target, so that
        // the progress grows by exactly this amount.
        void Earn(long amount) => ChangeAccount(account => Server.CountAction(account, QuestType.EARN_MONEY, amount, goldQuest.TargetId));
    }

    /// <summary>The first chest can contain unique gear. Its achievement is hidden until the one for epic gear is claimed.</summary>
    [Fact]
    public void HiddenAchievementIsNotAnnounced()
    {
        const int EpicGear = 28, UniqueGear = 29;
        var screen = MainMenuCanvas.Open<ModuleUIQuest>(PanelType.QuestScreen)!;
        screen.Object.Child("tabs/all")!.Get<Toggle>()!.On = true;
        // The order matters. First only the unique gear achievement is done, and nothing may show.
        // Then the epic one is done too, and it alone is enough to turn on the dot and the button.
        // The first round also needs an account without any other claimable achievement.
        foreach (var (completed, isVisible) in ((int, bool)[])[(UniqueGear, false), (EpicGear, true)])
        {
            ChangeAccount(account => account.Get<PlayerAchievement>().AchievementProgress[completed].State = QuestState.Done);
            FetchAccount();
            // The red dot and the button are compared together, because a dot without a usable
            // button would send the player to a list with nothing to claim.
            Assert.Equal((isVisible, isVisible), (RedDotManager.IsOn(NotificationType.ACHIEVEMENT_COMPLETE), FindButton("claimAllButton")!.Interactable));
        }
    }

    /// <summary>The server sends the same notification for achievements of the forge and of the arena.</summary>
    [Fact]
    public void ForgeAchievementAddsNoArenaBadge()
    {
        // Every player has reached the first rank.
        ChangeAccount(account => account.Get<PlayerAchievement>().ArenaAchievementProgress.ClaimAll());
        FetchAccount();
        ChangeAccount(account => Server.CountAction(account, QuestType.ITEM_ENHANCE_COUNT, 5));
        // Waits until the forge achievement has reached the client. Before that, the check below
        // would hold without proving anything.
        Game.StepUntil(() => DataAccountPlayer.PlayerAchievement!.AchievementProgress.Any(QuestState.Done));
        Assert.False(DataAccountPlayer.PlayerAchievement!.HasClaimableArenaAchievement());
    }

    /// <summary>Another list can be opened before the server responds.</summary>
    [Fact]
    public void PassQuestIsClaimedOnceDespiteListChange()
    {
        var pass = LiveEvents.BattlePass;
        // The order of this list is the order of the counts below: first the list that is open at
        // the start, then the weekly one.
        var questClaims = pass.Claims.OfType<QuestClaim>().ToList();
        ChangeAccount(account =>
        {
            // Starts the pass for this account directly, so the test does not depend on the event
            // calendar.
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, pass, day: 0);
            foreach (var claim in questClaims)
                foreach (var quest in claim.SelectQuests(account.Get(pass.Type, pass.CreateRecord)).QuestProgress.Values.Take(2)) quest.State = QuestState.Done;
        });
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(pass.Screen)!;
        screen.Object.Child("tabs/quests")!.Get<Toggle>()!.On = true;
        FindButton("claimButton")!.Click();
        // Switches the list before the response to the first claim is processed. The claim must
        // still be booked on the list it was made in.
        screen.Object.Child("quests/lists/week")!.Get<Toggle>()!.On = true;
        WaitForServer();
        Assert.Equal([1, 0], GetClaimedCounts());
        FindButton("claimButton")!.Click();
        // The click takes one of the two weekly quests, and ClaimAll has to take what remains in
        // both lists. The counts go from [1, 0] to [2, 2] without a refused request.
        screen.ClaimAll();
        WaitForServer();
        Assert.Equal([2, 2], GetClaimedCounts());
        Assert.Empty(Game.LoggedProblems);

        IEnumerable<int> GetClaimedCounts() => questClaims.Select(claim => claim.SelectQuests(pass.Progress!).QuestProgress.GetIds(QuestState.Claimed).Count());

        void WaitForServer()
        {
            Game.Step(60);
            Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        }
    }

    /// <summary>Some passes close their quests at the maximum level, as these only give experience. The quests of others also give gems.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_BATTLE_PASS, false)]
    [InlineData(GameEventType.EVENT_MID_AUTUMN, true)]
    [InlineData(GameEventType.EVENT_DERA_ZUDUDED_PASS, true)]
    public void QuestsWithOtherRewardsStayOpenAtMaxLevel(GameEventType type, bool areOpen)
    {
        var pass = LiveEvents.All[type];
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, pass, day: 0);
            var (progress, context) = Server.Feature<LiveEventFeature>().FindProgress(account, pass);
            // Adds 100 levels at once to bring the pass to its maximum, where experience is of no
            // more use.
            pass.Leveling!.AddLevels((IPass)progress!, 100, context);
            // Claims the free and the premium steps that the new levels opened. Otherwise they
            // would be part of AvailableActionCount, which is meant to show only the quest
            // finished below.
            foreach (var claim in pass.Claims.OfType<PassClaim>())
                foreach (var step in claim.Steps(context)) ((IPass)progress!).Claim(step.Id, claim.IsPremium);
            pass.Claims.OfType<QuestClaim>().First().SelectQuests(progress!).QuestProgress[1].State = QuestState.Done;
        });
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(pass.Screen)!;
        var quests = screen.Object.Child("tabs/quests")!.Get<Toggle>()!;
        // With closed quests, the finished quest must not count as an available action either,
        // since the player could not reach it.
        Assert.Equal((areOpen, areOpen ? 1 : 0), (quests.Interactable, pass.AvailableActionCount));
        if (!areOpen) return;
        quests.On = true;
        FindButton("claimButton")!.Click();
        Game.StepUntil(() => pass.AvailableActionCount == 0);
        // Claiming the only finished quest must not throw the player out of the quest tab.
        Assert.True(quests.On);
    }

    /// <summary>The tab with the trial's quests disappears, and another one is selected.</summary>
    [Fact]
    public void TrialQuestTabDisappearsWithTrial()
    {
        var pass = LiveEvents.MidAutumnPass;
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, pass, day: 0);
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.BossTrial, day: 0);
        });
        FetchAccount();
        var screen = MainMenuCanvas.Open<ModuleUiBattlePassScreen>(pass.Screen)!;
        screen.Object.Child("tabs/quests")!.Get<Toggle>()!.On = true;
        var lists = screen.Object.Child("quests/lists")!;
        // Selects the very list that is about to vanish, so that the screen is forced to choose
        // another one.
        lists.Child("trial")!.Get<Toggle>()!.On = true;
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        Assert.True(lists.Child("trial")!.IsActive);
        // Ends the trial only in the client's event times. The signal below makes the open screen
        // look at them again.
        DataAccountPlayer.PlayerEventTimes.Runs.Remove(LiveEvents.BossTrial.Type);
        ShopSignals.Changed.Post();
        Assert.Equal((false, true), (lists.Child("trial")!.IsActive, lists.Child("today")!.Get<Toggle>()!.On));
    }
}
