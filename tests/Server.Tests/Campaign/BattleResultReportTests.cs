/*
 * Lets a real client finish a campaign stage and checks on both sides what the report of its
 * result did. StartBattle logs in, opens the stage and waits for the fight. Each test then
 * disturbs the report in its own way: through the ConnectionProxy, by closing the game, or by
 * ending the battle on the server beforehand. Game.StepUntil drives the client until the awaited
 * state is reached, after which gold, stamina and progress are compared.
 */
namespace Eightfold.Server.Tests;

/// <summary>Reporting the result of a stage to a real server.</summary>
public sealed class BattleResultReportTests : ClientServerTestBase
{
    /// <summary>Winning this stage unlocks the friends feature.</summary>
    private const int StageId = 110103;

    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    /// <summary>
    /// Comes from the connection handler, so GetGold works only once LogIn has run.
    /// </summary>
    private long PlayerId => NetworkController.ConnectionHandler!.PlayerId;

    /// <summary>
    /// The connection breaks before the request arrives or before the response does, or the response is delayed while
    /// the game is paused.
    /// </summary>
    [Theory]
    [InlineData("before")]
    [InlineData("after")]
    [InlineData("late")]
    public void VictoryIsRewardedOnceDespiteConnectionFault(string fault)
    {
        using var server = StartServer();
        // Declared after the server and therefore disposed of before it.
        using var connection = new ConnectionProxy(server.GamePort);
        StartBattle(server);
        connection.IsStalled = fault == "late";
        // Only the completion request triggers the break, and at most one of the two points is
        // set. In the late case neither is, and the stall alone delays the response.
        if (fault == "before") connection.BreakAtRequest = OpCode.CAMPAIGN_STAGE_COMPLETE;
        if (fault == "after") connection.BreakAtResponse = OpCode.CAMPAIGN_STAGE_COMPLETE;
        // Must be read before Finish, since the server may pay as soon as the report arrives.
        var previousGold = GetGold(server);
        ManagerModeBase.Instance!.Finish(isWin: true);
        if (connection.IsStalled)
        {
            // The server has paid by now, but the stalled response keeps the client waiting. This
            // is the moment to pause.
            Game.StepUntil(() => GetGold(server) > previousGold);
            GameApp.PauseGame(ManagerModeBase.Instance!.Object);
            Game.Step(120);
            connection.IsStalled = false;
        }
        // Reconnects only while a request is open and the break has happened. Otherwise the test
        // would replace the connection before the fault it wants to see.
        Game.StepUntil(() =>
        {
            // Reconnects at once, without the usual delay.
            if (!NetworkController.Instance.Requests.IsIdle && connection.IsBreakDone) NetworkController.Instance.Connect();
            return Panels.CurrentPanel == PanelType.BattleResultPopup;
        });
        Assert.Equal(previousGold + FirstVictoryGold, GetGold(server));
        // The client must end with the same amount as the server, also when it got the response
        // only after a second connection.
        Assert.Equal(GetGold(server), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        Assert.Equal(0, PlayerLocalData.Instance.RunningBattleStamina);
    }

    /// <summary>The result screen opens some time after the last blow.</summary>
    [Fact]
    public void VictoryCountsIfGameIsClosedBeforeResultScreen()
    {
        // Declared outside the block, because it is compared after the first server is gone.
        var previousGold = 0L;
        using (var server = StartServer())
        {
            StartBattle(server);
            previousGold = GetGold(server);
            ManagerModeBase.Instance!.Finish(isWin: true);
            Game.Step();
            // Stops the client while the first server still exists. The report must not wait for
            // the result screen.
            World.Stop();
        }
        using var restarted = StartServer();
        // Reads the gold from the restarted server, so the reward must have been saved, not just
        // held in memory.
        Assert.Equal((previousGold + FirstVictoryGold, 0), (GetGold(restarted), PlayerLocalData.Instance.RunningBattleStamina));
        Assert.Contains(new PendingPopup(PanelType.FeatureUnlocked, (int)FeatureType.FRIEND), PlayerLocalData.Instance.PendingPopups);
    }

    [Fact]
    public void RefusedResultReturnsToHubAndCostsNothing()
    {
        using var server = StartServer();
        StartBattle(server);
        // Ends the battle on the server in advance. Then the server doesn't know it any more, as after restoring a backup.
        var isOver = false;
        // Reports a defeat directly while the client's own battle continues. Its later victory
        // then meets a server without a battle.
        CampaignHandler.ReportDefeat(new BattleResultMessage { StageId = StageId, HeroIds = [0] }, () => isOver = true, refused: () => { });
        Game.StepUntil(() => isOver);
        // Gold comes from the server and stamina from the client's copy. Both are the baseline
        // after the early defeat.
        var (gold, stamina) = (GetGold(server), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina));
        ManagerModeBase.Instance!.Finish(isWin: true);
        // The refusal appears as a dialog instead of the result screen. The way to the hub opens
        // only after it is closed.
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.Dialog);
        Assert.Contains(FindIn<Text>(Panels.GetCurrentPanel()!.Object), text => text.Content == LogicCode.BATTLE_NOT_FOUND.Localize());
        Panels.GetCurrentPanel()!.Close();
        Game.StepUntil(() => MainMenuCanvas.Instance?.Panels.CurrentPanel == PanelType.MainScreen);
        Assert.Equal((gold, stamina),
            (DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina)));
        // The client must not mark the stage as cleared on its own, or it would differ from the
        // server.
        Assert.False(DataAccountPlayer.PlayerCampaign!.HasClearedStage(StageId));
        Assert.Equal(1, World.Time.Scale.Value);
        Assert.Equal(0, PlayerLocalData.Instance.RunningBattleStamina);
    }

    /// <summary>
    /// A first victory pays the repeat reward and the first-clear reward together. Without a stage
    /// definition the sum is 0.
    /// </summary>
    private static long FirstVictoryGold =>
        AssetPaths.StageDefinition.Get(StageId) is { } stage ? stage.RepeatRewards[0].Value + stage.FirstClearRewards[0].Value : 0;

    /// <summary>
    /// Asks the server's account rather than the client's copy. The amount leaves the callback
    /// through the captured variable.
    /// </summary>
    private long GetGold(GameServer server)
    {
        var gold = 0L;
        server.Accounts.RunAndSave(() => gold = server.Accounts.Open(PlayerId)!.Info.GetMoney(MoneyType.Gold));
        return gold;
    }

    private void StartBattle(GameServer server)
    {
        LogIn();
        // Records 110102 as won, since 110103 needs its predecessor. This happens on the server
        // alone, so the client has to fetch the account before it enters the hub.
        server.Accounts.RunAndSave(() => server.Accounts.Open(PlayerId)!.Get<PlayerCampaign>().RecordVictory(StageId - 1, questMask: 1));
        FetchAccount(PlayerDataType.BASIC_INFO, PlayerDataType.CAMPAIGN, PlayerDataType.STATISTICS, PlayerDataType.SERVER_FEATURE);
        EnterHub();
        CampaignHandler.StartStage(StageId, hasWatchedAd: false, id => MapLevelManager.Instance.StartStage(StageId, id));
        // No mode manager exists while the stage loads. The pattern doesn't match null, so the
        // wait covers loading too.
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        // After a crash, the game tells the player about this stamina.
        Assert.Equal(ManagerModeBase.Instance!.EntryPrice.Value, PlayerLocalData.Instance.RunningBattleStamina);
    }
}
