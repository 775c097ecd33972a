/*
 * Plays campaign battles end to end in a simulated game world and checks what the player would
 * see, hear and be able to do. A typical test prepares account data or battle parameters, loads
 * the gameplay scene, steps frames until the fight runs and the hero can be controlled, then acts
 * through key presses or direct calls and asserts. Preparation comes before the load, and frames
 * advance only through the world object. Battle and Hero look up the live objects on each use, so
 * they are meaningful only while a battle is loaded. Helpers at the end kill heroes, clear arenas,
 * press the jump key and start a stage with one enemy.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class CampaignBattleTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, including each InlineData row,
    /// so each case starts with its own world.
    /// </summary>
    private readonly GameWorld _world = new();

    /// <summary>
    /// Looked up again on each access, so after another scene load it refers to the new battle. The
    /// cast lets null through and the exclamation mark only silences the compiler, so using it
    /// without a battle fails at the first member access.
    /// </summary>
    private static ManagerPVEMode Battle => (ManagerPVEMode)ManagerModeBase.Instance!;

    /// <summary>
    /// The current hero can change when one dies or is switched. A second read may therefore return
    /// another hero, which KillAllHeroes relies on. Keep a local copy if a test has to follow one
    /// particular hero.
    /// </summary>
    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    /// <summary>
    /// xUnit calls this after each test case, also after a failed assertion, so a failure doesn't
    /// leave the world open.
    /// </summary>
    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The test presses and closes nothing after the deaths. The tutorial step in the account data
    /// is what makes the revive happen by itself.
    /// </summary>
    [Fact]
    public void BeginnerIsRevivedAutomatically()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.FirstStageStep };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);

        KillAllHeroes();
        Assert.True(Battle.IsFightInactive);
        // Waiting for the popup first proves that it was shown at all. Waiting only for the fight
        // to resume would also pass if the heroes were revived without it.
        _world.StepUntil(() => MainMenuCanvas.Instance!.Panels.CurrentPanel == PanelType.RevivePopup);
        _world.StepUntil(() => !Battle.IsFightInactive);
        _world.StepUntil(() => Hero.State.IsControlled);
        // A fraction of 1 means that the hero returns with full health. The other two values show
        // that the popup left neither a pause nor an open panel behind.
        Assert.Equal((1, false, PanelType.None),
            (Hero.Stats.Health.Fraction, GameApp.IsPaused, MainMenuCanvas.Instance!.Panels.CurrentPanel));
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>During the tutorial, players can change their controls and restart, but not leave their first battles.</summary>
    [Fact]
    public void BeginnerCanRestartButNotLeave()
    {
        // Set before the scene loads, so that the battle already starts as a tutorial battle.
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.FirstStageStep };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        Battle.PauseGame();
        // No frame is stepped after PauseGame, so the pause menu has to be the current panel as
        // soon as the call returns.
        var buttons = MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Object.Child("ways/buttons")!;
        Assert.Equal((true, true, false),
            (buttons.Child("retryButton")!.ActiveSelf, buttons.Child("layoutButton")!.ActiveSelf, buttons.Child("homeButton")!.ActiveSelf));
    }

    /// <summary>A pause stops the sounds of the fight, but not that of the pause menu, which opens in the same frame.</summary>
    [Fact]
    public void PauseMenuOpensWithSound()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // A separate source on the battle's own object represents the sounds of the fight. The
        // sound of the menu is checked on the SoundManager's source instead, so the two can't be
        // confused.
        var fightSound = Battle.Object.Add<SoundSource>();
        fightSound.PlayOnce(World.Assets.Get<SoundClip>("ui/victory"));
        // These frames let the clip start before the pause. The two after the pause let both
        // sources react to it.
        _world.Step(2);
        Battle.PauseGame();
        _world.Step(2);
        // The first value is the fight's source, which must be silent, and the second the menu's,
        // which must still play. Stopping all sources alike would give (false, false).
        Assert.Equal((false, true), (fightSound.IsPlaying, SoundManager.Instance.Object.Get<SoundSource>()!.IsPlaying));
    }

    /// <summary>A click beside the visible buttons is an attack.</summary>
    [Fact]
    public void InvisibleButtonsCannotBePressed()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        _world.Step(60);
        var buttons = new List<Button>();
        World.Scenes.FindAll(buttons);
        // Without this check, the next one would also pass if no buttons were found or none could
        // be pressed.
        Assert.Contains(buttons, button => button.IsPressable);
        // An alpha of 0 makes a button invisible, but doesn't by itself stop it from taking a
        // click that was meant as an attack.
        Assert.DoesNotContain(buttons, button => button.IsPressable && button.Rect.Alpha == 0);
    }

    /// <summary>The movement and jump keys also navigate menus. During a fight, they must not reach any button.</summary>
    [Theory]
    [InlineData(Key.Right, Key.Space)]
    [InlineData(Key.PadRight, Key.PadSouth)]
    public void MovementKeysClickNoButtons(Key walkKey, Key jumpKey)
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // A toast with rewards appears over the fight.
        PopupManager.Instance.OpenToastRewards([new Resource(ResourceType.Money, (int)MoneyType.Gold, 9)], 9);
        _world.Step(30);
        // If the keys reached the menus, the walk key could put the focus on a button and the jump
        // key could then click it. The short release after each press makes the two walk presses
        // separate ones.
        foreach (var key in (ReadOnlySpan<Key>)[walkKey, walkKey, jumpKey]) _world.Press(key, 3, framesAfterRelease: 3);
        // A visible focus would show that navigation took place even if nothing was clicked. A
        // pause or an open panel would show that a button was clicked.
        Assert.Equal((false, false, PanelType.None),
            (World.Pointers.Focus.IsVisible, GameApp.IsPaused, MainMenuCanvas.Instance!.Panels.CurrentPanel));
    }

    /// <summary>
    /// The label follows the device used last, not the key pressed: J on the keyboard leads to the
    /// Enter sign, the west button of a gamepad to Start.
    /// </summary>
    [Theory]
    [InlineData(Key.J, "↵")]
    [InlineData(Key.PadWest, "Start")]
    public void ContinueButtonAfterBossShowsItsKey(Key pressedKey, string expectedLabel)
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // The state after a boss is set up by hand, by disabling the HUD component and showing its
        // button, so no boss has to be beaten.
        var hud = World.Scenes.Find<ControlUIPVE>()!;
        var continueButton = hud.Object.Child("goOnButton")!;
        (hud.Enabled, continueButton.ActiveSelf) = (false, true);
        _world.Press(pressedKey, 3, framesAfterRelease: 120);
        var keyHint = continueButton.Child("key/cap")!;
        // Inactive children are included so that a hidden hint still yields its text. The
        // comparison then fails with both values instead of a null reference.
        Assert.Equal((true, expectedLabel), (keyHint.ActiveSelf, keyHint.GetInChildren<Text>(includeInactive: true)!.Content));
    }

    /// <summary>Gamepad players need neither keyboard nor mouse for auto-play and pause.</summary>
    [Fact]
    public void GamepadControlsAutoPlayAndPause()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        var states = new List<(bool Attack, bool Skill, bool IsPaused)>();
        // The right stick toggles auto-attack, the left stick toggles auto-skill and Start toggles
        // the pause. Each key occurs twice, so that switching off is covered as well.
        foreach (var key in (ReadOnlySpan<Key>)[Key.PadRightStick, Key.PadLeftStick, Key.PadStart, Key.PadStart, Key.PadRightStick, Key.PadLeftStick])
        {
            _world.Press(key, 3, framesAfterRelease: 40);
            states.Add((GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn, GameApp.IsPaused));
        }
        // One entry for each key, in the same order. For example, the third key pauses with both
        // switches on, and the fourth resumes with both still on, so a pause must not reset them.
        Assert.Equal([(true, false, false), (true, true, false), (true, true, true), (true, true, false), (false, true, false), (false, false, false)], states);
    }

    /// <summary>Some battles begin in the last arena. The view would otherwise first race through the whole map.</summary>
    [Fact]
    public void CameraStartsAtHeroesInLastArena()
    {
        StageLauncher.StartStage(110110, [0, 1], startsAtLastArena: true);
        // Waits for the mode to exist while its fight is still inactive. The camera has to be
        // right at this early moment, since waiting for the fight would give it time to travel
        // there.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: true });
        Assert.True(World.Painter.MainCamera!.View.Contains(Hero.Middle));
    }

    /// <summary>The camera follows the hero, although enemies remain in earlier arenas.</summary>
    [Fact]
    public void LastArenaClosesAfterHeroPassedOpenOnes()
    {
        new LandStage(Land.Campaign, 210407).SelectForBattle(battleId: 0);
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // The hero is put on the ground 3 units inside the left edge of each arena and moves on as
        // soon as that arena has started. No enemy is killed, so the earlier arenas stay
        // uncleared.
        foreach (var zone in Battle.Arenas)
        {
            Hero.SetPosition(new Vector3(Battle.Map.GroundAt(zone.Arena.Left + 3), 0));
            _world.StepUntil(() => zone.IsStarted);
        }
        // One more frame after the last arena has started, in which it can close and the camera
        // can take over its range.
        _world.Step();
        var arena = Battle.Arenas[^1].Arena;
        // The first value confirms the premise that enemies remain behind. Without it, the test
        // could pass in the ordinary case of cleared arenas.
        Assert.Equal((false, true), (Battle.Arenas[0].IsCleared, arena.IsClosed));
        // The range in which the camera may focus has to include the middle of the last arena. A
        // range still held back by the uncleared arenas would end to the left of it.
        Assert.InRange(arena.Middle, World.Scenes.Find<CameraRig>()!.FocusRange!.Value.Left, World.Scenes.Find<CameraRig>()!.FocusRange!.Value.Right);
    }

    /// <summary>
    /// The tutorial step is needed here because it revives the heroes without any input, so the
    /// battle can go on to its victory although the test never touches the revive popup.
    /// </summary>
    [Fact]
    public void DeathTogetherWithLastEnemyIsVictoryAfterRevive()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { TutorialStep = TutorialManagerNew.FirstStageStep };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // KillAllHeroes steps no frames, so the heroes are already dead when ClearAllArenas
        // starts. The frames that it steps also give the revive time to happen.
        KillAllHeroes();
        ClearAllArenas();
        _world.StepUntil(() => Battle.HasWon);
    }

    /// <summary>No revive is offered when there are no enemies left.</summary>
    [Fact]
    public void DeathJustBeforeLastEnemyIsVictory()
    {
        StartStageWithOneEnemy();
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // Slightly above the position of the arena, so that the hero drops onto the ground instead
        // of starting inside it.
        Hero.SetPosition(Battle.Arenas[0].Transform.Position + new Vector3(0, 0.1f, 0));
        // The enemy appears only some time after the hero has entered the arena. Waiting for it
        // ensures that it is still alive when the hero dies.
        _world.StepUntil(() => Battle.Enemies.Count == 1);
        KillAllHeroes();
        // Five frames separate the two deaths, so the defeat has been noticed before the enemy
        // dies, but the revive popup must not have opened yet.
        _world.Step(5);
        Battle.Enemies[0].OnDead(default);
        _world.StepUntil(() => GameApp.IsPaused);
        // The pause of the ended battle must come from a victory, and no panel may be open, in
        // particular not the revive popup.
        Assert.Equal((true, PanelType.None), (Battle.HasWon, MainMenuCanvas.Instance!.Panels.CurrentPanel));
    }

    [Fact]
    public void DefeatShowsResultAndCanBeLeft()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // The screen edges are only red while the hero is alive.
        var lowHealthWarning = World.Scenes.Find<ControlUIPVE>()!.Object.Child("bloodHurtLower")!;
        // A tenth of the health is low enough for the warning, which has to appear at once,
        // without a step.
        Hero.Stats.Health.SetFraction(0.1f);
        Assert.True(lowHealthWarning.ActiveSelf);
        KillAllHeroes();
        Assert.False(lowHealthWarning.ActiveSelf);
        var panels = MainMenuCanvas.Instance!.Panels;
        _world.StepUntil(() => panels.CurrentPanel == PanelType.RevivePopup);
        // Closing the popup without reviving declines the offer, so the battle stays lost.
        panels.GetCurrentPanel()!.Close();
        Assert.True(Battle.IsFightInactive);
        // Without a server, the result has to be opened here.
        ((StageResultScreen)panels.OpenInPlace(PanelType.BattleResultPopup)!).ShowLose((ManagerPVEMode)Battle);
        // The result has to stay open for these frames by itself. Only closing it may lead back to
        // the hub.
        _world.Step(120);
        Assert.Equal(PanelType.BattleResultPopup, panels.CurrentPanel);
        panels.GetCurrentPanel()!.Close();
        _world.StepUntil(() => HubScene.Instance is not null);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>The revive popup opens while the player still presses movement and jump keys.</summary>
    [Fact]
    public void MovementKeysDoNotDeclineRevive()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        KillAllHeroes();
        // Held rather than pressed, so the key is already down at the moment the popup opens.
        _world.Input.Hold(Key.Right);
        var panels = MainMenuCanvas.Instance!.Panels;
        _world.StepUntil(() => panels.CurrentPanel == PanelType.RevivePopup);
        // Ten presses of about ten frames each cover the first 100 frames or so of the popup.
        PressJumpKey(10);
        Assert.Equal(PanelType.RevivePopup, panels.CurrentPanel);
    }

    /// <summary>The player should see the result first.</summary>
    [Fact]
    public void MovementKeysDoNotSkipBattleResult()
    {
        (DataAccountPlayer.PlayerBasicInfo, DataAccountPlayer.PlayerCampaign) = (new PlayerBasicInfo(), new PlayerCampaign());
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        _world.Input.Hold(Key.Right);
        // Ends the battle directly, since only the result screen matters here. The walk key stays
        // held across the change from fight to result.
        Battle.Finish(isWin: true);
        _world.StepUntil(() => GameApp.IsPaused);
        var result = MainMenuCanvas.Open<StageResultScreen>(PanelType.BattleResultPopup)!;
        result.ShowWin(Battle, isFirstWin: true, new FullReward());
        var clickCount = 0;
        result.Object.Child("buttons/nextButton")!.Get<Button>()!.Clicked.Add(_ => clickCount++);
        // Thirty presses take about 300 frames, enough for the buttons to become usable while the
        // player is still jumping.
        PressJumpKey(30);
        // The buttons must be interactable in the end. Otherwise a count of 0 would only show that
        // they were still locked, not that the jump key leaves them alone.
        Assert.Equal((true, 0), (result.Object.Child("buttons")!.Get<UiGroup>()!.Interactable, clickCount));
    }

    /// <summary>
    /// The gamepad's jump button also clicks golden buttons. It must not do so before the player's contribution has
    /// been counted up.
    /// </summary>
    [Fact]
    public void JumpKeyDoesNotSkipGuildWarResult()
    {
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0)] };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        var result = MainMenuCanvas.Open<ModuleUIGuildWarBattleResult>(PanelType.GuildWarBattleResult)!;
        result.Show(stage: 1, new GuildWarBattleResponse { LogicCode = LogicCode.GUILD_NOT_FOUND });
        var clickCount = 0;
        result.Object.Child("backButton")!.Get<Button>()!.Clicked.Add(_ => clickCount++);
        // The first six presses, about 60 frames, fall into the time in which the contribution is
        // counted up. The next six must click at least once, which shows that the button does
        // listen to this key and was only held back before.
        PressJumpKey(6, Key.PadSouth);
        Assert.Equal(0, clickCount);
        PressJumpKey(6, Key.PadSouth);
        Assert.NotEqual(0, clickCount);
    }

    /// <summary>Level-up popups open one after the other, once the experience bars are full. The player can only continue after them.</summary>
    [Fact]
    public void LevelUpsAreShownWithBattleResult()
    {
        (DataAccountPlayer.PlayerBasicInfo, DataAccountPlayer.PlayerCampaign) = (new PlayerBasicInfo(), new PlayerCampaign());
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0), new PlayerHero(1)] };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        Battle.Finish(isWin: true);
        _world.StepUntil(() => GameApp.IsPaused);
        var panels = MainMenuCanvas.Instance!.Panels;
        var result = (StageResultScreen)panels.OpenInPlace(PanelType.BattleResultPopup)!;
        // Both heroes receive 1000 experience, so the screen has two bars to fill.
        var reward = new FullReward { Resources = [new Resource(ResourceType.HeroExp, 0, 1000), new Resource(ResourceType.HeroExp, 1, 1000)] };
        // The screen receives the reward before it is added to the account. In the reverse order,
        // it would open when the account already holds the new experience.
        result.ShowWin(Battle, isFirstWin: true, reward);
        ResourcesUtil.Instance.AddFullReward(reward);
        // After 60 frames the result must still be the current panel, because the popups have to
        // wait for the bars.
        _world.Step(60);
        Assert.Equal(PanelType.BattleResultPopup, panels.CurrentPanel);
        var levelUpCount = 0;
        // Checks every 30 frames, 360 in all. A popup that can't be closed yet is simply tried
        // again in the next round.
        for (var i = 0; i < 12; i++)
        {
            _world.Step(30);
            if (panels.CurrentPanel == PanelType.BattleResultPopup) continue;
            Assert.False(CanContinue());
            // A popup can't be closed immediately after it opened.
            if (!panels.GetCurrentPanel()!.CanClose) continue;
            // Other panels that open over the result are closed too, but only those of the
            // level-up type are counted.
            levelUpCount += panels.CurrentPanel == PanelType.HeroLevelUp ? 1 : 0;
            panels.GetCurrentPanel()!.Close();
        }
        // By now the popups have to be through, so that the same buttons that were locked under
        // each of them can be used.
        Assert.Equal((1, true), (levelUpCount, CanContinue()));

        bool CanContinue() => result.Object.Child("buttons")!.Get<UiGroup>()!.Interactable;
    }

    [Fact]
    public void LevelDesignVariantReplacesItsStages()
    {
        StartStageWithOneEnemy();
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        // The replaced file has a single row with an amount of 1, which gives one arena with one
        // enemy.
        Assert.Equal(1, Assert.Single(Battle.Arenas).WavePlan!.CountEnemies());
        // The test replaces only the file of stage 110101. For 110102, asking for design 3 has to
        // return the very same object as asking without a design.
        Assert.Same(MapLevelManager.GetStageSpawn(110102), MapLevelManager.GetStageSpawn(110102, levelDesign: 3));
    }

    /// <summary>Only actions of the active hero count. The skill with which a hero enters the battle doesn't.</summary>
    [Fact]
    public void BattleAnalyticsCountHeroActions()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Forest_1");
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [TestHeroes.CreateHero(0)] };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        var messages = new List<string>();
        // Registered after the hero has become controllable, so messages from the start of the
        // battle aren't collected.
        Log.MessageLogged += RecordBattleEnd;
        // Space jumps, Z attacks, X dashes and D3 uses the third skill. The 120 frames after each
        // key let one action end before the next, as a key pressed too early might not lead to an
        // action.
        foreach (var key in (ReadOnlySpan<Key>)[Key.Space, Key.Z, Key.X, Key.Z, Key.D3]) _world.Press(key, 2, framesAfterRelease: 120);
        KillAllHeroes();
        var panels = MainMenuCanvas.Instance!.Panels;
        _world.StepUntil(() => panels.CurrentPanel == PanelType.RevivePopup);
        // Declining the revive ends the battle for good, which is when its statistics are logged.
        panels.GetCurrentPanel()!.Close();
        // The log event is static, so the handler has to be removed or it would stay registered
        // after the test.
        Log.MessageLogged -= RecordBattleEnd;
        // Z was pressed twice, hence two attacks. Single also rejects a battle that reports its
        // end twice, and the space at the end keeps a count such as 10 from matching 1.
        Assert.Contains("attack_count=2 jump_count=1 dash_count=1 skill1_count=0 skill2_count=0 skill3_count=1 ", Assert.Single(messages));

        void RecordBattleEnd(LogLevel _, string text)
        {
            if (text.Contains("battle_end")) messages.Add(text);
        }
    }

    /// <summary>
    /// The hidden box breaks after three hits of any strength. It counts for its star quest, and its reward reaches the
    /// hero even if the same hit wins the battle. It doesn't appear a second time.
    /// </summary>
    [Fact]
    public void HiddenRewardIsFoundOnce()
    {
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        StartStage();
        var box = World.Scenes.Find<HiddenBox>()!;
        Hero.SetPosition(box.Transform.Position + new Vector3(-1.2f, 0.1f, 0));
        // Finishes the battle in the same moment in which the box breaks, the hardest case for the
        // reward, which still has to reach the hero.
        BattleSignals.HiddenBoxDestroyed.Listen(Battle, static () => Battle.Finish(isWin: true));
        // The state expected after each hit: whole, whole, broken. Before each of them, the
        // statistics must not count the box as destroyed.
        foreach (var isIntact in (bool[])[true, true, false])
        {
            Assert.False(Battle.Statistics.IsHiddenBoxDestroyed);
            _world.Press(Key.Z, 2, framesAfterRelease: 70);
            Assert.Equal(isIntact, box.Object.IsActive);
        }
        Assert.True(Battle.Statistics.IsHiddenBoxDestroyed);
        _world.StepUntil(() => World.Scenes.Find<HiddenBoxItem>() is null);

        // Records the stage as one whose hidden reward was found. The second start must therefore
        // come without a box.
        DataAccountPlayer.PlayerCampaign.AddArtifactStage(ManagerPVEMode.FullStageId);
        StartStage();
        Assert.Null(World.Scenes.Find<HiddenBox>());

        void StartStage()
        {
            BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 4, battleId: 0, "Forest_2");
            BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [TestHeroes.CreateHero(0)] };
            World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
            // On the second call, the earlier battle may still be the current one right after the
            // load and would fulfil the condition below too early.
            _world.Step(2);
            _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        }
    }

    /// <summary>Pauses, heavy hits and slow motion change the time scale. In any order, it has to be back to normal in the end.</summary>
    [Theory]
    [InlineData("pause hit slow leave")]
    [InlineData("hit slow pause leave")]
    [InlineData("slow pause hit leave")]
    [InlineData("hit pause slow resume")]
    [InlineData("pause slow hit resume")]
    [InlineData("slow hit resume pause resume")]
    public void TimeScaleIsRestoredAfterBattle(string order)
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // The words are carried out from left to right, and any word without a branch of its own
        // leaves the battle. New actions therefore need a branch before the last one.
        foreach (var action in order.Split(' '))
        {
            // In the last row, the first "resume" comes before any pause. The question mark in
            // that branch allows for there being no panel to close.
            if (action == "pause") Battle.PauseGame();
            else if (action == "hit") BattleFx.Instance.PauseAndShake(HitWeight.Heavy);
            else if (action == "slow") Hero.Object.Get<UltimateCinematic>()!.Begin("slow");
            else if (action == "resume") MainMenuCanvas.Instance!.Panels.GetCurrentPanel()?.Close();
            else Battle.ReturnToHub();
            // Only two frames, so that the effects overlap instead of ending one by one.
            _world.Step(2);
        }
        if (order.EndsWith("leave", StringComparison.Ordinal)) _world.StepUntil(() => ManagerModeBase.Instance is null);
        // Gives the remaining hits and slow motion time to run out, since they may restore the
        // scale only after the last action.
        _world.Step(60);
        Assert.Equal(1, World.Time.Scale.Value);
    }

    /// <summary>
    /// During a pause, the pet keeps its speed, an enemy that has just seen the hero doesn't react, and loot doesn't fly to
    /// the hero. The slow motion of an ultimate continues afterwards.
    /// </summary>
    [Fact]
    public void PauseStopsFight()
    {
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Pets = [new Pet { PetId = 3, Level = 1 }] }] };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // The loot starts at the hero and is attracted further below, so without the pause it
        // would move during the compared frames.
        var loot = SmartPool.Instance.Spawn<LootItem>(World.Assets.Template("effects/common/find")!, Hero.Transform.Position, Quaternion.Identity);
        loot.Throw(new Resource(ResourceType.Money, (int)MoneyType.Gold, 1), new LootDrops(Battle, [], 1));
        _world.Input.Hold(Key.D);
        // The pet has to be walking first. With a velocity of zero, the test couldn't tell whether
        // the pause preserves it.
        _world.StepUntil(() => Hero.PetController!.Unit.Movement.WalkVelocity != Vector2.Zero);
        BattleSignals.LootAttracted.Post();
        var enemy = EnemyController.Spawn(World.Assets.Template("enemy/walker")!, Hero.Transform.Position + new Vector3(4, 0, 0), level: 1, isElite: false);
        // Ends the appearing state by hand, so that only the pause can keep the enemy from
        // reacting.
        enemy.SetAppearing(false);
        BattleSignals.EnemySpawned.Post(enemy);
        Hero.Object.Get<UltimateCinematic>()!.Begin("");
        // Noted before the pause, which changes the time scale itself. This is the value that has
        // to return afterwards.
        var slowMotion = World.Time.Scale.Value;
        Battle.PauseGame();
        // Taken right after the pause without a step, then compared after 60 frames, so anything
        // that moves or decides during the pause shows up.
        var before = Describe();
        _world.Step(60);
        Assert.Equal(before, Describe());
        MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Close();
        _world.StepUntil(() => !GameApp.IsPaused);
        Assert.Equal(slowMotion, World.Time.Scale.Value);

        (Vector2, Vector2, string, Vector3) Describe() => (Hero.PetController!.Unit.Movement.WalkVelocity, enemy.Movement.InputDirection, enemy.AIStateName,
            loot.Transform.Position);
    }

    [Fact]
    public void InterruptedUltimateRestoresCameraZoom()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        var cinematic = Hero.Object.Get<UltimateCinematic>()!;
        cinematic.Begin("");
        _world.Step(5);
        cinematic.End();
        // The zoom may return gradually, so it gets 180 frames.
        _world.Step(180);
        // The third argument is a float and thus a tolerance, not a number of decimal places.
        Assert.Equal(1, World.Painter.MainCamera!.Object.Get<CameraRig>()!.Zoom, 0.001f);
    }

    /// <summary>
    /// Leaves a battle with active buffs, status effects, damage numbers and camera effects. The next one has to start
    /// like the first.
    /// </summary>
    [Fact]
    public void SecondBattleStartsInSameState()
    {
        var first = StartAndDescribeBattle();
        // The buffed battle must look different, which proves that the description notices a
        // changed start. The flag isn't cleared here, so the last comparison also checks that it
        // applies to one battle only.
        ManagerPVEMode.IsNextBattleBuffed = true;
        Assert.NotEqual(first, StartAndDescribeBattle());
        // From here to the pause, each step disturbs something that the description contains, such
        // as damage, stun, switch count, numbers, stains, health, time scale and camera.
        Hero.EffectManager.AddEffect(Effects.Parse("effect_type StatChanger stat_id PhysicalDamage calculation PercentAdd value 1"), Guid.NewGuid());
        Hero.EffectManager.AddEffect(Effects.Parse("effect_type Freeze duration 9"), Guid.NewGuid());
        Battle.HeroSwitch.Switch(useSwitchSkill: false);
        for (var i = 0; i < 20; i++)
        {
            BattleFx.Instance.ShowNumber(10, Hero.HeadPosition, isLeft: false, DamageNumberKind.Physical);
            BattleFx.Instance.ShowStain(Hero.Position2D, isLeft: false);
        }
        Hero.HealthAndEndurance.ReduceHealth(50, default);
        BattleFx.Instance.PauseAndShake(HitWeight.Heavy);
        BattleFx.Instance.Shake(ShakeStrength.VeryStrong);
        // The next battle is loaded out of a paused one, with no chance for the effects to end
        // first.
        Battle.PauseGame();
        Assert.Equal(first, StartAndDescribeBattle());

        string StartAndDescribeBattle()
        {
            World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
            _world.Step(2);
            _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
            var (stats, rig) = (Hero.Stats, World.Scenes.Find<CameraRig>()!);
            List<DamageNumber> numbers = [];
            World.Scenes.FindAll(numbers);
            // One string holds the whole state, so a failure shows which value differs. State that
            // could leak from one battle into the next is only covered if it is added here.
            return $"{World.Time.Scale.Value} {Battle.FightSeconds} {Battle.ReviveCount} {Battle.HeroSwitch.SwitchCount} {Battle.HeroSwitch.CanSwitch}"
                + $" {Hero.Id} {stats.Health.Value} {stats.PhysicalDamage.Value} {stats.MoveSpeed.Value}"
                + $" {Hero.EffectManager.Effects.Count} {Hero.IsStunned()} {Hero.SkeletonAnimation.TimeScale}"
                + $" {Battle.Statistics.MaxCombo} {Battle.Statistics.HitsTaken} {Battle.Statistics.MinHealthPercent} {numbers.Count} "
                + $"{GroundStain.TotalCount} {rig.ChromaticAberration} {rig.Zoom * rig.CloseUpZoom}"
                + $" {GameApp.IsPaused} {PopupManager.Instance.IsInputLocked} {MainMenuCanvas.Instance!.Panels.CurrentPanel}";
        }
    }

    /// <summary>After the victory, the hero can't be hurt or controlled any more.</summary>
    [Fact]
    public void HeroCannotDieAfterVictory()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        ClearAllArenas();
        _world.StepUntil(() => Battle.HasWon);
        // Three ways to die follow each other: a hit far stronger than any health, the death call
        // itself, and the signal that a hero was killed. None of them may undo the victory.
        Hero.HitReceiver.Receive(new AttackerDamage { DamageModifiers = [HeroBattle.CreateDamage(1e6f)] });
        // Expects full health, not just survival. That works because ClearAllArenas kills living
        // enemies after each frame, before they can hurt the hero.
        Assert.Equal(1, Hero.Stats.Health.Fraction);
        Hero.OnDead(default);
        BattleSignals.HeroKilled.Post(Hero);
        Assert.Equal((false, true), (Hero.State.IsDead, Battle.HasWon));
        _world.StepUntil(() => GameApp.IsPaused);
        // Checked only once the game is paused, because the hero may still finish the victory
        // before that.
        Assert.True(Hero.Statuses.Has(UnitStatus.InputBlocked));
    }

    /// <summary>This also works while the result pauses the game.</summary>
    [Fact]
    public void DropsFlyToHeroAfterVictory()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        ClearAllArenas();
        _world.StepUntil(() => Battle.HasWon);
        // There must be drops at the moment of victory, or the check for none at the end would
        // prove nothing.
        Assert.NotEmpty(FindDrops());
        _world.StepUntil(() => GameApp.IsPaused);
        // These frames pass while the game is paused, so the flight of the drops must not depend
        // on the paused time.
        _world.Step(90);
        Assert.Empty(FindDrops());

        static List<LootItem> FindDrops()
        {
            var drops = new List<LootItem>();
            World.Scenes.FindAll(drops);
            return drops;
        }
    }

    /// <summary>A hero who falls into a pit returns to the ground. An enemy who falls into it counts as killed.</summary>
    [Fact]
    public void PitsKillEnemiesAndReturnHero()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        var startPosition = Hero.Position2D;
        var pitPosition = Hero.Transform.Position with { Y = -20 };
        Hero.SetPosition(pitPosition);
        // Created straight from its template, so OnSpawn and the EnemySpawned signal, through
        // which the battle learns of it, have to follow by hand.
        var enemy = World.Assets.Template("enemy/walker")!.Create(pitPosition, Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.KnockBack(HitWeight.Heavy, pushesLeft: false);
        BattleSignals.EnemySpawned.Post(enemy);
        _world.Step(2);
        // An enemy missing from the dictionary counts as 0, so this fails with a readable value if
        // the pit kill isn't attributed.
        Assert.Equal((true, 1), (enemy.State.IsDead, Battle.Statistics.KillsByEnemyId.GetValueOrDefault(enemy.Id)));
        _world.StepUntil(() => Hero.State.IsControlled && Hero.State.IsGrounded);
        Assert.Equal(startPosition, Hero.Position2D);
        // A dead enemy in a pit never lands, but has to be removed all the same.
        _world.Step(61 * 60);
        // The wait before this was 61 * 60 = 3660 frames, just over a minute at 60 frames a
        // second.
        Assert.False(enemy.Object.IsActive);
    }

    /// <summary>Auto-play has to find and beat every enemy of the stage.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AutoPlayWinsStage(int heroId)
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Forest_1");
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [TestHeroes.CreateHero(heroId)] };
        (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn) = (true, true);
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        // At most 120 * 60 = 7200 frames, or two minutes of play. Victory is checked once a
        // second, which ends the loop early.
        for (var second = 0; second < 120 && !Battle.HasWon; second++) _world.Step(60);
        Assert.True(Battle.HasWon,
            $"he stands at {Hero.Position2D} with {Hero.Stats.Health.Value} after {Battle.FightSeconds} s, "
                + $"{Battle.Statistics.KillsByEnemyId.Values.Sum()} killed");
    }

    /// <summary>Starts the first stage with a level design that has a single enemy.</summary>
    private static void StartStageWithOneEnemy()
    {
        // Answers with a text for one path only and with null for all others. The row puts one
        // enemy of level 1 into the first turn of the first location.
        World.Assets.TextOverride = file => file == "conf/campaign/stage_spawn_3/110101.csv"
            ? "LocationId,TurnId,HellGateId,EnemyId,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft\n0,0,0,0,false,1,1,false,0,true"
            : null;
        // The 3 has to match the folder name stage_spawn_3 above. Both are set before the load,
        // because the stage is built from them.
        RemoteConfig.Instance.SetOverride(AbTest.CampaignStages, 3);
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
    }

    /// <summary>Moves the hero into each arena and kills its enemies.</summary>
    private void ClearAllArenas()
    {
        foreach (var zone in Battle.Arenas)
        {
            Hero.SetPosition(zone.Transform.Position + new Vector3(0, 0.1f, 0));
            // Each arena gets up to 1200 frames. If it isn't cleared by then, the loop moves on
            // without failing, and the caller's wait for the victory reports the problem.
            for (var frame = 0; frame < 1200 && !zone.IsCleared; frame++)
            {
                _world.Step();
                // ToList takes a copy first, since a death may remove the enemy from the list that
                // is being read. Enemies of other arenas are left alone until the hero gets there.
                foreach (var enemy in Battle.Enemies.Where(enemy => !enemy.State.IsDead && enemy.ArenaIndex == zone.Index).ToList()) enemy.OnDead(default);
            }
        }
    }

    private void PressJumpKey(int times, Key key = Key.Space)
    {
        // Each press lasts 5 frames and is followed by 5 without it, so the number of presses
        // times 10 gives the frames that pass.
        for (var jumpKey = 0; jumpKey < times; jumpKey++) _world.Press(key, 5, framesAfterRelease: 5);
    }

    private static void KillAllHeroes()
    {
        // Each round kills the hero who is current at that time, so the next round reaches the one
        // who takes over. No frame is stepped, so OnDead itself has to bring in the next hero or
        // end the fight. Nothing happens if the fight is already inactive, which is why the tests
        // wait for its start first.
        while (!Battle.IsFightInactive)
        {
            Hero.Stats.Health.SetFraction(0);
            Hero.OnDead(default);
        }
    }
}
