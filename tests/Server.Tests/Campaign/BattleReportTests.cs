/*
 * Runs the game client against a real server and checks that the end of a stage is booked
 * correctly when the connection fails, the game closes or the server refuses the report. Fight
 * brings client and server into the same running battle, and Finish then ends it in the client.
 * The tests advance the game frame by frame until the outcome is visible. They compare the
 * server's gold with the client's copy and with the stamina remembered for a crash.
 */
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Reporting the result of a stage to a real server.</summary>
public sealed class BattleReportTests : RealClient
{
    /// <summary>Winning this stage unlocks the friends feature.</summary>
    private const int Stage = 110103;

    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    /// <summary>
    /// Needs a connection, so it can be read only after Begin.
    /// </summary>
    private long Player => NetworkController.ConnectionHandler!.PlayerId;

    /// <summary>
    /// The connection breaks before the request arrives or before the response does, or the response is delayed while
    /// the game is paused.
    /// </summary>
    [Theory]
    [InlineData("before")]
    [InlineData("after")]
    [InlineData("late")]
    public void AVictoryIsPaidOnce(string fault)
    {
        using var server = Serve();
        using var connection = new Line(server.Port);
        Fight(server);
        // The faults are set after Fight, so that login and stage start pass undisturbed.
        connection.IsStalled = fault == "late";
        if (fault == "before") connection.CutBefore = OpCode.CAMPAIGN_STAGE_COMPLETE;
        if (fault == "after") connection.CutAfter = OpCode.CAMPAIGN_STAGE_COMPLETE;
        var previousGold = Gold(server);
        ManagerModeBase.Instance!.Finish(isWin: true);
        if (connection.IsStalled)
        {
            // The request still arrives while the line is stalled. Rising gold shows that the
            // server has paid, although the client has no response yet.
            Game.StepUntil(() => Gold(server) > previousGold);
            GameApp.PauseGame(ManagerModeBase.Instance!.Object);
            // Lets frames pass in the paused game before the response is released, so it arrives
            // during the pause.
            Game.Step(120);
            connection.IsStalled = false;
        }
        Game.StepUntil(() =>
        {
            // Reconnects at once, without the usual delay.
            if (!NetworkController.Instance.Requests.IsIdle && connection.IsWhole) NetworkController.Instance.Connect();
            return Panels.CurrentWindow == MainMenuPanelType.BattleResultPopup;
        });
        // The exact sum fails if the victory is lost as well as if a repeated report is paid
        // again.
        Assert.Equal(previousGold + PayOfFirstVictory, Gold(server));
        Assert.Equal(Gold(server), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        // The remembered stamina must be cleared, or the next start would treat this battle as
        // crashed.
        Assert.Equal(0, PlayerLocalData.Instance.FightStamina);
    }

    /// <summary>The result screen opens some time after the last blow.</summary>
    [Fact]
    public void WhoClosesTheWindowOverHisVictoryHasWon()
    {
        var previousGold = 0L;
        // The block disposes of the first server before the second one starts.
        using (var server = Serve())
        {
            Fight(server);
            previousGold = Gold(server);
            ManagerModeBase.Instance!.Finish(isWin: true);
            // A single frame passes, so the game stops before the result screen can open. The
            // victory must be on its way by then.
            Game.Step();
            World.Stop();
        }
        using var restarted = Serve();
        Assert.Equal((previousGold + PayOfFirstVictory, 0), (Gold(restarted), PlayerLocalData.Instance.FightStamina));
        // The notice about the new feature could not be shown any more, so it must be kept for
        // later.
        Assert.Contains(new PendingPopup(MainMenuPanelType.AutoUnlockFeature, (int)FeatureType.FRIEND), PlayerLocalData.Instance.PendingPopups);
    }

    [Fact]
    public void WhoseReportIsRefusedGetsHomeAndPaysNothing()
    {
        using var server = Serve();
        Fight(server);
        // Ends the battle on the server in advance. Then the server doesn't know it any more, as after restoring a backup.
        var isOver = false;
        // Sends the defeat past the running stage, which therefore goes on in the client. If this
        // report were refused, isOver would stay false and the wait below would not succeed.
        CampaignHandler.LoseCampaign(new BattleResultMessage { StageId = Stage, ListHero = [0] }, () => isOver = true, refused: () => { });
        Game.StepUntil(() => isOver);
        // Taken after the early defeat, so that its effects don't count as costs of the refused
        // victory.
        var (gold, stamina) = (Gold(server), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina));
        ManagerModeBase.Instance!.Finish(isWin: true);
        Game.StepUntil(() => Panels.CurrentWindow == MainMenuPanelType.Notification);
        Assert.Contains(In<Text>(Panels.GetCurrentPanel()!.Object), text => text.Content == LogicCode.BATTLE_NOT_FOUND.Localize());
        Panels.GetCurrentPanel()!.Close();
        // The canvas can be missing while the scene changes, so this reads it null-safely instead
        // of through Panels.
        Game.StepUntil(() => MainMenuCanvas.Instance?.ControllerPanel.CurrentWindow == MainMenuPanelType.MainScreen);
        Assert.Equal((gold, stamina),
            (DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina)));
        Assert.False(DataAccountPlayer.PlayerCampaign!.IsPassStage(Stage));
        // The refused ending must not leave the game slowed or paused.
        Assert.Equal(1, World.Time.Scale.Value);
        Assert.Equal(0, PlayerLocalData.Instance.FightStamina);
    }

    /// <summary>
    /// Adds the first entries of both reward lists, since a first victory pays both.
    /// </summary>
    private static long PayOfFirstVictory => Loaders.StageDefinition.Get(Stage) is { } stage ? stage.RepeatReward[0].Value + stage.FirstClearReward[0].Value : 0;

    private long Gold(GameServer server)
    {
        var gold = 0L;
        server.Accounts.Change(() => gold = server.Accounts.Open(Player)!.Info.GetMoney(MoneyType.Gold));
        return gold;
    }

    /// <summary>
    /// The order matters: Begin provides the player id, the server then records stage 110102 as won
    /// to open 110103, and Fetch brings that change to the client before the stage starts.
    /// </summary>
    private void Fight(GameServer server)
    {
        Begin();
        server.Accounts.Change(() => server.Accounts.Open(Player)!.Get<PlayerCampaign>().RecordVictory(Stage - 1, questMask: 1));
        Fetch(PlayerDataType.BASIC_INFO, PlayerDataType.CAMPAIGN, PlayerDataType.STATISTICS, PlayerDataType.SERVER_FEATURE);
        EnterHub();
        CampaignHandler.StartCampaign(Stage, isWatchAds: false, id => MapLevelManager.Instance.StartStage(Stage, id));
        // The pattern is also false for null, so this waits through loading until the battle runs.
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        // After a crash, the game tells the player about this stamina.
        Assert.Equal(ManagerModeBase.Instance!.EntryPrice.Value, PlayerLocalData.Instance.FightStamina);
    }
}
