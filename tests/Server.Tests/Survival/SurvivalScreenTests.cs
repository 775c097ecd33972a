/*
 * Drives the game client through both survival modes while a real server answers it, and compares
 * what the client shows with what the server has stored. A test starts the server first, then logs
 * in and enters the hub with EnterHubWithTickets, and starts a battle from there. Battles aren't
 * fought out: the helpers end them by calling Finish. Since client and server exchange messages
 * while the game is stepped, the tests wait with StepUntil for a panel, scene or state before they
 * act on it.
 */
namespace Eightfold.Server.Tests;

/// <summary>Both survival modes, from their screens into battle and back, against a real server.</summary>
public sealed class SurvivalScreenTests : ClientServerTestBase
{
    /// <summary>
    /// Reads the current canvas at each use, so that no manager is kept while the tests switch
    /// between hub and battle.
    /// </summary>
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    [Fact]
    public void RunShowsResultAndReturnsToSurvivalScreen()
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        var screen = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.SurvivalScreen)!.Object;
        // Opens each tab once, so that an error in any of them fails the test. The rewards tab is
        // selected last.
        foreach (var tab in Enum.GetValues<TabSurvival>()) screen.Get<ModuleUIMainSurvival>()!.ElementBtns[tab].On = true;
        screen.Get<ModuleUIMainSurvival>()!.ElementBtns[TabSurvival.REWARD].On = true;
        Game.Step(2);
        screen.GetInChildren<SurvivalFightPanel>()!.Object.Child("panel")!.Child("fight")!.Get<Button>()!.Click();
        // A new account has no record, so its run begins at wave 1.
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerSurvivalMode { IsFightInactive: false, CurrentWave.Value: 1 });
        LoseBattle();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.SurvivalBattleResult);
        Assert.Null(DataAccountPlayer.PlayerSurvival!.UnfinishedRun);
        Panels.GetCurrentPanel()!.Close();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo) && Panels.CurrentPanel == PanelType.SurvivalScreen);
    }

    /// <summary>
    /// The whole score is rewarded once. This includes runs that are left in their first wave, and runs that the server
    /// failed to save.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LeftRunIsRewardedInHub(bool hasServerError)
    {
        using var server = StartServer();
        // Has to exist before StartAtWave11 logs in, so that the client's connection can be
        // stalled later.
        using var connection = new ConnectionProxy(server.GamePort);
        var (run, score) = StartAtWave11(server);
        BattleSignals.EnemyKilledBySource.Post(DamageSource.Skill);
        // Holds back the server's real answer to the save, so that the simulated refusal comes
        // first. The connection must work again before the hub can claim the reward.
        connection.IsStalled = hasServerError;
        run.ReturnToHub();
        if (hasServerError) SimulateRefusal(OpCode.SURVIVAL_SAVE, LogicCode.SERVER_ERROR);
        connection.IsStalled = false;
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo) && Panels.CurrentPanel == PanelType.SurvivalBattleResult);
        Assert.Null(DataAccountPlayer.PlayerSurvival!.UnfinishedRun);
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            // The account started without this currency, so a second payment or a lost point would
            // show up here.
            Assert.Equal(score, account.Info.GetMoney(MoneyType.SurvivalExp));
            var skillQuest = AssetPaths.DailyQuests.Get()!.Quests.Find(quest => quest.Type == QuestType.KILL_ENEMY_WITH_SKILL)!;
            // The kill that was posted before leaving must have reached the server too, even if
            // saving the run failed.
            Assert.Equal(1, account.Get<PlayerQuest>().QuestProgress[skillQuest.Id].Progress);
        });
        Game.Step(240);
        Assert.Equal(1, World.Sound.Music.Volume);
    }

    /// <param name="isLost">Whether the last hero has just died, and the result isn't shown yet.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ClosingWindowSavesRun(bool isLost)
    {
        // Declared outside the block, because both values are needed after the first server has
        // been disposed.
        var (playerId, score) = (0L, 0);
        using (var server = StartServer())
        {
            (_, score) = StartAtWave11(server);
            playerId = NetworkController.ConnectionHandler!.PlayerId;
            if (isLost) LoseBattle();
            // Runs while the server is still up, so that the last save can reach it.
            World.Stop();
        }
        using var restarted = StartServer();
        // The second server must find the run in the stored accounts. The expected score includes
        // the point that StartAtWave11 added after the last save, so an older save would be too
        // low. If there is no run, the value is null and the comparison fails.
        restarted.Accounts.RunAndSave(() => Assert.Equal(score, restarted.Accounts.Open(playerId)!.Get<PlayerSurvival>().UnfinishedRun?.Score));
    }

    [Fact]
    public void WaveIsFollowedByCardAndNextWave()
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.Survival2Screen);
        Game.Step(2);
        var cards = WinFirstWave();
        cards.Object.Child("take")!.Get<Button>()!.Click();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
        // Checks that the card taken in the popup is now part of the run.
        Assert.Single(DataAccountPlayer.PlayerSurvival2!.ChosenCardIds);
        Game.Step(300);
        Panels.GetCurrentPanel()!.Object.Child("buttons")!.Child("nextButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerSurvival2Mode { IsFightInactive: false } && ManagerSurvival2Mode.WaveId == 2);
        LoseBattle();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
        // Losing wave 2 ends the run, so the next one starts at wave 1 again.
        Assert.Equal(1, DataAccountPlayer.PlayerSurvival2!.StartWave);
    }

    /// <summary>The hero's health only matters if another wave follows.</summary>
    [Theory]
    [InlineData(18, true)]
    [InlineData(20, false)]
    public void HealingIsOfferedUnlessAllWavesAreWon(int wave, bool isOffered)
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        server.Accounts.RunAndSave(() =>
        {
            var run = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Get<PlayerSurvival2>();
            // Marks the wave before as won, so that the next battle is the given one: 17 is saved
            // for wave 18, and 19 for wave 20.
            run.SaveWave(wave - 1);
            run.SavedHealth = 5000;
        });
        // The account was changed directly on the server, so the client has to load it before it
        // starts the battle.
        FetchAccount();
        WinNextWave();
        // Accepts either panel, because the cards may be missing when no further wave follows. If
        // they appear, one is taken to get to the result.
        Game.StepUntil(() => Panels.CurrentPanel is PanelType.BuffCardSelect or PanelType.Survival2Result);
        if (Panels.GetCurrentPanel() is ModuleUIChooseCard cards)
        {
            cards.Choose(0);
            cards.Object.Child("take")!.Get<Button>()!.Click();
        }
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
        Assert.Equal(isOffered, Panels.GetCurrentPanel()!.Object.Child("heal")!.IsActive);
    }

    /// <summary>The server was restored from a backup.</summary>
    [Fact]
    public void RunUnknownToServerReturnsToHub()
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        WinFirstWave().Object.Child("take")!.Get<Button>()!.Click();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
        Game.Step(300);
        // Makes the server drop the run without telling the client, which still offers the next
        // wave.
        server.Accounts.RunAndSave(() => server.StartGame(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
        FindButton("nextButton")!.Click();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Dialog);
        Panels.GetCurrentPanel()!.Close();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo));
    }

    /// <summary>The wave is still rewarded. But there is no card to choose, no next wave, and no confirmation before leaving.</summary>
    [Fact]
    public void WaveWonAfterSeasonEndReturnsToHub()
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        Survival2FightPanel.Fight();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerSurvival2Mode { IsFightInactive: false });
        // A season of this mode lasts 7 days in the calendar of TemporaryFolder, so 8 days lead
        // past its end from any day.
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.PASS_TIME, 8 * TimeHelper.SecondsInDay);
        Game.StepUntil(() => ManagerModeBase.Instance!.HasEventEnded);
        // Read before the battle is finished, so that the increase below comes from the wave.
        var gold = DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold);
        ManagerModeBase.Instance!.Finish(isWin: true);
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
        Game.Step(300);
        Assert.True(DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold) > gold);
        var buttons = Panels.GetCurrentPanel()!.Object.Child("buttons")!;
        Assert.False(buttons.Child("nextButton")!.IsActive);
        buttons.Child("homeButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => World.Scenes.Current.Name == nameof(SceneName.SceneDemo));
    }

    /// <summary>The server refuses cards of a past season.</summary>
    [Fact]
    public void CardChosenAfterSeasonEndIsSkipped()
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        var cards = WinFirstWave();
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.PASS_TIME, 8 * TimeHelper.SecondsInDay);
        // The cards were offered before the season ended. They may only be taken once the client
        // has noticed the end.
        Game.StepUntil(() => ManagerModeBase.Instance!.HasEventEnded);
        cards.Object.Child("take")!.Get<Button>()!.Click();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
    }

    /// <summary>The server was restored from a backup, and has forgotten the offer.</summary>
    [Fact]
    public void CardUnknownToServerCanBeSkipped()
    {
        using var server = StartServer();
        EnterHubWithTickets(server);
        var takeButton = WinFirstWave().Object.Child("take")!.Get<Button>()!;
        // Happens while the popup is open, so that the first click sends a card that the server no
        // longer knows.
        server.Accounts.RunAndSave(() => server.StartGame(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
        takeButton.Click();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Dialog);
        Panels.GetCurrentPanel()!.Close();
        // The refusal must make the button usable again. The second click then leads on without
        // the card.
        Game.StepUntil(() => takeButton.Interactable);
        takeButton.Click();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Survival2Result);
    }

    /// <summary>The client's clock is ahead, so the server's first response still contains the old season.</summary>
    [Fact]
    public void NewSeasonAppearsOnceServerHasReachedIt()
    {
        var clock = new ManualClock("2026-01-18");
        using var server = StartServer(clock: clock);
        EnterHubWithTickets(server);
        MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.SurvivalScreen);
        // Its notifications would make the client reload all events.
        DataAccountPlayer.PlayerPetBingoEvent = null;
        // Moves the client from 1 to 20 seconds past the season's end, while the server's clock
        // stays on January 18. Whatever the client asks for in this time is answered with the old
        // season.
        for (var second = 1; second <= 20; second++)
        {
            // Overrides the server time that a ping has set.
            GameManager.SetServerTime(Season.EndTime + second);
            Game.Step(60);
        }
        // No answer may be pending when the clocks are changed. Otherwise, the checks below could
        // see the effect of an earlier request.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        GameManager.SetServerTime(Season.EndTime + 21);
        Assert.False(Season.IsRunning());
        // From here on, the server knows the new season. The client must ask again by itself,
        // although its earlier attempts brought nothing new.
        clock.Set("2026-01-19");
        Game.StepUntil(() => Season.IsRunning());
    }

    /// <summary>
    /// Looked up at each use, because newly loaded data can bring another run.
    /// </summary>
    private static EventRun Season => DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.SURVIVAL)!;

    /// <summary>Returns the popup with the reward cards, with the first card selected.</summary>
    private ModuleUIChooseCard WinFirstWave()
    {
        WinNextWave();
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.BuffCardSelect);
        var cards = (ModuleUIChooseCard)Panels.GetCurrentPanel()!;
        cards.Choose(0);
        return cards;
    }

    /// <summary>
    /// Returns right after the win is reported. Callers have to wait for the panel they expect.
    /// </summary>
    private void WinNextWave()
    {
        Survival2FightPanel.Fight();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerSurvival2Mode { IsFightInactive: false });
        ManagerModeBase.Instance!.Finish(isWin: true);
    }

    /// <summary>Starts a run at wave 11, with a score that isn't saved yet.</summary>
    private (ManagerSurvivalMode Run, int Score) StartAtWave11(GameServer server)
    {
        EnterHubWithTickets(server);
        // Only the server's record is changed. The client isn't reloaded, as it learns the first
        // wave from the server when the run starts.
        server.Accounts.RunAndSave(() =>
            server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!.Get<PlayerSurvival>().UpdateHighScores(5_000, 20));
        SurvivalHandler.StartRun(SurvivalRuns.StartRun);
        // Waits until an unfinished run is known, so that the point added below is newer than the
        // saved state.
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerSurvivalMode { IsFightInactive: false, CurrentWave.Value: 11 }
            && DataAccountPlayer.PlayerSurvival!.UnfinishedRun is not null);
        var run = (ManagerSurvivalMode)ManagerModeBase.Instance!;
        return (run, (int)++run.CurrentScore.Value);
    }

    private static void LoseBattle()
    {
        // Twice the maximum is more than a full health bar holds, so no hero is left standing when
        // the defeat is reported.
        foreach (var hero in ManagerModeBase.Instance!.PlayerTeam.Heroes) hero.Stats.ReduceHealth(hero.Stats.Health.Max * 2);
        ManagerModeBase.Instance.Finish(isWin: false);
    }

    /// <summary>
    /// The player's id is only known after the login, and the account is edited on the server. So
    /// the client has to fetch it again before the hub opens.
    /// </summary>
    private void EnterHubWithTickets(GameServer server)
    {
        LogIn();
        server.Accounts.RunAndSave(() => FeatureUnlocker.UnlockAll(server, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!));
        var player = NetworkController.ConnectionHandler!.PlayerId;
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(player)!;
            (account.Info.Money[MoneyType.SurvivalTicket], account.Info.Money[MoneyType.Survival2Ticket]) = (5, 5);
        });
        FetchAccount();
        EnterHub();
    }
}
