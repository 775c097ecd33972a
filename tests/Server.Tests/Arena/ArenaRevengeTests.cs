/*
 * Plays arena revenge with the client's own handlers and screens against a running server. The
 * first test loses a duel, avenges it from the battle log and checks log, tickets and Elo
 * afterwards. The second writes two defeats into the journal and clicks the revenge button to see
 * which one the server picks. Server accounts are read and changed inside RunAndSave, while the
 * client's state sits in static members that fill as the game is stepped.
 */
namespace Eightfold.Server.Tests;

/// <summary>Revenge battles, from the battle log to the result screen.</summary>
public sealed class ArenaRevengeTests : ClientServerTestBase
{
    /// <summary>
    /// Filled by the listener of the first test. ReadLog sets it to null to tell a new answer from
    /// an old one.
    /// </summary>
    private List<ArenaBattleRecord>? _battleLog;

    private static long PlayerId => NetworkController.ConnectionHandler!.PlayerId;

    [Fact]
    public void DefeatCanBeAvengedOnceAndBattleCounts()
    {
        using var server = StartServer();
        LogIn();
        server.Accounts.RunAndSave(() => FeatureUnlocker.UnlockAll(server, server.Accounts.Open(PlayerId)!));
        CreateMenuCanvas();
        // Has to be registered before ReadLog is called, which otherwise waits for a log that
        // nobody stores.
        ArenaSignals.BattleLogLoaded.Listen(NetworkController.Instance, response => _battleLog = response.History.Battles);
        AccountDataHandler.RequestParts(PlayerDataType.ARENA);
        Game.StepUntil(() => DataAccountPlayer.PlayerArena is not null);
        var tickets = Tickets;
        // The steps are nested because each needs the answer to the one before: search, duel, then
        // the reported defeat. ReadLog waits for the requests to finish before it asks for the
        // log.
        ArenaHandler.FindOpponents(replacesOpponent: false, hasWatchedAd: false, opponents => ArenaHandler.RequestDuel(
            opponents[0], () => ArenaHandler.ReportResult(opponents[0], isWin: false, new InGameStatisticsMessage(), _ => { }, FailOnRefusal), FailOnRefusal),
                FailOnRefusal);
        var defeat = Assert.Single(ReadLog());
        Assert.True(defeat.CanBeAvenged(PlayerId));

        ArenaHandler.TakeRevenge(defeat);
        // The pattern also fails on null, so this waits both for the battle to exist and for its
        // fight to begin.
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        var duel = (ManagerPVPMode)ManagerModeBase.Instance!;
        Assert.Equal(defeat.OtherPlayerInfo!.Heroes!.Select(hero => hero.HeroId), duel.OpponentTeam.Heroes.Select(hero => hero.Id));
        // Kills the current enemy once per frame until the fight ends, so the result doesn't
        // depend on damage or chance.
        while (!duel.IsFightInactive)
        {
            var enemy = duel.OpponentTeam.CurrentHero;
            enemy.Stats.Health.SetFraction(0);
            enemy.OnDead(default);
            Game.Step();
        }
        Game.StepUntil(() => MainMenuCanvas.Instance!.Panels.GetCurrentPanel() is ModuleUIArenaResult);

        var battles = ReadLog();
        // The newest battle comes first: the won revenge, then the defeat. Neither can be avenged
        // now, the defeat because its revenge is used up.
        Assert.Equal([true, false], battles.Select(battle => battle.IsWonBy(PlayerId)));
        Assert.DoesNotContain(battles, battle => battle.CanBeAvenged(PlayerId));
        // One search with its duel and one revenge cost two tickets together.
        Assert.Equal(tickets - 2, Tickets);
        server.Accounts.RunAndSave(() => Assert.Equal(server.Accounts.Open(PlayerId)!.Get<PlayerArena>().Elo, DataAccountPlayer.PlayerArena!.Elo));
    }

    /// <summary>The request names the opponent, not the battle.</summary>
    [Fact]
    public void RevengeFollowsLatestDefeatByOpponent()
    {
        using var server = StartServer();
        LogIn();
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(PlayerId)!;
            FeatureUnlocker.UnlockAll(server, account);
            // Both defeats are by opponent -1, with the newest first. The hero tells them apart
            // later, as the request carries just the opponent.
            account.Get<ArenaJournal>().Battles = [CreateDefeat(heroId: 2, createdTime: 2000), CreateDefeat(heroId: 1, createdTime: 1000)];
        });
        CreateMenuCanvas();
        AccountDataHandler.RequestParts(PlayerDataType.ARENA);
        Game.StepUntil(() => DataAccountPlayer.PlayerArena is not null);
        MainMenuCanvas.Open<ModuleUIMainArena>(PanelType.ArenaScreen)!.ElementBtns[TabArena.BATTLE_LOG].On = true;
        var rows = new List<BattleLogRow>();
        // The assignment inside the condition keeps the rows of the last search for the checks
        // below.
        Game.StepUntil(() => (rows = FindIn<BattleLogRow>(MainMenuCanvas.Instance!.Object)).Count > 0);
        Assert.Equal([true, false], rows.Select(row => row.Object.Child("revengeButton")!.ActiveSelf));

        rows[0].Object.Child("revengeButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerPVPMode);
        // Hero 2 belongs to the defeat at 2000, so the server has taken the later of the two.
        server.Accounts.RunAndSave(() => Assert.Equal(2, server.Accounts.Open(PlayerId)!.Get<ArenaJournal>().CurrentOpponent!.Heroes![0].HeroId));

        // The own player is the defender and the attacker has won, which makes the record a
        // defeat.
        static ArenaBattleRecord CreateDefeat(int heroId, long createdTime) => new()
        {
            Id = $"{createdTime}", AttackerId = -1, DefenderId = PlayerId, HasAttackerWon = true, CreatedTime = createdTime,
            OtherPlayerInfo = new CompactPlayerInfo { PlayerId = -1, Heroes = [new PlayerHero(heroId)] },
        };
    }

    private static long Tickets => DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.PVPTicket);

    private static void FailOnRefusal() => Assert.Fail("The server refuses.");

    /// <summary>
    /// Earlier requests have to finish first, or the log could lack a battle that is still being
    /// reported.
    /// </summary>
    private List<ArenaBattleRecord> ReadLog()
    {
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        _battleLog = null;
        ArenaHandler.RequestBattleLog(TypeMode.PVPMode);
        Game.StepUntil(() => _battleLog is not null);
        return _battleLog!;
    }
}
