/*
 * Runs the client's cheat commands and the cheat board against a server started by each test. The
 * tests log in first, then step the game until the awaited state is reached, since requests are
 * answered while the game runs on. WaitForServer has to precede assertions about the account,
 * because a cheat returns before its answer has arrived. Tests that judge Game.LoggedProblems
 * clear it beforehand, so that problems from logging in or from an earlier battle don't count.
 */
namespace Eightfold.Server.Tests;

/// <summary>The developers' cheat board against a real server.</summary>
public sealed class CheatBoardTests : ClientServerTestBase
{
    [Fact]
    public void AccountIsReloadedOnceAfterSeveralCheats()
    {
        using var server = StartServer();
        LogIn();
        var fetchCount = 0;
        AccountSignals.PartsRequestAnswered.Listen(new SceneObject("listener").Add<Text>(), () => fetchCount++);
        CheatDataHandler.Execute(CheatDataType.SET_MONEY, (int)MoneyType.Gem, 77);
        // This command is refused, as it is further down. Here it stands between two valid ones,
        // and must not keep hero 4 from being added after it.
        CheatDataHandler.Execute(CheatDataType.CHANGE_PET_LEVEL, 999, 3);
        CheatDataHandler.Execute(CheatDataType.ADD_HERO, 4, 9);
        WaitForServer();
        Assert.Equal((77, 9), (DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem), DataAccountPlayer.PlayerHeroes!.GetPlayerHero(4)?.Level));
        CheatDataHandler.Execute(CheatDataType.SET_MONEY, (int)MoneyType.Gem, 78);
        // The last request fails.
        CheatDataHandler.Execute(CheatDataType.CHANGE_PET_LEVEL, 999, 3);
        WaitForServer();
        // Five cheats bring two reloads, one for each batch that was waited for. The value 78 also
        // shows that a failure at the end of a batch doesn't cancel the reload.
        Assert.Equal((78, 2), (DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gem), fetchCount));
    }

    /// <summary>Servers that players run at home refuse cheats as well.</summary>
    [Fact]
    public void OnlyDeveloperServerAcceptsCheats()
    {
        // The server is created directly because its options differ, so the client has to be told
        // the configuration address before it logs in.
        using var server = new GameServer(Folder.Options() with { IsForDevelopers = false });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        LogIn();
        FetchAccount();
        var previousAccount = DataAccountPlayer.Snapshot;
        var results = new List<LogicCode>();
        // Each request gets as many zeros as it has parameters. The refusal must not depend on the
        // values.
        foreach (var request in CheatRequest.All)
            Requests.AskInBackground<LogicCodeInBound>(OpCode.FAKE_DATA, request.CreateMessage(new long[request.Parameters.Length]),
                response => results.Add(response.LogicCode));
        // These two cheats have operation codes of their own instead of FAKE_DATA, which is why
        // two more answers are expected below.
        foreach (var request in (OpCode[])[OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD, OpCode.FAKE_EVENT_EASTER_BOX_NUMBER])
            Requests.AskInBackground<LogicCodeInBound>(request, new OutboundBuilder().PutInt(1), response => results.Add(response.LogicCode));
        WaitForServer();
        Assert.Equal(Enumerable.Repeat(LogicCode.FEATURE_NOT_IMPLEMENTED, CheatRequest.All.Length + 2), results);
        // Without a new fetch, the comparison would see only the client's old copy, and miss a
        // change made on the server.
        FetchAccount();
        Assert.Empty(AccountComparison.FindDifferences(previousAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules));
        Assert.Null(DataAccountPlayer.ServerFeatureManager.GetFeature(FeatureType.CHEAT));
    }

    /// <summary>Uses a filled account, so that the choices for the commands' parameters aren't empty.</summary>
    [Fact]
    public void EveryPageOpensWithAllCommands()
    {
        using var server = StartServer();
        LogIn();
        CheatDataHandler.Execute(CheatDataType.PLAYED_FOR_WEEKS);
        WaitForServer();
        Game.LoggedProblems.Clear();
        foreach (var page in Enum.GetValues<CheatPage>())
        {
            CheatBoard.Open(page);
            Game.Step(2);
            Assert.Equal(CheatCommands.GetPage(page).Count(), CheatBoard.Instance!.CommandCount);
            CheatBoard.Instance.Close();
            Game.Step();
        }
        Assert.Empty(Game.LoggedProblems);
    }

    /// <summary>Uses the default parameters, on any date. If the server checks results of the mode, it has to accept the victory.</summary>
    [Fact]
    public void EveryListedBattleStartsAndCanBeWon()
    {
        using var server = StartServer();
        LogIn();
        CheatDataHandler.Execute(CheatDataType.PLAYED_FOR_WEEKS);
        FetchAccount();
        var faults = new List<string>();
        // Battles are recognised by their command closing the board. Commands whose title starts
        // with "Choose" are left out.
        foreach (var command in CheatCommands.GetPage(CheatPage.Start).Where(command => command.ClosesBoard && !command.Title.StartsWith("Choose")))
        {
            Game.LoggedProblems.Clear();
            // A parameter without a default takes its first choice, so it must offer at least one,
            // or the test throws here.
            command.Run([.. command.Parameters.Select(parameter => parameter.Default ?? parameter.Choices!(CheatChoices.Instance).First().Value)]);
            // A logged problem ends the wait too, so a battle that can't start is reported as a
            // fault and the next command still gets its turn.
            Game.StepUntil(() => Game.LoggedProblems.Count > 0
                || World.Scenes.Current.Name != nameof(SceneName.loadingScene) && BattleDebugTools.Hero is { State.IsControlled: true });
            // Modes that BattleModes doesn't know only have to start.
            if (BattleModes.Find(ModeManager.Instance.CurrentMode) is not null) WinBattle();
            if (Game.LoggedProblems.Count > 0) faults.Add($"{command.Title}: {string.Join(' ', Game.LoggedProblems.Take(2))}");
            // Leaves the battle before the next command, whose wait could otherwise be satisfied
            // at once by the hero of this one.
            World.Scenes.Load("empty");
            Game.Step(3);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Has no assertions: the test passes when both waits come to an end.
    /// </summary>
    [Fact]
    public void TrainingSceneCanBeLeft()
    {
        using var server = StartServer();
        LogIn();
        FetchAccount();
        Run(CheatPage.Start, "Training ground");
        Game.StepUntil(() => BattleDebugTools.Hero is { State.IsControlled: true });
        Run(CheatPage.Battle, "Go home");
        Game.StepUntil(() => MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.MainScreen);

        static void Run(CheatPage page, string title) => CheatCommands.GetPage(page).First(command => command.Title == title).Run([]);
    }

    [Fact]
    public void BoardHidesNoMessageAndTakesBackKeyFromScreens()
    {
        using var server = StartServer();
        LogIn();
        FetchAccount();
        EnterHub();
        MainMenuCanvas.Open(PanelType.EquipmentScreen);
        CheatBoard.Open(CheatPage.Wealth);
        Game.Step(2);
        // The key may only close the board. If it also reached the screen below, the equipment
        // screen would no longer be the current panel.
        Game.Press(Key.Escape, 2, framesAfterRelease: 2);
        Assert.Equal((true, PanelType.EquipmentScreen), (CheatBoard.Instance is null, MainMenuCanvas.Instance!.Panels.CurrentPanel));

        CheatBoard.Open(CheatPage.Wealth);
        PopupManager.Instance.ShowLogicCode(LogicCode.NOT_ENOUGH_RESOURCES);
        Game.Step(2);
        // Nothing here closes the board, so showing the message must have done it.
        Assert.Equal((true, PanelType.Dialog), (CheatBoard.Instance is null, MainMenuCanvas.Instance.Panels.CurrentPanel));
    }

    /// <summary>Returns when the result screen is open, or an error is logged.</summary>
    private void WinBattle()
    {
        // Waits for the fight to become active, then has the mode's manager declare the victory
        // instead of fighting for it.
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        ManagerModeBase.Instance!.Finish(isWin: true);
        Game.StepUntil(() => Game.LoggedProblems.Count > 0 || MainMenuCanvas.Instance?.Panels.CurrentPanel is not (null or PanelType.None));
    }

    private void WaitForServer() => Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
}
