/*
 * Plays the home screen and the screens reachable from it through a simulated game world, as a
 * player would. A test fills the static account data with its scenario, calls EnterHub to load the
 * scene, then clicks, presses keys or posts signals, and lets frames pass with Step before it
 * reads the panels or scene objects. The setup comes before EnterHub unless a test checks how a
 * visible screen reacts to a change. Account, clock and language are static state, so the
 * constructor gives them a common start. Server answers are imitated by installing data or posting
 * signals. The lookup helpers at the end search inactive objects too.
 */
using static Eightfold.PanelType;

namespace Eightfold.Tests;

public sealed class HubTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so no two cases share a
    /// world. As a field initializer, this runs before the constructor body, which sets the clock
    /// and the account once the world exists.
    /// </summary>
    private readonly GameWorld _world = new();

    /// <summary>
    /// The common start is a player of level 4 who owns hero 0 alone. Tests change or extend this
    /// account before they enter the hub.
    /// </summary>
    public HubTests()
    {
        // Event times in the tests refer to this second. A run from 1_000_000 to 1_001_000 has
        // just begun, and setting the clock to 1_001_000 ends it.
        GameManager.SetServerTime(1_000_000);
        // Some tests compare whole English sentences, so the language has to be known.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var account = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { Name = "Emberwake", Level = 4 };
        // Takes the basic info as its argument, so that has to exist first. Tests later change
        // fields of this same object; a new object would leave the reactive info built on the old
        // one.
        account.ReactivePlayerInfo = new ReactivePlayerInfo(account);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
    }

    /// <summary>
    /// Looked up on each access and not kept in a field, because a test may load the hub several
    /// times. It needs a loaded hub, so use it after EnterHub.
    /// </summary>
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    private static SceneObject Scenery => HubScene.Instance!.Scenery;

    /// <summary>
    /// xUnit calls this after each test case, also after a failed one.
    /// </summary>
    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Makes the same round trip three times, so that a home screen or hero figure that is built
    /// again on return would show up as a duplicate.
    /// </summary>
    [Fact]
    public void HomeScreenIsReusedAfterOtherScreens()
    {
        EnterHub();
        Assert.Equal(MainScreen, Panels.CurrentPanel);
        for (var i = 0; i < 3; i++)
        {
            // Clicked directly, because ClickButton lets 30 frames pass and the moment right after
            // the opening would be missed.
            Find<Button>("shop").Click();
            _world.Step();
            Assert.Equal(ShopScreen, Panels.CurrentPanel);
            // The shop fades in over the scenery.
            Assert.True(Scenery.ActiveSelf);
            _world.Step(30);
            Assert.False(Scenery.ActiveSelf);
            ClickButton("backButton");
            Assert.True(Scenery.ActiveSelf);
            // The search includes inactive objects, so a second figure that is merely hidden would
            // fail here too.
            Assert.Single(FindAll<ModuleItemCharacter>());
            ClickButton("vip");
            // The VIP panel lies over the home screen, which has to stay open beneath it.
            Assert.True(Panels.GetOrCreatePanel(MainScreen)!.IsOpened);
            Panels.CloseCurrent();
        }
        // Problems that are logged and not thrown would otherwise go unnoticed.
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>The second screen can open while the first one still fades in.</summary>
    [Fact]
    public void SceneryStaysHiddenBehindTheNextScreen()
    {
        EnterHub();
        MainMenuCanvas.Open(CampaignScreen);
        // Ten frames are too few for the first screen to finish its fade, so the second one opens
        // in the middle of it.
        _world.Step(10);
        MainMenuCanvas.Open(ShopScreen);
        // Leaves enough time for the first fade to end behind the second screen. Whatever happens
        // at that point must not bring the scenery back.
        _world.Step(60);
        Assert.False(Scenery.ActiveSelf);
    }

    /// <summary>Works with and without a previous use of the arrow keys. A double press must not skip a screen.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Enter, Key.Enter)]
    [InlineData(Key.Right, Key.Enter)]
    public void EnterKeyLeadsFromHomeToNextStage(params Key[] keys)
    {
        EnterHub();
        // Two steps in a row with the same keys: from the home screen to the campaign, and from
        // there to the stage popup. With Enter pressed twice, the second press must have no
        // effect, or the first round would already end at the popup.
        foreach (var expected in (PanelType[])[CampaignScreen, StageInfoPopup])
        {
            // The wait comes before the press, so that the previous screen has finished opening
            // and accepts the key.
            _world.Step(60);
            PressKeys(keys);
            Assert.Equal(expected, Panels.CurrentPanel);
        }
    }

    /// <summary>
    /// The focus stays where it was, after a full screen as after a popup, and also in the top bar, which slides in
    /// again. Until an arrow key is pressed, Enter triggers the golden button.
    /// </summary>
    [Theory]
    [InlineData("equipment")]
    [InlineData("vip")]
    [InlineData("mailButton")]
    public void FocusIsKeptAfterReturnToHomeScreen(string buttonName)
    {
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        EnterHub();
        var focus = World.Pointers.Focus;
        focus.Set(Find<Button>(buttonName));
        // The first arrow key only shows the focus and doesn't move it. Without it, Enter would go
        // to the golden button and not to the button under test.
        PressKeys(Key.Up, Key.Enter);
        _world.Step(60);
        // Gives the other screen a focus of its own, which must not replace the one remembered for
        // the home screen.
        PressKeys(Key.Right);
        Panels.GoBack();
        _world.Step(60);
        // After the return, the arrow keys count as unused again, so Enter belongs to the
        // "campaign" button although the old focus is remembered.
        Assert.Equal((MainScreen, "campaign"), (Panels.CurrentPanel, focus.FindReceiver(Key.Enter)!.Name));
        // One arrow key is enough to bring the remembered focus back, again without moving it.
        PressKeys(Key.Up);
        Assert.Equal(buttonName, focus.FindReceiver(Key.Enter)!.Name);
    }

    /// <summary>
    /// Takes the home screen through three states without leaving it: features locked, one of the
    /// pet features open, and all needed features open. Icons, badges and click results have to
    /// follow.
    /// </summary>
    [Fact]
    public void LockedFeatureExplainsItselfAndUnlocksWhileVisible()
    {
        // The tower event runs from the start, so the lock checked below can only come from the
        // feature.
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.TOWER] = new EventRun { StartTime = 1_000_000, EndTime = 1_001_000 };
        // With an egg in stock, the badge would have a reason to show. It must stay off while the
        // pets are locked.
        DataAccountPlayer.PlayerPets = new PlayerPets { PetEggs = { [1] = 1 } };
        EnterHub();
        var lockIcon = Find<FeatureButton>("tower").Object.Child("lock")!;
        var eggBadge = Find<FeatureButton>("pets").Object.Child("badge")!;
        ClickButton("tower");
        ClickButton("guild");
        Assert.Equal(MainScreen, Panels.CurrentPanel);
        Assert.Equal((true, false), (lockIcon.IsActive, eggBadge.IsActive));

        // The pets button needs several features. Only one of them is open.
        DataAccountPlayer.ServerFeatureManager.ServerFeatures =
            [
                new() { FeatureId = FeatureType.SHOP_PET, State = ServerFeatureState.OPEN },
                new() { FeatureId = FeatureType.PET, State = ServerFeatureState.OPEN_BY_CAMPAIGN, RequiredStageId = 110203 }
            ];
        ClickButton("pets");
        // The text is derived from RequiredStageId: the last four digits of 110203 give map 2 and
        // stage 3. PET is the feature that is still closed, so its condition is the one explained.
        Assert.Equal("Win stage 2–3 (Normal) to open this.",
            PopupManager.Instance.Object.GetInChildren<ToastPopup>()!.Object.GetInChildren<Text>()!.Content);

        DataAccountPlayer.ServerFeatureManager.ServerFeatures =
            [.. ((FeatureType[])[FeatureType.GUILD, FeatureType.TOWER, FeatureType.SHOP_PET, FeatureType.PET, FeatureType.PET_BINGO])
                .Select(feature => new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN })];
        // No signal announces the new list. The visible buttons have to notice it by themselves
        // within these 300 frames.
        _world.Step(5 * 60);
        Assert.Equal((false, true), (lockIcon.IsActive, eggBadge.IsActive));
        // The feature is open now, but the account has no guild data yet, so the click still
        // leaves the player on the home screen. Once the data is set, the same click leads to the
        // guild.
        ClickButton("guild");
        Assert.Equal(MainScreen, Panels.CurrentPanel);
        DataAccountPlayer.PlayerGuild = new PlayerGuild();
        ClickButton("guild");
        Assert.Equal(GuildScreen, Panels.CurrentPanel);
    }

    /// <summary>A quest without a screen on which it can be advanced has no button.</summary>
    [Theory]
    [InlineData(3, CampaignScreen)]
    [InlineData(6, EquipmentScreen)]
    [InlineData(7, GachaPanel)]
    [InlineData(9, QuestScreen)]
    [InlineData(10, CharacterSelectScreen)]
    [InlineData(1, null)]
    public void QuestButtonOpensItsScreen(int quest, PanelType? expected)
    {
        DataAccountPlayer.PlayerQuest = new PlayerQuest();
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        EnterHub();
        ClickButton("quests");
        var description = AssetPaths.DailyQuests.Get()!.GetQuestData(quest)!.GetDescription();
        // The row is identified by its displayed description, since rows carry no quest number
        // that could be searched here. Single also fails if two rows show the same text.
        var button = FindAll<QuestRow>().Single(row => row.Object.Child("text/title")!.Get<Text>()!.Content == description).Object.Child("goButton")!;
        // An expected value of null stands for a quest without a destination, whose button has to
        // be inactive. There is nothing to click then, so the case ends here.
        Assert.Equal(expected is not null, button.IsActive);
        if (expected is null) return;
        // Clicked through its own row, because other rows can have a button with the same name,
        // and ClickButton requires a unique one.
        button.Get<Button>()!.Click();
        _world.Step(30);
        Assert.Equal(expected, Panels.CurrentPanel);
    }

    /// <summary>The campaign screen shows the quest's map, or the player's latest map while the quest's map is locked.</summary>
    [Theory]
    [InlineData("CAMPAIGN_PASS_STAGE", 110204, 2)]
    [InlineData("CAMPAIGN_PASS_STAGE", 110504, 3)]
    [InlineData("BOSS_KILLER", 22, 2)]
    [InlineData("ENEMY_KILLER", -1, 3)]
    public void QuestOpensItsCampaignMap(string type, int target, int map)
    {
        // All stages of maps 1 and 2 are won, which makes map 3 the latest unlocked one. A target
        // of 110204 therefore leads to map 2, while 110504 lies on the locked map 5 and falls back
        // to map 3. A target of -1 names no map and ends at map 3 too.
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        foreach (var stage in Land.Campaign.Config.GetStages(1, DifficultyLevel.Normal).Concat(Land.Campaign.Config.GetStages(2, DifficultyLevel.Normal)))
            DataAccountPlayer.PlayerCampaign.RecordVictory(stage, questMask: 1);
        EnterHub();
        // Goes past the quest list, so the quest can have a type and target that today's quests
        // don't contain.
        QuestNavigation.Open(CampaignScreen, CreateQuest(type, target));
        _world.Step(30);
        Assert.Equal(UtilityGame.GetMapName(map).ToUpper(), Find<Text>("labelMapName").Content);
    }

    /// <summary>Her quests begin before the player has the hero. Then she is introduced, because there are no skills to upgrade.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void QuestForOneHeroOpensThatHero(bool isOwned)
    {
        // The common start has hero 0 alone, so the case without this hero needs no setup.
        if (isOwned) DataAccountPlayer.PlayerHeroes!.AddNewHero(PlayerHeroes.DeraZududedId, DataAccountPlayer.Rules);
        EnterHub();
        QuestNavigation.Open(CharacterSelectScreen, CreateQuest("DERA_ZUDUDED_SKILL_LEVEL_REACH"));
        _world.Step(30);
        var screen = Panels.GetCurrentPanel()!.Object;
        Assert.Equal(HeroProfile.Of(PlayerHeroes.DeraZududedId).GetLocalizedName().ToUpper(), screen.Child("header/heroName")!.Get<Text>()!.Content);
        // Exactly one of the two pages may be visible: the skills for an owned hero, the
        // invitation for a missing one. The name in the header is the same in both cases.
        Assert.Equal((isOwned, !isOwned), (screen.Child("skillsPage")!.ActiveSelf, screen.Child("invitationPage")!.ActiveSelf));
    }

    /// <summary>Covers destinations without a button on the home screen.</summary>
    [Theory]
    [InlineData("HERO_CAPAIGN_WIN", WorldMapScreen)]
    [InlineData("DERA_ZUDUDED_BOOST_LAND_TOTAL_STAR_REACH", WorldMapScreen)]
    [InlineData("FRIEND_POINT_SEND", WaitingForServer)]
    public void QuestOpensScreensWithoutHomeButton(string type, PanelType expected)
    {
        DataAccountPlayer.PlayerFriendBox = new PlayerFriendBox();
        EnterHub();
        var quest = CreateQuest(type);
        // The destination is derived from the quest type here, whereas the tests above pass it in.
        // Both parts, choosing the screen and opening it, are covered.
        QuestNavigation.Open(QuestNavigation.GetScreen(quest), quest);
        // FRIEND_POINT_SEND ends at the waiting panel because the friend data has to be requested
        // before the friend screen can open.
        Assert.Equal(expected, Panels.CurrentPanel);
    }

    /// <summary>The player gets an explanation and stays on the quest screen.</summary>
    [Fact]
    public void QuestWithUnavailableScreenShowsNotification()
    {
        DataAccountPlayer.PlayerQuest = new PlayerQuest();
        EnterHub();
        ClickButton("quests");
        QuestNavigation.Open(EventBossTrialMenuScreen);
        // The dialog has to lie directly over the quest screen. Checking the previous panel as
        // well shows that the quest screen wasn't closed on the way.
        Assert.Equal((Dialog, QuestScreen), (Panels.CurrentPanel, Panels.PreviousPanel));
    }

    /// <summary>Outdated data is requested before its screen opens. If the request fails, the screen stays closed.</summary>
    [Theory]
    [InlineData("quests", QuestScreen)]
    [InlineData("mailButton", MailScreen)]
    [InlineData("friendButton", FriendScreen)]
    public void OutdatedDataIsFetchedBeforeScreenOpens(string button, PanelType screen)
    {
        // These two flags mark quests and mail as outdated. The friend box needs none: a newly
        // created one is already requested on the first click.
        DataAccountPlayer.PlayerQuest = new PlayerQuest { HasNewProgress = true };
        DataAccountPlayer.PlayerMailbox = new PlayerMailbox { HasUnfetchedMail = true };
        DataAccountPlayer.PlayerFriendBox = new PlayerFriendBox();
        EnterHub();
        // The failure comes first on purpose. The click in the second round must send a new
        // request, so a failed answer must not count as fetched data.
        foreach (var (resultCode, expected) in ((LogicCode, PanelType)[])[(LogicCode.PLAYER_NOT_FOUND, MainScreen), (LogicCode.SUCCESS, screen)])
        {
            ClickButton(button);
            // No server answers in the test, so the request stays open until the next line hands a
            // result to the waiting panel.
            Assert.Equal(WaitingForServer, Panels.CurrentPanel);
            ((ModuleUIWaiting)Panels.GetCurrentPanel()!).OnResponse(new LogicCodeInBound { LogicCode = resultCode });
            Assert.Equal(expected, Panels.CurrentPanel);
        }
    }

    /// <summary>The tutorial points to a better weapon in the bag. Without one, it skips these steps.</summary>
    [Theory]
    [InlineData(true, TutorialManagerNew.EquipStep)]
    [InlineData(false, TutorialManagerNew.NextStageStep)]
    public void TutorialLeadsToBetterWeapon(bool hasWeapon, int expected)
    {
        // Both cases start at the same step. What differs is the bag: weapon 1002 is better than
        // the worn 1001, and with an empty bag there is nothing to equip.
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.EquipStep;
        DataAccountPlayer.PlayerBasicInfo.Money[MoneyType.Gold] = 1000;
        DataAccountPlayer.PlayerHeroes!.Heroes[0].SetEquipment((int)EquipmentType.Weapon, new EquipmentPiece { UId = 1, Id = 1001 });
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = hasWeapon ? [new EquipmentPiece { UId = 2, Id = 1002 }] : [] };
        EnterHub();
        _world.Step(30);
        // Without a better weapon, the equip and enhance steps are both left out, and the tutorial
        // is already at the next stage step when the home screen appears.
        Assert.Equal(expected, TutorialManagerNew.CurrentStep);
        if (!hasWeapon) return;
        Assert.Single(FindAll<EquipWeaponStep>());
        ClickButton("equipment");
        _world.Step(30);
        var bag = (ModuleUIEquipment)Panels.GetCurrentPanel()!;
        // The target called "weapon" moves with the player's progress. At first it is the weapon
        // in the bag, and after the click on it, it is the button that equips it.
        var weapon = bag.FindTutorialTarget("weapon")!;
        weapon.Object.Get<Button>()!.Click();
        _world.Step(30);
        Assert.Equal("mainButton", bag.FindTutorialTarget("weapon")!.Object.Name);
        // Posted too early on purpose. An enhancement during the equip step must not advance the
        // tutorial; the same signal counts once the equip step is done.
        BagSignals.GearEnhanced.Post();
        Assert.Equal(TutorialManagerNew.EquipStep, TutorialManagerNew.CurrentStep);
        // The argument is the hero whose equipment changed, here hero 0.
        BagSignals.HeroEquipmentChanged.Post(0);
        Assert.Equal(TutorialManagerNew.EnhanceStep, TutorialManagerNew.CurrentStep);
        BagSignals.GearEnhanced.Post();
        Assert.Equal(TutorialManagerNew.NextStageStep, TutorialManagerNew.CurrentStep);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>
    /// A tutorial step for the home screen only begins once that screen is shown. If the player returns to another
    /// screen, he can leave that first.
    /// </summary>
    [Theory]
    [InlineData(HubRequest.None)]
    [InlineData(HubRequest.OpenShop)]
    public void NextTutorialStepBeginsOnHomeScreen(HubRequest request)
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = 5;
        TutorialManager.Instance.CurrentStep = 12;
        // Makes the hub open the shop first in one case. The tutorial then has to wait until the
        // player is back on the home screen.
        SceneManager.Instance.PendingHubScreen = request;
        EnterHub();
        _world.Step(5);
        // Without a request, the result is (true, false): input is blocked at once, before a
        // button is exempt. With the shop open, it is (false, false), so that the player can use
        // the back button.
        Assert.Equal((request == HubRequest.None, false), GetBlockingState());
        if (request != HubRequest.None) ClickButton("backButton");
        // The step changes from 12 to 13 once the home screen is shown. How many frames that takes
        // differs between the two cases, so the test waits for the step and not for a fixed time.
        _world.StepUntil(() => TutorialManager.IsStep(13));
        _world.Step(2);
        // Both cases end alike: input is blocked except for the button that the hand points to.
        Assert.Equal((true, true), GetBlockingState());

        // Whether input is blocked, and whether one button is exempt.
        static (bool, bool) GetBlockingState()
        {
            var cover = TutorialManager.Instance.Object.Child("blockingCanvas")!;
            return (cover.IsActive, cover.Child("hand")!.IsActive);
        }
    }

    /// <summary>
    /// The feature's state stays COMING_SOON throughout. The passing of its opening time alone has
    /// to give the button its action back.
    /// </summary>
    [Fact]
    public void UnlockedFeatureRestoresButtonAction()
    {
        // Opens 500 seconds after the clock set in the constructor, so the first click comes too
        // early.
        var feature = new ServerFeature { FeatureId = FeatureType.CHAT, State = ServerFeatureState.COMING_SOON, OpeningTime = 1_000_500 };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [feature];
        EnterHub();
        ClickButton("chatButton");
        Assert.Equal(MainScreen, Panels.CurrentPanel);

        // One second after the opening time, and no frames in between: whether the feature is open
        // is decided at the click.
        GameManager.SetServerTime(1_000_501);
        ClickButton("chatButton");
        Assert.Equal(ChatScreen, Panels.CurrentPanel);
    }

    /// <summary>
    /// The clock stands at 1_000_000. An opening time equal to it isn't open yet, while 999_999 is.
    /// For HIDE_TO_CONDITION, the version counts as well: with 0.9 as the minimum the feature
    /// opens, with 99.0 it stays closed although its time has come. MAINTAIN and NONE stay closed
    /// whatever the time, and a version that isn't a number must do no harm.
    /// </summary>
    [Theory]
    [InlineData(ServerFeatureState.COMING_SOON, 0, "", true)]
    [InlineData(ServerFeatureState.COMING_SOON, 1_000_000, "", false)]
    [InlineData(ServerFeatureState.HIDE_TO_CONDITION, 999_999, "0.9", true)]
    [InlineData(ServerFeatureState.HIDE_TO_CONDITION, 0, "99.0", false)]
    [InlineData(ServerFeatureState.MAINTAIN, 0, "soon", false)]
    [InlineData(ServerFeatureState.NONE, 0, "", false)]
    public void FeatureOpensByTimeAndVersion(ServerFeatureState state, long time, string version, bool isOpen) =>
        Assert.Equal(isOpen, new ServerFeature { State = state, OpeningTime = time, MinClientVersion = version }.IsOpen());

    [Fact]
    public void HiddenFeatureAppearsOnceServerOpensIt()
    {
        var feature = new ServerFeature { FeatureId = FeatureType.CHAT, State = ServerFeatureState.HIDE };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [feature];
        EnterHub();
        var button = Find<Button>("chatButton").Object;
        Assert.False(button.IsActive);
        feature.State = ServerFeatureState.OPEN;
        // Imitates the server's answer to a request for parts of the player data. It carries the
        // same object that is already in the list, so the signal is the cue to update the button.
        AccountSignals.PartsRequestAnswered.Post(new PlayerDataInbound { Data = { [PlayerDataType.SERVER_FEATURE] = feature } });
        // Has to be checked before ClickButton, which activates the object itself and would cover
        // up a button that stayed hidden.
        Assert.True(button.IsActive);
        ClickButton("chatButton");
        Assert.Equal(ChatScreen, Panels.CurrentPanel);
    }

    [Fact]
    public void EventButtonIsVisibleWhileEventRuns()
    {
        // DataId selects which button an event bundle shows. The value 3 belongs to
        // "EnhanceSupport", so the button of the other bundle has to stay hidden.
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_BUNDLE] = new EventRun { StartTime = 1_000_000, EndTime = 1_001_000, DataId = 3 };
        EnterHub();
        var (supportButton, chestWeekButton) = (Find<FeatureButton>("EnhanceSupport").Object, Find<FeatureButton>("GachaWeek").Object);
        Assert.Equal((true, false), (supportButton.ActiveSelf, chestWeekButton.ActiveSelf));

        // The end time itself no longer belongs to the run.
        GameManager.SetServerTime(1_001_000);
        ClickButton("EnhanceSupport");
        // ClickButton activates the object first, so a hidden button at this point was hidden by
        // the click or in the frames after it. The player gets a dialog and not the page of an
        // event that is over.
        Assert.Equal((false, Dialog), (supportButton.ActiveSelf, Panels.CurrentPanel));
    }

    [Fact]
    public void SecretBoxDisappearsWithItsEvent()
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_SECRET_BOX] = new EventRun { StartTime = 1_000_000, EndTime = 1_001_000, DataId = 1 };
        EnterHub();
        var box = Find<Button>("buttonSecretBox");
        Assert.True(box.IsActive);
        GameManager.SetServerTime(1_001_000);
        // There is no click and no signal here. The box has to notice the end of its event by
        // itself within 70 frames.
        _world.Step(70);
        Assert.False(box.IsActive);
    }

    /// <summary>A button that appears later would shift the others while the player reaches for them.</summary>
    [Fact]
    public void EventButtonAppearsAsSoonAsProgressIsLoaded()
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_STARTER_ACCUMULATION] = new EventRun
        {
            StartTime = 1_000_000, EndTime = 1_001_000, DataId = 1
        };
        EnterHub();
        var eventButton = Find<FeatureButton>("StarterAccumulation").Object;
        // The event is running, but without its progress there is nothing to show yet.
        Assert.False(eventButton.ActiveSelf);
        LiveEventRequests.StoreProgress(new EventDataInbound
        {
            ProgressByEvent = { [GameEventType.EVENT_STARTER_ACCUMULATION] = new PlayerEventStarterAccumulation { StartTime = 1_000_000 } }
        });
        // Checked without a Step in between: storing the progress has to show the button in the
        // same call and not at a later regular update.
        Assert.True(eventButton.ActiveSelf);
    }

    [Theory]
    [InlineData(HubRequest.OpenTower, TowerScreen)]
    [InlineData(HubRequest.OpenVipIAP, VipSystem)]
    [InlineData(HubRequest.OpenRaid, MainScreen)]
    public void RequestedScreenOpensOnceAfterBattle(HubRequest request, PanelType expected)
    {
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (request, 5);
        // The request is read while the hub loads, so it has to be set before this call.
        EnterHub();
        Assert.Equal(expected, Panels.CurrentPanel);
        // Request and parameter are used up together. Otherwise the next visit to the hub would
        // open the screen again.
        Assert.Equal((HubRequest.None, null), (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter));
        // A raid request ends at the home screen itself, which must not be closed.
        if (expected != MainScreen) Panels.CloseCurrent();
        _world.Step(30);
        Assert.True(Panels.GetOrCreatePanel(MainScreen)!.IsOpened);
        // Later children are drawn above earlier ones, so this also checks that the top bar lies
        // over the home screen.
        Assert.Equal(["MainScreen", "topBar"], FindTopmostElements(Panels.Transform));
    }

    [Fact]
    public void DisconnectReasonIsShownOnceHubIsLoaded()
    {
        // The controller has to exist before the signal below. That signal comes before the hub is
        // loaded, so the reason has to be kept until there is a screen to show it on.
        Assert.NotNull(NetworkController.Instance);
        SessionSignals.DisconnectedByServer.Post(DisconnectReason.ANOTHER_DEVICE_LOGIN);
        EnterHub();
        Assert.Equal(Dialog, Panels.CurrentPanel);
    }

    /// <summary>
    /// Reaches the arena through a pending request and not through a button. After the hub has
    /// loaded, its music and not that of the home screen has to play.
    /// </summary>
    [Fact]
    public void ArenaMusicPlaysAfterReturnToArena()
    {
        SceneManager.Instance.PendingHubScreen = HubRequest.OpenArena;
        EnterHub();
        Assert.Equal("duel", World.Sound.Music.Clip?.Name);
    }

    /// <summary>Scrolling further would leave the list empty.</summary>
    [Fact]
    public void ArenaShopEndsWithItsLastPack()
    {
        EnterHub();
        MainMenuCanvas.Open(ArenaScreen);
        // Several components are called "shop": the home button, this tab and the page behind it.
        // Find tells them apart by their type.
        Find<Toggle>("shop").On = true;
        _world.Step(5);
        var list = Find<ArenaShopPage>("shop").Object.GetInChildren<ScrollView>()!;
        list.ScrollTo((UiTransform)list.Content.Child(list.Content.ChildCount - 1));
        // The rest of the scroll range after the last pack. A value above 10 would be empty space
        // that the player could scroll to, and a negative one would place the last pack outside
        // the range.
        Assert.InRange(list.MaxPosition.Y - list.Position.Y, 0, 10);
    }

    /// <summary>The result of an interrupted survival run opens on the home screen. The rewards of a chest replace the chest screen.</summary>
    [Theory]
    [InlineData("MainScreen", SurvivalBattleResult)]
    [InlineData("MainScreen", SurvivalBattleResult, ResourceDetail)]
    [InlineData("gacha", GachaPanel, GachaScreen, ResourceDetail)]
    public void TopBarReturnsAfterResults(string expected, params PanelType[] panelsToOpen)
    {
        EnterHub();
        foreach (var panel in panelsToOpen)
        {
            MainMenuCanvas.Open(panel);
            // The screen does this itself once all cards are revealed.
            if (panel == GachaScreen) MainMenuCanvas.Instance!.ShowTopBarFor(panel);
            _world.Step(30);
        }
        // Closes panels until a main screen is reached and doesn't count them, because a screen
        // that was replaced by its successor no longer has to be closed. In the last case, three
        // panels are opened and the loop has to end at the first of them.
        while (Panels.CurrentPanel is not (MainScreen or GachaPanel))
        {
            Panels.CloseCurrent();
            _world.Step(30);
        }
        // The top bar has to be the last active element, directly above the expected screen.
        Assert.Equal([expected, "topBar"], FindTopmostElements(Panels.Transform));
    }

    /// <summary>The back key is ignored until the card is revealed. A double click on the card must not open its description.</summary>
    [Fact]
    public void ChestRewardIsRevealedBeforePlayerCanLeave()
    {
        EnterHub();
        ModuleUIDrawResult.Open(AssetPaths.ShopChests.Get()!.GetChest(1)!, isSingle: true,
            new FullReward { Resources = [new Resource(ResourceType.Money, (int)MoneyType.Gold, 5)] });
        // Ten attempts, ten frames apart, spread over 100 frames, so that the back key is tried at
        // many points while the card isn't revealed.
        for (var i = 0; i < 10; i++)
        {
            Panels.GoBack();
            Assert.Equal(GachaScreen, Panels.CurrentPanel);
            _world.Step(10);
        }
        // The first half of the double click. It doesn't use ClickButton, whose 30 frames would
        // make the two clicks too far apart.
        Find<Button>("card").Click();
        _world.Step(5);
        ClickButton("card");
        // A single step back has to reach the home screen. If the second click had opened the
        // description, this would close the description and leave the chest screen open.
        Panels.GoBack();
        Assert.Equal(MainScreen, Panels.CurrentPanel);
    }

    [Fact]
    public void TryoutReturnsToCostumeInShop()
    {
        // Opens all features, so that no locked shop page gets in the way.
        DataAccountPlayer.ServerFeatureManager.ServerFeatures =
            [.. Enum.GetValues<FeatureType>().Select(feature => new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN })];
        // The last pack lies farthest down the list. That makes the scroll position at the end of
        // the test meaningful, because the first pack would be visible without scrolling.
        var costume = AssetPaths.CostumePacks.Get()!.Packs[^1];
        TryoutBattle.Start(ItemRecords.Find(ResourceType.Costume, costume.Rewards[0].Id)!.RequiredHeroId, costume.Rewards[0].Id, isCostume: true);
        // The battle loads over several frames. The test waits until the player's team exists
        // before it leaves.
        _world.StepUntil(() => ManagerModeBase.Instance is ManagerTryCostumeMode { PlayerTeam: not null });
        ManagerModeBase.Instance!.ReturnToHub();
        // EnterHub isn't used, because the return from the battle has to load the hub and reopen
        // the shop by itself.
        _world.StepUntil(() => HubScene.Instance is not null);
        _world.Step(30);
        Assert.Equal(ShopScreen, Panels.CurrentPanel);
        Assert.Equal(costume.NameKey.Localize(),
            Find<CostumePage>("costumes").Object.Child("stage/counter/costumeName")!.Get<Text>()!.Content, ignoreCase: true);
        // A position above zero shows that the list was scrolled to the tried costume and doesn't
        // start at its top.
        Assert.True(Find<CostumePage>("costumes").Object.Child("view")!.Get<ScrollView>()!.Position.Y > 0);
    }

    /// <summary>With the keys from the shop, the next draw costs keys instead of gems.</summary>
    [Fact]
    public void DrawPriceIsUpdatedAfterShopVisit()
    {
        EnterHub();
        // Opens the result of a multiple draw directly with a prepared reward, so that no server
        // has to answer.
        ModuleUIDrawResult.Open(AssetPaths.ShopChests.Get()!.GetChest(3)!, isSingle: false,
            new FullReward { Resources = [new Resource(ResourceType.Money, (int)MoneyType.Gold, 5)] });
        _world.Step(60);
        ClickButton("card");
        // The price in gems, as the player has no keys yet.
        Assert.Equal("270", GetPrice());
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        // Ten keys arrive while the shop covers the chest screen. The price button can't rely on
        // being visible when the amount changes.
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.KeyBasic, 10));
        ClickButton("backButton");
        // The shop has to lead back to the chest screen and not to the home screen, and the price
        // is now ten keys in place of 270 gems.
        Assert.Equal((GachaScreen, "10"), (Panels.CurrentPanel, GetPrice()));

        static string GetPrice() => Find<DrawButton>("again").Object.Child("cost/price")!.Get<Text>()!.Content;
    }

    /// <summary>A back key press that was meant for the previous popup must not close the new one.</summary>
    [Theory]
    [InlineData(ResourceType.Hero, 1, 1, ReceiveHeroPopup)]
    [InlineData(ResourceType.HeroExp, 0, 400, HeroLevelUp)]
    public void NewAnnouncementIgnoresBackKeyAtFirst(ResourceType type, int id, int amount, PanelType expected)
    {
        EnterHub();
        ResourcesUtil.Instance.AddResource(type, id, amount);
        // Rewards don't open their popup in the same call, so the test waits for it. The back key
        // then comes at the first moment the popup is the current panel.
        _world.StepUntil(() => Panels.CurrentPanel == expected);
        Panels.GoBack();
        Assert.Equal(expected, Panels.CurrentPanel);
        // After 60 frames, the player has had time to see the popup, and the same key has to close
        // it.
        _world.Step(60);
        Panels.GoBack();
        // Doesn't name the next panel, because another announcement may follow. The 400 hero
        // experience also unlock a skill, for example.
        Assert.NotEqual(expected, Panels.CurrentPanel);
    }

    /// <summary>The benefits open on top of the home screen, wherever the level was reached.</summary>
    [Fact]
    public void VipBenefitsReturnToHomeScreen()
    {
        EnterHub();
        // Leaves the home screen first, so that the level popup opens above a different screen.
        ClickButton("videos");
        MainMenuCanvas.Open(AdVipLevelUp);
        _world.Step(60);
        ClickButton("goButton");
        Assert.Equal(VipSystem, Panels.CurrentPanel);
        Panels.CloseCurrent();
        _world.Step(30);
        // The "videos" screen must not come back after the benefits are closed.
        Assert.Equal(["MainScreen", "topBar"], FindTopmostElements(Panels.Transform));
    }

    /// <summary>After a battle, the equipment screen shows the hero who fought, and changes his gear.</summary>
    [Fact]
    public void EquipmentScreenShowsHeroOfLastBattle()
    {
        // The second hero is the one who fought. The pending parameter below is his id.
        DataAccountPlayer.PlayerHeroes!.Heroes.Add(new PlayerHero(1));
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (HubRequest.OpenEquipment, 1);
        EnterHub();
        Assert.Equal(1, ModuleUIEquipment.CurrentHero!.HeroId);
        ClickButton("backButton");
        ClickButton("equipment");
        // The hero of the battle counts for the visit right after it. Opened from the home screen,
        // the equipment screen starts with hero 0 again.
        Assert.Equal(0, ModuleUIEquipment.CurrentHero!.HeroId);
    }

    /// <summary>
    /// After an old stage, the game offers the stage that follows it, not the latest one. After an unknown stage, it
    /// offers the first one.
    /// </summary>
    [Theory]
    [InlineData(HubRequest.OpenStage, 1, "1–4")]
    [InlineData(HubRequest.OpenMap, 1, "1–3")]
    [InlineData(HubRequest.OpenStage, 99, "1–1")]
    public void CampaignContinuesFromLastPlayedStage(HubRequest request, int map, string expectedStage)
    {
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign
        {
            NewestClearedStage = 110205, QuestMasks = Enumerable.Range(110101, 10).Concat(Enumerable.Range(110201, 5)).ToDictionary(stage => stage, _ => 7)
        };
        (BattleParameters.Instance.MapOrFloorId, BattleParameters.Instance.StageId) = (map, 3);
        // With map 1 and stage 3 as the last battle, OpenStage offers 1–4 and OpenMap offers 1–3
        // itself, although the newest cleared stage is 2–5. Map 99 has no stages, so the offer
        // falls back to 1–1.
        SceneManager.Instance.PendingHubScreen = request;
        EnterHub();
        Assert.Equal(StageInfoPopup, Panels.CurrentPanel);
        Assert.EndsWith(expectedStage, Find<Text>("titleName").Content);
    }

    /// <summary>
    /// The advert level is 1 in both cases, so the request alone decides which track is shown.
    /// </summary>
    [Theory]
    [InlineData(HubRequest.OpenVipIAA, "byAdverts")]
    [InlineData(HubRequest.OpenVipIAP, "byPurchases")]
    public void NewVipLevelOpensItsTrack(HubRequest request, string trackToggle)
    {
        DataAccountPlayer.PlayerBasicInfo!.VipIaaLevel = 1;
        SceneManager.Instance.PendingHubScreen = request;
        EnterHub();
        Assert.True(Find<Toggle>(trackToggle).On);
    }

    [Fact]
    public void RatingIsRequestedOnceADay()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        PlayerLocalData.Instance.HasReasonForRating = true;
        // The last request lies in the future, as the clock was wrong then.
        PlayerLocalData.Instance.LastRatingPromptTime = GameManager.GetCurrentTime() + 100_000_000;
        // The time since the last request is negative here, by 100,000,000 seconds. It must not be
        // taken for a request less than a day ago, or the player wouldn't be asked until the clock
        // catches up.
        EnterHub();
        VisitShopAndReturn();
        Assert.Equal(RatingRequest, Panels.CurrentPanel);
        Panels.CloseCurrent();
        _world.Step(30);
        // The same return a second time on the same day. The reason for a rating may still exist,
        // but the request just shown has to hold the next one back.
        VisitShopAndReturn();
        Assert.Equal(MainScreen, Panels.CurrentPanel);

        // The request comes on a return to the home screen, so each attempt needs a trip to
        // another screen. The 90 frames give the popup time to open.
        void VisitShopAndReturn()
        {
            ClickButton("shop");
            ClickButton("backButton");
            _world.Step(90);
        }
    }

    /// <summary>Only one offer per visit to the hub opens automatically.</summary>
    [Fact]
    public void OneOfferOpensPerVisit()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        // All four offers start at the current second, so they compete with each other from the
        // first visit on.
        DataAccountPlayer.PlayerFlashSale = new PlayerFlashSale { StartTimes = { [1] = 1_000_000 } };
        DataAccountPlayer.PlayerFlashSale3 = new PlayerFlashSale3 { StartTimes = { [1] = 1_000_000 } };
        DataAccountPlayer.Set(new PlayerStarterPackSkin { HeroIds = [0], StartTime = 1_000_000 });
        PlayerDataBlock.Of(PlayerDataType.DAILY_ENHANCE_PACK)!.Install(new PlayerDailyEnhanceOffer { StartTime = 1_000_000 });
        // Each round enters the hub anew, which counts as a new visit. The offers seen in earlier
        // rounds drop out, so the order of this list also checks their priority.
        foreach (var offer in (PanelType[])[SkinPackAfterStarterPack, DailyEnhanceOffer, FlashSale, FlashSale3])
        {
            EnterHub();
            // The first return to the home screen opens the offer, and the second return in the
            // same visit opens nothing, although other offers are still unseen.
            foreach (var expected in (PanelType[])[offer, MainScreen])
            {
                ClickButton("shop");
                ClickButton("backButton");
                _world.Step(90);
                Assert.Equal(expected, Panels.CurrentPanel);
                // The home screen itself must not be closed.
                if (expected == MainScreen) continue;
                Panels.CloseCurrent();
                // Without a server, the offer has to be marked as seen here.
                if (offer == FlashSale3) DataAccountPlayer.PlayerFlashSale3.IsSeen = true;
                _world.Step(30);
            }
        }
    }

    /// <summary>After a restart, an offer counts as seen if the player saw it on the same day and it hasn't restarted since.</summary>
    [Theory]
    [InlineData(100, 0, true)]
    [InlineData(100, 50, false)]
    [InlineData(TimeHelper.SecondsInDay, 0, false)]
    public void OfferOpensAutomaticallyOnceADay(int seconds, int startOffset, bool isSeen)
    {
        EnterHub();
        DataAccountPlayer.Set(new PlayerStarterPackSkin { HeroIds = [0], StartTime = 1_000_000 });
        // Showing the offer is what marks it as seen and records when it was seen.
        Panels.OpenOver(SkinPackAfterStarterPack);
        // Together with the new object below, this imitates a later start of the game: the clock
        // moves on, and the data arrives anew without the mark.
        GameManager.SetServerTime(1_000_000 + seconds);
        var offer = new PlayerStarterPackSkin { HeroIds = [0], StartTime = 1_000_000 + startOffset };
        PlayerDataBlock.Of(PlayerDataType.STARTER_PACK_SKIN)!.Install(offer);
        // After 100 seconds, the same offer is still known as seen. If its start has moved by 50
        // seconds, it is a new run and counts as unseen. After a full day, the mark no longer
        // applies even with the same start.
        Assert.Equal(isSeen, offer.IsSeen);
    }

    /// <summary>Automatic popups wait until the player returns to the home screen. Each opens once, and only one per visit.</summary>
    [Fact]
    public void AutomaticPopupsOpenOneAtATime()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        DataAccountPlayer.PlayerBasicInfo.CanClaimWelcomeBackReward = true;
        PlayerLocalData.Instance.HasReasonForFacebookRating = true;
        // No reason for the normal rating is set here, unlike for the other popups. Receiving this
        // piece has to provide it.
        ResourcesUtil.Instance.AddGear([new EquipmentPiece { UId = 1, Id = 1005 }]);
        EnterHub();
        // The list is the order in which the popups have to come, one for each return to the home
        // screen. The empty string stands for a round in which none is left.
        foreach (var expected in (string[])["welcome", "rating", "facebook_rating", ""])
        {
            ClickButton("shop");
            ClickButton("backButton");
            // The VIP panel covers the home screen before the next popup is due. For the following
            // 120 frames, nothing may open above it; the popup has to wait until the panel is
            // closed.
            ClickButton("vip");
            _world.Step(120);
            Assert.Equal(VipSystem, Panels.CurrentPanel);
            Panels.CloseCurrent();
            _world.Step(60);
            var (isRatingOpen, isWelcomeBackOpen) = (Panels.CurrentPanel == RatingRequest, Panels.CurrentPanel == WelcomeBackPopUp);
            // Both rating requests use the same panel and differ in their title, so the key of the
            // title tells which one is open.
            Assert.Equal(expected, isWelcomeBackOpen ? "welcome" : isRatingOpen ? Find<Text>("titleName").Key : "");
            if (expected == "facebook_rating")
            {
                // Players who agree get a form for their feedback.
                ClickButton("yesButton");
                Assert.Equal(FeedbackPopup, Panels.CurrentPanel);
            }
            if (expected.Length > 0) Panels.CloseCurrent();
            // No server clears this flag after the reward was shown, and the welcome popup would
            // come again in the next round.
            DataAccountPlayer.PlayerBasicInfo.CanClaimWelcomeBackReward = false;
            // Waits on the free home screen to show that no second popup follows in the same
            // visit.
            _world.Step(120);
            Assert.Equal(MainScreen, Panels.CurrentPanel);
        }
        // The answer is saved.
        DataAccountPlayer.Reset();
        // Reset drops the loaded account data, so the answer has to come from what was saved.
        Assert.False(PlayerLocalData.Instance.MayAskForFacebookRating);
    }

    /// <summary>Only players who have progressed far enough in the campaign see the button.</summary>
    [Theory]
    [InlineData(GameEventType.EVENT_BUNDLE, 3, 110101, "EnhanceSupport")]
    [InlineData(GameEventType.EVENT_BUNDLE, 4, 110101, "GachaWeek")]
    [InlineData(GameEventType.EVENT_BUNDLE, 5, 110101, "")]
    [InlineData(GameEventType.EVENT_BOSS_TRIAL_SHOP, 0, 110509, "")]
    [InlineData(GameEventType.EVENT_BOSS_TRIAL_SHOP, 0, 110310, "EventBossTrialMenuScreen")]
    [InlineData(GameEventType.EVENT_PIGGY_GEM, 0, 110510, "")]
    [InlineData(GameEventType.EVENT_MID_AUTUMN, 0, 110101, "EventBattlePassMidAutumn")]
    public void RunningEventHasItsButton(GameEventType type, int dataId, int wonStage, string expected)
    {
        DataAccountPlayer.PlayerEventTimes.Runs[type] = new EventRun { StartTime = 1_000_000, EndTime = 1_000_100, DataId = dataId };
        // The mask 7 marks a stage as won. The two cases of the boss trial shop show that the
        // button needs stage 3–10 itself: a victory in 5–9, which has a higher number, isn't
        // enough.
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [110104] = 7, [wonStage] = 7 } };
        // Events without a finished panel would have no working button and couldn't be checked.
        AddPlaceholderPanels();
        EnterHub();
        Assert.Equal(expected, GetVisibleButtons());
        GameManager.SetServerTime(1_000_101);
        // The end of an event isn't announced. The buttons have to disappear on their own within
        // 300 frames, one second after the end time.
        _world.Step(5 * 60);
        Assert.Equal("", GetVisibleButtons());

        // Joins the names of all visible buttons in the event area. Comparing the whole string
        // also finds a button that shouldn't be there.
        static string GetVisibleButtons() => string.Join(
            ' ', MenuScene.FindActive<FeatureButton>(Panels.GetOrCreatePanel(MainScreen)!.Object.Child("seasons")!).Select(button => button.Name));
    }

    [Theory]
    [InlineData(ServerFeatureState.HIDE, CampaignScreen)]
    [InlineData(ServerFeatureState.OPEN, WorldMapScreen)]
    public void WorldMapOpensOnceSecondWorldIsAvailable(ServerFeatureState state, PanelType expected)
    {
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [new ServerFeature { FeatureId = FeatureType.WORLD_2, State = state }];
        EnterHub();
        ClickButton("campaign");
        Assert.Equal(expected, Panels.CurrentPanel);
        // From either screen, one step back leads to the home screen.
        ClickButton("backButton");
        Assert.Equal(MainScreen, Panels.CurrentPanel);
    }

    /// <summary>After a hero's land, the world map shows the hero lands again. From the home screen, it shows the story.</summary>
    [Fact]
    public void WorldMapReturnsToHeroLands()
    {
        DataAccountPlayer.ServerFeatureManager.ServerFeatures =
            [.. ((FeatureType[])[FeatureType.WORLD_2, FeatureType.HERO_LAND_VIDEVU])
                .Select(feature => new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN })];
        EnterHub();
        ClickButton("campaign");
        // Selecting the tab is what the map has to remember. The challenge map is then opened
        // directly, as if the player had picked a hero's land.
        Find<Toggle>("btnHeroBoost").On = true;
        MainMenuCanvas.Open(ChallengeMapScreen);
        ClickButton("backButton");
        Assert.True(Find<Toggle>("btnHeroBoost").On);
        // Leaving for the home screen ends that memory, so the next visit starts with the story
        // tab.
        ClickButton("backButton");
        ClickButton("campaign");
        Assert.True(Find<Toggle>("btnStory").On);
    }

    /// <summary>Only unlocked lands are listed, and one of several event lands.</summary>
    [Fact]
    public void WorldMapListsUnlockedLands()
    {
        // Both events run at the same time, but the map has room for one event land, and the
        // frozen land comes first.
        foreach (var type in (GameEventType[])[GameEventType.EVENT_FROZEN_LAND, GameEventType.EVENT_RAREDU_LAND])
            DataAccountPlayer.PlayerEventTimes.Runs[type] = new EventRun { StartTime = 1_000_000, EndTime = 1_000_100 };
        EnterHub();
        Assert.Equal(("", "frozenLand"), GetVisibleLands());
        DataAccountPlayer.ServerFeatureManager.ServerFeatures =
            [.. ((FeatureType[])[FeatureType.HERO_LAND_VIDEVU, FeatureType.HERO_LAND_RUDEVAV])
                .Select(feature => new ServerFeature { FeatureId = feature, State = ServerFeatureState.OPEN })];
        // With the frozen land gone, the other running event takes its place.
        DataAccountPlayer.PlayerEventTimes.Runs.Remove(GameEventType.EVENT_FROZEN_LAND);
        // The land of the seventh hero is hidden until that hero is available.
        Assert.Equal(("videvu", "rareduLand"), GetVisibleLands());

        static (string, string) GetVisibleLands()
        {
            // Opened anew for each check, because the features and events may have changed since
            // the last one. The panel is closed again below, so that the function can be called
            // repeatedly.
            var map = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(WorldMapScreen)!.Object;
            Assert.True(map.Child("cards")!.ActiveSelf);
            // The modes that are present in both checks are cut from the start, so "dungeon
            // survival tower frozenLand" becomes "frozenLand". The removed text ends with a space,
            // so without an event land nothing would be cut and the comparison would show the full
            // list. Hidden tabs count as no hero lands.
            var open = (map.Child("tabs")!.ActiveSelf ? GetActiveChildren("heroBoost") : "", GetActiveChildren("modes").Replace("dungeon survival tower ", ""));
            Panels.CloseCurrent();
            return open;

            string GetActiveChildren(string name)
            {
                var list = map.Child(name)!.Transform;
                return string.Join(' ', Enumerable.Range(0, list.ChildCount)
                    .Select(i => list.Child(i).Object)
                    .Where(child => child.ActiveSelf)
                    .Select(child => child.Name));
            }
        }
    }

    [Fact]
    public void CampBackgroundFillsWidestWindow()
    {
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(3840, 1080);
        // The window is resized before the scene loads, so the background is laid out for this
        // width from the start.
        EnterHub();
        var renderers = new List<SpriteRenderer>();
        Scenery.GetAllInChildren(renderers);
        // Each of the four layers has to reach both side edges of the camera's view. A layer may
        // consist of several renderers, so for each edge one renderer that covers it is enough.
        var view = World.Painter.MainCamera!.View;
        foreach (var spriteName in (string[])["sky", "mountains", "valley", "meadow"])
            foreach (var edge in (float[])[view.Min.X, view.Max.X])
                Assert.Contains(renderers, renderer => renderer.Sprite == World.Assets.Sprite($"hub/{spriteName}")
                    && renderer.Bounds is { } bounds && bounds.Min.X <= edge && edge <= bounds.Max.X);
    }

    [Fact]
    public void WorldCardsFillWindowAfterResize()
    {
        EnterHub();
        var cards = (UiTransform)MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(WorldMapScreen)!.Object.Child("cards")!.Transform;
        // Lets the opening movement end, so that the resize is what changes the layout afterwards.
        _world.Step(60);
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(2560, 1080);
        _world.Step(2);
        var last = (UiTransform)cards.Child(cards.ChildCount - 1);
        // The right edge of the last card has to meet the right edge of the list, give or take one
        // unit. In a list 2000 wide, for example, a card 400 wide has to start between 1599 and
        // 1601.
        Assert.Equal(cards.Size.X, last.AnchoredPosition.X + last.Size.X, 1f);
    }

    /// <summary>The badge for possible hero upgrades disappears once the player has seen the heroes.</summary>
    [Fact]
    public void PetEggsAndHeroUpgradesHaveBadges()
    {
        DataAccountPlayer.PlayerHeroes!.Heroes = [new PlayerHero(0) { Level = 60 }, new PlayerHero(1) { Level = 60 }, new PlayerHero(2) { Level = 60 }];
        // Learned skills that the player hasn't looked at could cause a badge of their own. They
        // are learned and then marked as seen, so that the possible upgrades are the remaining
        // reason.
        foreach (var hero in DataAccountPlayer.PlayerHeroes.Heroes) hero.LearnUnlockedSkills(SkillConfig.Instance);
        foreach (var hero in DataAccountPlayer.PlayerHeroes.Heroes) hero.NewSkillIds.Clear();
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [new ServerFeature { FeatureId = FeatureType.PET, State = ServerFeatureState.OPEN }];
        DataAccountPlayer.PlayerPets = new PlayerPets();
        // Makes upgrades affordable in every currency, so that missing money can't hide the badge.
        foreach (var money in Enum.GetValues<MoneyType>()) DataAccountPlayer.PlayerBasicInfo!.Money[money] = 1_000_000;
        Assert.False(RedDotManager.IsOn(NotificationType.PET_EGG));
        DataAccountPlayer.PlayerPets.PetEggs[1] = 1;
        Assert.True(RedDotManager.IsOn(NotificationType.PET_EGG));

        EnterHub();
        Assert.True(RedDotManager.IsOn(NotificationType.HERO_FUNCTION));
        ClickButton("heroes");
        ClickButton("backButton");
        Assert.False(RedDotManager.IsOn(NotificationType.HERO_FUNCTION));
        // An upgrade that becomes affordable again counts as new.
        DataAccountPlayer.PlayerBasicInfo!.Money[MoneyType.Gold] = 0;
        Assert.False(RedDotManager.IsOn(NotificationType.HERO_FUNCTION));
        DataAccountPlayer.PlayerBasicInfo.Money[MoneyType.Gold] = 1_000_000;
        // The player saw these upgrades before, but a phase without enough gold lies in between,
        // so they count as new again.
        Assert.True(RedDotManager.IsOn(NotificationType.HERO_FUNCTION));
    }

    /// <summary>Every event in which the player can do something needs a button with a badge on the home screen.</summary>
    [Fact]
    public void EveryEventHasABadgeOnHomeScreen()
    {
        EnterHub();
        foreach (var button in FindAll<FeatureButton>()) button.Object.ActiveSelf = true;
        var eventsWithBadge = FindAll<RedDotMark>().SelectMany(badge => badge.Events).ToHashSet();
        // An event needs a badge if the player can act in it, spin a wheel, claim something, or
        // see pages marked as new. A shop counts if it has a pack that isn't paid through the
        // store, as such a pack can be had with what the player owns.
        var pages = LiveEvents.All.Values.Where(liveEvent =>
            liveEvent is { HasAvailableAction: not null } or { PrizeWheel: not null } or { MarksNewPages: true } || liveEvent.Claims.Length > 0
            || liveEvent.Shops.Any(shop => shop.Packs.All(DataAccountPlayer.Rules).Any(pack => pack.PaymentMethod != PaymentMethod.Store))).ToList();
        // The message names the events without a badge, so a failure shows at once which ones are
        // missing.
        Assert.True(pages.All(eventsWithBadge.Contains), string.Join(' ', pages.Except(eventsWithBadge).Select(liveEvent => liveEvent.Name)));
        // Events whose screen contains the common event page also have to be found by the lookup
        // from screen to event. The list of names has to be empty.
        Assert.Empty(pages.Where(liveEvent => World.Assets.ReadText($"ui/main_panel/{liveEvent.Screen}.xml")!.Contains("<ModuleUIEvent ")
            && !LiveEventExtensions.WithPageOn(liveEvent.Screen).Contains(liveEvent)).Select(liveEvent => liveEvent.Name));
    }

    /// <summary>Each level has a one-time reward, and the current level also a daily one.</summary>
    [Fact]
    public void VipBadgeStaysUntilRewardsAreClaimed()
    {
        var player = DataAccountPlayer.PlayerBasicInfo!;
        EnterHub();
        var badge = Find<FeatureButton>("vip").Object.Child("badge")!;
        Assert.False(HasBadge());
        // Level 6 brings seven rewards: one for each of the levels 1 to 6, and the daily one of
        // level 6. The loop below claims them in this order.
        player.VipLevel = 6;
        Assert.True(HasBadge());
        ClickButton("vip");
        foreach (var (level, claim) in Enumerable.Range(1, 6)
            .Select(level => (level, (Action)(() => player.ClaimVipReward(level))))
            .Append((6, () => player.ClaimVipIAPDailyReward(6))))
        {
            Assert.True(HasBadge());
            // The panel has to open at the first level with an unclaimed reward. After the six
            // levels, it shows level 6 a second time for the daily reward.
            Assert.Equal(UtilityGame.Format("vip_benefit".Localize(), level),
                FindAll<ModuleUiVipSystem>().Single().Object.Child("board/level/title")!.Get<Text>()!.Content);
            claim();
            // The panel chooses its level when it opens, so it is closed and opened again after
            // each claim.
            Panels.CloseCurrent();
            _world.Step(30);
            ClickButton("vip");
        }
        Assert.False(HasBadge());

        bool HasBadge()
        {
            // The badge follows the account with a delay, so each reading waits 60 frames first.
            _world.Step(60);
            return badge.ActiveSelf;
        }
    }

    /// <summary>Tested while the second banner slides in, before and after it covers most of the first one.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(12, 1)]
    public void PressOpensVisibleOffer(int framesOfSlide, int expected)
    {
        var packs = AssetPaths.SpecialOfferData.Get()!.Packs;
        // All offers are open, so the banner has several to switch between.
        DataAccountPlayer.PlayerSpecialOffer = new PlayerSpecialOffer { OpeningTimes = packs.ToDictionary(pack => pack.Id, _ => 1_000_000L) };
        EnterHub();
        // The second banner becomes active when its slide begins. The frames of each case are
        // counted from this moment.
        _world.StepUntil(() => Find<OfferSlide>("neighbour").IsActive);
        _world.Step(framesOfSlide);
        // The press goes to the strip that holds both banners, so the strip has to work out which
        // of them is visible. After 2 frames it is still the first pack, after 12 frames the
        // second.
        ClickButton("strip");
        Assert.Equal(packs[expected].GetName(), Panels.GetCurrentPanel()!.Object.Child("page/text/packName")!.Get<Text>()!.Content, ignoreCase: true);
    }

    /// <summary>The offer doesn't open if the player has left the home screen in the meantime.</summary>
    [Theory]
    [InlineData(false, HeroWeaponOffer)]
    [InlineData(true, ShopScreen)]
    public void NewOfferOpensOnHomeScreenOnly(bool hasLeftHome, PanelType expected)
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        PlayerDataBlock.Of(PlayerDataType.HERO_WEAPON_OFFER)!.Install(new PlayerHeroWeaponOffer { StartTimes = { [0] = 1_000_000 } });
        EnterHub();
        ClickButton("shop");
        ClickButton("backButton");
        // ClickButton has let 30 frames pass since the return. The player leaves again at this
        // point, and the 90 frames below must not put the offer over the shop.
        if (hasLeftHome) ClickButton("shop");
        _world.Step(90);
        Assert.Equal(expected, Panels.CurrentPanel);
    }

    /// <summary>For other players, the land is hidden on the world map.</summary>
    [Theory]
    [InlineData(110209, MainScreen)]
    [InlineData(110210, RudevavLandBannerPopup)]
    public void NewHeroLandIsAnnouncedIfUnlocked(int wonStage, PanelType expected)
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_RUDEVAV_TRAINING] = new EventRun
        {
            StartTime = 1_000_000, EndTime = 1_001_000, DataId = 6
        };
        DataAccountPlayer.ServerFeatureManager.ServerFeatures = [new ServerFeature
        {
            FeatureId = FeatureType.HERO_LAND_RUDEVAV, State = ServerFeatureState.OPEN
        }];
        // The event runs and the feature is open in both cases. Winning stage 2–10 is what makes
        // the difference, and 2–9 isn't enough.
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [wonStage] = 7 } };
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        EnterHub();
        HomePopups.ShowStartPopups();
        Assert.Equal(expected, Panels.CurrentPanel);
    }

    /// <summary>After the tutorial, the game starts with the banner of the most important event.</summary>
    [Theory]
    [InlineData(TutorialManagerNew.CompletedStep, 110310, EventTrialBossBannerPopup)]
    [InlineData(TutorialManagerNew.CompletedStep, 110509, FrozenLandBannerPopup)]
    [InlineData(TutorialManagerNew.EquipStep, 110510, MainScreen)]
    public void MostImportantEventIsAnnouncedAtStart(int step, int wonStage, PanelType expected)
    {
        foreach (var type in (ReadOnlySpan<GameEventType>)[GameEventType.EVENT_BOSS_TRIAL, GameEventType.EVENT_FROZEN_LAND])
            DataAccountPlayer.PlayerEventTimes.Runs[type] = new EventRun { StartTime = 1_000_000, EndTime = 1_001_000 };
        LiveEvents.FrozenLand.TypedProgress = new PlayerLand();
        // Both events run in all cases. With stage 3–10 won, the boss trial is announced first.
        // With 5–9 alone, the boss trial is still locked, and the frozen land takes its place.
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [110104] = 7, [wonStage] = 7 } };
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = step;
        AddPlaceholderPanels();
        EnterHub();
        HomePopups.ShowStartPopups();
        Assert.Equal(expected, Panels.CurrentPanel);
        if (expected == MainScreen) return;
        // On the second start of a day, this banner isn't shown again.
        Panels.CloseCurrent();
        _world.Step(30);
        HomePopups.ShowStartPopups();
        // Names no panel, because the banner of the other event may come next.
        Assert.NotEqual(expected, Panels.CurrentPanel);
    }

    [Theory]
    [InlineData(ResourceType.Hero, 1, 1, ReceiveHeroPopup)]
    [InlineData(ResourceType.HeroExp, 0, 400, SkillUnlocked)]
    [InlineData(ResourceType.Money, (int)MoneyType.VipPoint, 700, VipLevelUp)]
    public void PendingAnnouncementsSurviveRestart(ResourceType type, int id, int amount, PanelType expected)
    {
        // The reward arrives before a hub exists, so its announcement has to wait.
        ResourcesUtil.Instance.AddResource(type, id, amount);
        // Imitates a restart: the popups and the loaded local data are both thrown away. An
        // announcement can only appear below if it was saved.
        PopupManager.Instance.Object.DestroyNow();
        PlayerLocalData.Unload();
        EnterHub();
        HomePopups.ShowStartPopups();
        _world.Step(60);
        // Hero experience shows the level popup first if it is received in the hub. After a
        // restart, the unlocked skill is the first announcement.
        Assert.Equal(expected, Panels.CurrentPanel);
        Panels.CloseCurrent();
        // A shown announcement has to be removed from what was saved. Otherwise it would come back
        // at each start.
        HomePopups.ShowStartPopups();
        _world.Step(2);
        Assert.Equal(MainScreen, Panels.CurrentPanel);
    }

    [Fact]
    public void CurrencyCounterOpensItsShopTab()
    {
        EnterHub();
        // The gold counter leads to the daily bundles and not to a currency tab. From the second
        // round on, the shop is already open, and the click has to change its tab.
        foreach (var (counter, shopTab) in ((string, ShopTab)[])[("stamina", ShopTab.CURRENCY_STAMINA),
            ("gold", ShopTab.BUNDLES_DAILY), ("gem", ShopTab.CURRENCY_GEM)])
        {
            // Each counter has a button with this name, so it is reached through its counter.
            FindAll<MoneyCounter>().Single(money => money.Name == counter).Object.Child("addButton")!.Get<Button>()!.Click();
            _world.Step(5);
            Assert.Equal(shopTab, Panels.GetOrCreatePanelAs<ModuleUIShop>(ShopScreen)!.CurrentShopTab);
            Assert.NotEmpty(FindAll<ShopPackCell>());
        }
        // The shop was requested three times but opened once, so a single step back has to reach
        // the home screen.
        ClickButton("backButton");
        Assert.Equal(MainScreen, Panels.CurrentPanel);
    }

    /// <summary>In the forge, a paid reroll may still be waiting for the player's choice.</summary>
    [Fact]
    public void StoneShopReturnsToPreviousScreen()
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_WEEKLY_SHOP] = new EventRun
        {
            StartTime = 1_000_000, EndTime = 1_001_000, DataId = 1
        };
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { QuestMasks = { [120205] = 7 } };
        EnterHub();
        MainMenuCanvas.Open(MailScreen);
        // Shows the counters of another layout, among them the one for stones, while the mail
        // screen stays open.
        MainMenuCanvas.ShowMoney(TopBarLayout.Bonuses);
        FindAll<MoneyCounter>().Single(money => money.Money == MoneyType.PuriStone).Object.Child("addButton")!.Get<Button>()!.Click();
        Assert.Equal(WeeklyShop, Panels.CurrentPanel);
        Panels.CloseCurrent();
        // Closing the shop has to return to the screen below it, not to the home screen.
        Assert.Equal(MailScreen, Panels.CurrentPanel);
    }

    /// <summary>The shop shows an additional currency.</summary>
    [Fact]
    public void ScreenWithoutOwnCurrenciesShowsDefaultCounters()
    {
        EnterHub();
        MainMenuCanvas.Open(MailScreen);
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        _world.Step(30);
        ClickButton("backButton");
        Assert.Equal(MailScreen, Panels.CurrentPanel);
        // The order matters too. A fourth name would be a counter that the shop left behind.
        Assert.Equal(["gold", "gem", "stamina"], FindAll<MoneyCounter>().Where(money => money.IsActive).Select(money => money.Name));
    }

    [Fact]
    public void VipLevelRaisesTicketLimitAtOnce()
    {
        DataAccountPlayer.PlayerBasicInfo!.Money[MoneyType.PVPTicket] = 5;
        EnterHub();
        var label = FindAll<MoneyCounter>().Single(money => money.Money == MoneyType.PVPTicket).Object.Child("label")!.Get<Text>()!;
        Assert.Equal("5/5", label.Content);
        // The points raise the VIP level, and with it the limit from 5 to 6. The player still has
        // five tickets, and the label has to change in the same call.
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.VipPoint, 600));
        Assert.Equal("5/6", label.Content);
    }

    /// <summary>A long amount must not run into the currency icon.</summary>
    [Fact]
    public void LargestAmountsFitIntoCounters()
    {
        EnterHub();
        foreach (var (money, amount) in ((MoneyType, long)[])[(MoneyType.Gold, 9_876_540_000), (MoneyType.Gem, 9_876_540_000), (MoneyType.Stamina, 9_999)])
            DataAccountPlayer.PlayerBasicInfo!.SetMoney(money, amount);
        _world.Step(2);
        // Inactive counters are left out, as their texts have no current layout.
        var texts = FindAll<MoneyCounter>().Where(money => money.IsActive).Select(money => money.Object.Child("label")!.Get<Text>()!).ToList();
        // Makes sure that the check below has something to test: it would pass for an empty list.
        Assert.Equal(3, texts.Count);
        Assert.All(texts, text => Assert.True(text.Layout.Size.X <= text.Rect.Size.X, $"{text.Content} takes {text.Layout.Size.X}"));
    }

    [Fact]
    public void ShopOpenedFromPopupHasBackButton()
    {
        EnterHub();
        ClickButton("vip");
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
        // The shop replaces the player bar with the back button, even though it was opened from a
        // popup and not from the home screen.
        Assert.Equal((true, false), AreBackButtonAndPlayerBarVisible());
        ClickButton("backButton");
        Assert.Equal((false, true), AreBackButtonAndPlayerBarVisible());
        // Back in the popup, the top bar has to lie below it again. A different order would leave
        // the bar usable above the open popup.
        Assert.Equal(["topBar", "vip"], FindTopmostElements(Panels.Transform));
        Panels.CloseCurrent();
        Assert.Equal((false, true), AreBackButtonAndPlayerBarVisible());

        static (bool, bool) AreBackButtonAndPlayerBarVisible() =>
            (Find<Button>("backButton").Object.IsActive, Find<ModuleItemPlayerBar>("playerBar").Object.IsActive);
    }

    [Fact]
    public void EmptyEquipmentSlotFiltersBag()
    {
        DataAccountPlayer.PlayerInventory = new PlayerInventory { Equipments = [new EquipmentPiece { UId = 2, Id = 1002 }] };
        EnterHub();
        ClickButton("equipment");
        // The helmet slot is empty. The click stays on the screen and filters the bag by that
        // slot, so the weapon is no longer among the targets; the click on the weapon slot brings
        // it back.
        ClickButton("helm");
        Assert.Equal(EquipmentScreen, Panels.CurrentPanel);
        var bag = (ModuleUIEquipment)Panels.GetCurrentPanel()!;
        Assert.Null(bag.FindTutorialTarget("weapon"));
        ClickButton("weapon");
        Assert.NotNull(bag.FindTutorialTarget("weapon"));
    }

    [Fact]
    public void OpenedChestDisappearsFromBag()
    {
        DataAccountPlayer.PlayerInventory = new PlayerInventory { ChestItems = { [5] = 2 } };
        EnterHub();
        ClickButton("equipment");
        // Uses the tab's number as an index, which relies on the tabs being the first toggles in
        // the scene and in the order of the enum.
        FindAll<Toggle>()[(int)InventoryTab.Consumable].On = true;
        Assert.Equal(2, CountChests());
        ResourcesUtil.Instance.RemoveResource(ResourceType.ChestItem, 5, 1);
        Assert.Equal(1, CountChests());
        ResourcesUtil.Instance.RemoveResource(ResourceType.ChestItem, 5, 1);
        Assert.Equal(0, CountChests());

        // Adds up the amounts of all entries that are resources. Gear and empty cells count as
        // zero, so the sum is the number of chests shown.
        long CountChests()
        {
            _world.Step(2);
            return FindAll<InventoryCell>().Sum(cell => (cell.Entry as Resource)?.Value ?? 0);
        }
    }

    [Fact]
    public void CurrencyButtonIsDisabledDuringTutorial()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.NextStageStep;
        EnterHub();
        var addButton = FindAll<MoneyCounter>().Single(money => money.Name == "gold").Object.Child("addButton")!.Get<Button>()!;
        // Calls the handlers directly, so the test shows that they look at the tutorial step
        // themselves.
        addButton.Clicked.Notify(addButton);
        Assert.Equal(MainScreen, Panels.CurrentPanel);
        DataAccountPlayer.PlayerBasicInfo.TutorialStep = TutorialManagerNew.CompletedStep;
        // The same button works as soon as the tutorial is completed. The step is read at the
        // click and not when the counter is created.
        addButton.Clicked.Notify(addButton);
        Assert.Equal(ShopScreen, Panels.CurrentPanel);
    }

    /// <summary>The figure can preview a costume. When the hero changes, the speech bubble of the previous one disappears.</summary>
    [Fact]
    public void HeroFigureCanShowOtherHeroOrCostume()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        EnterHub();
        var figure = FindAll<ModuleItemCharacter>().Single();
        var skeleton = figure.Object.Child("heroObj")!.Get<Skeleton>()!;
        var (originalGlow, bubble) = (skeleton.Glow, figure.Object.Child("bubbleBar")!);
        figure.Init(0, previewHero: new PlayerHero(0) { CostumeId = 100 });
        Assert.NotEqual(originalGlow, skeleton.Glow);
        // Waits for a speech bubble, so that the change of hero has something to remove.
        _world.StepUntil(() => bubble.ActiveSelf);

        figure.SwitchHero(1);
        // Checked without a Step: skeleton, glow and bubble have to change together in one call.
        // The glow goes back to its first value, so nothing of the costume remains.
        Assert.Equal((World.Assets.Get<SkeletonData>("rezidu"), originalGlow, false), (skeleton.Data, skeleton.Glow, bubble.ActiveSelf));
        // Removing the bubble must not end the speech for good. The new hero has to speak as well.
        _world.StepUntil(() => bubble.ActiveSelf);
    }

    /// <summary>The hero appears once the pass data has loaded. With the premium pass, he stands in a spotlight.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PremiumPassPutsHeroInSpotlight(bool isPremium)
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_DERA_ZUDUDED_PASS] = new EventRun { StartTime = 1_000_000, EndTime = 1_001_000 };
        EnterHub();
        _world.Step(30);
        var hero = FindAll<ModuleItemCharacter>().Single();
        // The event runs but its progress is missing. The hero's place depends on the pass, so he
        // stays hidden until it is known.
        Assert.False(hero.IsActive);

        LiveEvents.DeraZududedPass.TypedProgress = new PlayerDeraZududedPass { IsPremiumBought = isPremium };
        _world.Step(2);
        var canvas = MainMenuCanvas.Instance!;
        Assert.Equal((true, isPremium), (hero.IsActive, canvas.PosShowPlayer2.Object.IsActive));
        Assert.Equal((isPremium ? canvas.PosShowPlayer2 : canvas.PosShowPlayer).AnchoredPosition, hero.Rect.AnchoredPosition);
        ClickButton("shop");
        // The spotlight belongs to the home screen and has to disappear with it.
        Assert.False(canvas.PosShowPlayer2.Object.IsActive);
    }

    /// <summary>The button is visible while the event runs, and shows whether today's box was opened.</summary>
    [Fact]
    public void SecretBoxButtonShowsDailyState()
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_SECRET_BOX] = new EventRun { StartTime = 1_000_000, EndTime = 1_001_000 };
        var box = LiveEvents.SecretBox.TypedProgress = new PlayerEventSecretBox();
        EnterHub();
        _world.Step();
        // The first value means that a box is waiting, the second that today's box was opened.
        Assert.Equal((true, false), GetBoxState());
        // The main hero changes while another panel covers the hero and the box.
        MainMenuCanvas.Open(PlayerProfile);
        AccountSignals.MainHeroChanged.Post();
        _world.Step(2);
        Assert.Equal((true, false), GetBoxState());
        box.MarkClaimed();
        // The progress changes first and the signal follows, since the button reads the progress
        // when the signal arrives.
        LiveEventSignals.SecretBoxOpened.Post();
        Assert.Equal((false, true), GetBoxState());

        GameManager.SetServerTime(1_001_000);
        // The signal makes the button update at once. The event is over by now, so neither state
        // may be shown, although the box was claimed.
        LiveEventSignals.SecretBoxOpened.Post();
        Assert.Equal((false, false), GetBoxState());
        ClickButton("shop");
        ClickButton("backButton");
        // Returning to the home screen updates the button again, which must not bring the ended
        // event back.
        Assert.Equal((false, false), GetBoxState());

        static (bool, bool) GetBoxState()
        {
            var button = Find<Button>("buttonSecretBox").Object;
            return (button.Child("waiting")!.IsActive, button.Child("claimed")!.IsActive);
        }
    }

    /// <summary>New items keep their badge until the player views them or leaves their tab.</summary>
    [Fact]
    public void NewItemsHaveBadgesUntilSeen()
    {
        DataAccountPlayer.PlayerInventory = new PlayerInventory();
        // Kept in variables, because the same resources are used below to ask for their badges.
        var (chest, rune) = (new Resource(ResourceType.ChestItem, 5, 1), new Resource(ResourceType.Rune, 12, 1));
        EnterHub();
        Assert.Equal((false, false), (HasBadge("equipment"), HasBadge("heroes")));
        ResourcesUtil.Instance.AddFullReward(new FullReward
        {
            Resources = [rune, chest, chest, new Resource(ResourceType.Costume, 100, 1)], Equipment = [new EquipmentPiece { Id = 1005, UId = 7 }],
        });
        _world.Step(40);
        Assert.Equal((true, true), (HasBadge("equipment"), HasBadge("heroes")));

        ClickButton("equipment");
        // The filter leaves the active toggles that belong to a group, which are the tabs of the
        // bag. Their order has to match the enum.
        FindAll<Toggle>().Where(toggle => toggle.Group != null && toggle.IsActive).ElementAt((int)InventoryTab.Consumable).On = true;
        _world.Step(2);
        // The player has left the gear tab, so its badges are gone. Rune and chest haven't been
        // viewed yet and keep theirs.
        Assert.Equal((false, true, true),
            (NewItemBadges.HasRedDots(InventoryTab.Equipment), NewItemBadges.NeedsRedDot(rune), NewItemBadges.NeedsRedDot(chest)));
        // Both chests share one cell, so Single finds it. The click counts as viewing the item.
        FindAll<InventoryCell>().Single(cell => cell.IsActive && cell.Entry?.GetResourceType() == ResourceType.ChestItem).Object.Get<Button>()!.Click();
        Assert.False(NewItemBadges.NeedsRedDot(chest));

        static bool HasBadge(string button) => Find<FeatureButton>(button).Object.Child("badge")!.ActiveSelf;
    }

    /// <summary>The player is asked once to confirm the language of the device.</summary>
    [Fact]
    public void LanguageIsConfirmedOnFirstStart()
    {
        World.Device.Settings.Set("IsSelectedLanguage", 0);
        // The constructor has already chosen a language. The setting is therefore cleared and read
        // again, as on the first start.
        LanguageManager.Instance.InitLanguage();
        EnterHub();
        ModuleUISelectLanguage.OpenOnFirstStart();
        _world.Step(30);
        Assert.Equal(SelectLanguage, Panels.CurrentPanel);
        ClickButton("okButton");
        Assert.False(LanguageManager.Instance.NeedsConfirmation);
    }

    /// <summary>A hero says a line every ten seconds, even if the hero changed several times before.</summary>
    [Fact]
    public void HeroSpeechIntervalIsIndependentOfHeroChanges()
    {
        DataAccountPlayer.PlayerBasicInfo!.TutorialStep = TutorialManagerNew.CompletedStep;
        EnterHub();
        var hero = FindAll<ModuleItemCharacter>().Single();
        // Three changes of hero, each with time to start speaking. If an earlier timer kept
        // running, the lines would come more often than expected.
        for (var id = 0; id < 3; id++)
        {
            hero.SwitchHero(id);
            _world.Step(60);
        }
        var speechText = hero.Object.GetInChildren<Text>(includeInactive: true)!;
        // Starts with the line that is already there, which explains the 1 in the expected count.
        var lines = new HashSet<string> { speechText.Content };
        // Twenty seconds at 60 frames per second, enough for two intervals of ten seconds. Each
        // frame is checked, so no line is missed.
        for (var frame = 0; frame < 20 * 60; frame++)
        {
            _world.Step();
            lines.Add(speechText.Content);
        }
        // A set doesn't count repeated lines, so this relies on the hero not saying one of these
        // lines again within the twenty seconds.
        Assert.Equal(1 + 2, lines.Count);
    }

    [Fact]
    public void EveryHeroHasSpeechLinesInAllLanguages()
    {
        foreach (var language in LanguageManager.Instance.LanguageOrder)
        {
            LanguageManager.Instance.SetLanguage(language);
            for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++)
                for (var draw = 0; draw < 200; draw++)
                    Assert.NotEqual("", HeroSpeechLines.NextLine(hero, 10));
        }
    }

    /// <summary>Names of the two topmost active elements of the canvas.</summary>
    private static string[] FindTopmostElements(Transform canvas) =>
        [.. Enumerable.Range(0, canvas.ChildCount).Select(i => canvas.Child(i).Object).Where(child => child.IsActive).Select(child => child.Name).TakeLast(2)];

    /// <summary>
    /// Builds the quest from a table row, the same form in which quest data is read. The id is 1
    /// for all of these quests, so type and target are what tell them apart.
    /// </summary>
    private static BaseQuestData CreateQuest(string type, int target = 0) =>
        new([new SheetRow(new Columns("test", 1, ["id", "type", "target_id"]), ["1", type, $"{target}"], 2)]);

    /// <summary>Gives every panel without a template a placeholder, so that its button works.</summary>
    private static void AddPlaceholderPanels() => World.Assets.TextOverride = file =>
        file.StartsWith("ui/main_panel/") && !File.Exists(Path.Combine(TestWorld.ContentFolder, file))
            ? "<use template=\"ui/main_panel/placeholder\" />"
            : null;

    /// <summary>
    /// Loads the hub as after a start or a battle. Account data, pending requests and events have
    /// to be set before, as the hub reads them while it loads. A second call in the same test
    /// counts as a new visit.
    /// </summary>
    private void EnterHub()
    {
        World.Scenes.Load(nameof(SceneName.SceneDemo));
        SceneManager.Instance.CurrentScene = SceneName.SceneDemo;
        _world.StepUntil(() => HubScene.Instance is not null);
        // The buttons slide in after the hero.
        _world.Step(30);
        // Buttons without a panel template are inactive, but their rules are tested all the same.
        foreach (var button in FindAll<ActiveIfPanelExists>()) button.Object.ActiveSelf = true;
    }

    /// <summary>
    /// Activates the button, clicks it and lets 30 frames pass, so that a new panel can open.
    /// Because of the activation, a click proves nothing about visibility; tests check that
    /// beforehand. Tests that need the first frames after a click call Click themselves.
    /// </summary>
    private void ClickButton(string name)
    {
        var button = Find<Button>(name);
        button.Object.ActiveSelf = true;
        button.Click();
        _world.Step(30);
    }

    private void PressKeys(params ReadOnlySpan<Key> keys)
    {
        // Each key is released before the next one is pressed, so a repeated key counts as two
        // presses.
        foreach (var key in keys) _world.Press(key, 1, framesAfterRelease: 1);
    }

    /// <summary>
    /// Throws if the scene has no component of this type with the name, or more than one, hidden
    /// ones included. A new object that reuses a name can therefore break tests that never touch
    /// it.
    /// </summary>
    private static T Find<T>(string name) where T : SceneComponent => FindAll<T>().Single(component => component.Name == name);

    /// <summary>
    /// Collects from all roots of the current scene, inactive objects included. Callers that mean
    /// visible components have to filter by IsActive.
    /// </summary>
    private static List<T> FindAll<T>() where T : SceneComponent
    {
        var found = new List<T>();
        foreach (var root in World.Scenes.Current.Roots) root.GetAllInChildren(found, includeInactive: true);
        return found;
    }
}
