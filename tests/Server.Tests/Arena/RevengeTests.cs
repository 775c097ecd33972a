/*
 * Plays revenge battles through the client's own handlers and screens, then compares the battle
 * log, tickets and Elo with what the fights should leave behind. Both tests start a server, log
 * in, open the features on the account and wait for the arena data before they use the arena. One
 * creates its defeat by losing a real fight and the other writes two defeats into the journal. The
 * battle log arrives through a signal, so ReadLog and the listener share the _battles field.
 */
namespace Eightfold.Server.Tests;

/// <summary>Revenge battles, from the battle log to the result screen.</summary>
public sealed class RevengeTests : RealClient
{
    /// <summary>
    /// Null means that no log has arrived since ReadLog last cleared it. The listener registered in
    /// the first test fills it.
    /// </summary>
    private List<ArenaBattleHistory>? _battles;

    private static long Player => NetworkController.ConnectionHandler!.PlayerId;

    [Fact]
    public void ADefeatIsRevengedOnceAndTheFightCounts()
    {
        using var server = Serve();
        Begin();
        server.Accounts.Change(() => Gates.Open(server, server.Accounts.Open(Player)!));
        OpenCanvas();
        ArenaSignals.ArenaBattleLog.Listen(NetworkController.Instance, answer => _battles = answer.ArenaBattleHistoryCollection.ArenaBattleHistories);
        AccountDataHandler.GetPlayerData(PlayerDataType.ARENA);
        Game.StepUntil(() => DataAccountPlayer.PlayerArena is not null);
        var tickets = Tickets;
        // Each step starts in the callback of the one before, so this line returns before the
        // fight is lost. ReadLog below waits for idle requests, which lets the chain finish.
        ArenaHandler.FindOpponent(isChange: false, isViewAds: false, opponents => ArenaHandler.PlayArena(
            opponents[0], () => ArenaHandler.CompleteArena(opponents[0], isWin: false, new InGameStatisticsMessage(), _ => { }, Refused), Refused), Refused);
        var defeat = Assert.Single(ReadLog());
        Assert.True(defeat.CanBeAvenged(Player));

        ArenaHandler.Revenge(defeat);
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        var duel = (ManagerPVPMode)ManagerModeBase.Instance!;
        Assert.Equal(defeat.OtherPlayerInfo!.Heroes!.Select(hero => hero.HeroId), duel.UserAIInGame.Controllers.Select(hero => hero.Id));
        // A defeated hero can be followed by another one, so the current controller is read again
        // in each round, and a game step lets the battle react before the next check.
        while (!duel.IsFinishGame)
        {
            var enemy = duel.UserAIInGame.CurrentController;
            enemy.Stat.Health.SetPercent(0);
            enemy.OnDead(default);
            Game.Step();
        }
        Game.StepUntil(() => MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel() is ModuleUIArenaResult);

        var battles = ReadLog();
        // The newest battle comes first: the won revenge, then the defeat that caused it.
        Assert.Equal([true, false], battles.Select(battle => battle.IsWonBy(Player)));
        Assert.DoesNotContain(battles, battle => battle.CanBeAvenged(Player));
        // Two tickets are gone since the count was taken, over the lost fight and the revenge
        // together.
        Assert.Equal(tickets - 2, Tickets);
        server.Accounts.Change(() => Assert.Equal(server.Accounts.Open(Player)!.Get<PlayerArena>().Elo, DataAccountPlayer.PlayerArena!.Elo));
    }

    /// <summary>The request names the opponent, not the battle.</summary>
    [Fact]
    public void OfTwoDefeatsByOneTheLatestIsRevenged()
    {
        using var server = Serve();
        Begin();
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(Player)!;
            Gates.Open(server, account);
            account.Get<ArenaJournal>().Battles = [CreateDefeat(heroId: 2, createdTime: 2000), CreateDefeat(heroId: 1, createdTime: 1000)];
        });
        OpenCanvas();
        AccountDataHandler.GetPlayerData(PlayerDataType.ARENA);
        Game.StepUntil(() => DataAccountPlayer.PlayerArena is not null);
        MainMenuCanvas.Open<ModuleUIMainArena>(MainMenuPanelType.ArenaScreen)!.ElementBtns[TabArena.BATTLE_LOG].On = true;
        var rows = new List<BattleLogArena>();
        Game.StepUntil(() => (rows = In<BattleLogArena>(MainMenuCanvas.Instance!.Object)).Count > 0);
        // Both defeats are by player -1, and just the newer row offers the revenge.
        Assert.Equal([true, false], rows.Select(row => row.Object.Child("revengeButton")!.ActiveSelf));

        rows[0].Object.Child("revengeButton")!.Get<Button>()!.Click();
        Game.StepUntil(() => ManagerModeBase.Instance is ManagerPVPMode);
        // Hero 2 belongs to the defeat created at 2000 and hero 1 to the one at 1000, so the hero
        // tells which battle the server chose.
        server.Accounts.Change(() => Assert.Equal(2, server.Accounts.Open(Player)!.Get<ArenaJournal>().CurrentOpponent!.Heroes![0].HeroId));

        static ArenaBattleHistory CreateDefeat(int heroId, long createdTime) => new()
        {
            BattleStringId = $"{createdTime}", Attacker = -1, Defender = Player, IsAttackerWin = true, CreatedTime = createdTime,
            OtherPlayerInfo = new CompactPlayerInfo { PlayerId = -1, Heroes = [new PlayerHero(heroId)] },
        };
    }

    private static long Tickets => DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.PVPTicket);

    private static void Refused() => Assert.Fail("The server refuses.");

    /// <summary>
    /// Needs the battle log listener to be registered first, or the second wait has nothing to end
    /// it. Clearing the field before the request keeps an earlier log from being taken for the new
    /// answer.
    /// </summary>
    private List<ArenaBattleHistory> ReadLog()
    {
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        _battles = null;
        ArenaHandler.GetBattleLog(TypeMode.PVPMode);
        Game.StepUntil(() => _battles is not null);
        return _battles!;
    }
}
