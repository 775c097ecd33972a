/*
 * Runs a game server on a temporary folder with a manual clock and talks to it through test
 * clients, as players would. FindOpponents, StartBattle and CompleteBattle send the three steps of
 * a battle in that order, and Ask steps the world until the answer is there. Read and Change reach
 * into the accounts on the server, to check results or to set up Elo, money and opponents that
 * would take long to earn. Season ends are brought about by moving the clock and then sending a
 * request.
 */
namespace Eightfold.Server.Tests;

/// <summary>Opponent search, battles, rankings and season rewards of the arena.</summary>
public sealed class ArenaTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();
    /// <summary>
    /// Tests move this date forward to end a season, so the dates they set have to be chosen with
    /// it in mind.
    /// </summary>
    private readonly ManualClock _clock = new("2026-07-08");
    private readonly GameServer _server;
    private readonly TestClient _client;

    /// <summary>
    /// The server has to run before Connect can log in. xUnit creates an instance for each test
    /// case, so accounts and rankings don't carry over.
    /// </summary>
    public ArenaTests()
    {
        _server = new GameServer(_folder.Options(_clock));
        _client = Connect("somebody");
    }

    /// <summary>
    /// Goes from the dependent to what it depends on: the client uses the server, and the server
    /// uses the folder.
    /// </summary>
    public void Dispose()
    {
        _client.Dispose();
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void SearchCostsTicketAndBattleCountsOnce()
    {
        var opponents = FindOpponents(_client);
        Assert.Equal(3, opponents.Count);
        // A new account has 1000 Elo, so the range reaches 150 points to either side.
        Assert.All(opponents, opponent => Assert.InRange(opponent.Elo, 850, 1150));
        // Beginners fight against single heroes.
        Assert.All(opponents, opponent => Assert.NotEmpty(Assert.Single(opponent.Heroes!).Equipment));
        // The ticket is already gone after the search, before a battle starts.
        Assert.Equal(4, GetBalance(MoneyType.PVPTicket));

        Assert.Equal(LogicCode.SUCCESS, StartBattle(_client, opponents[1].PlayerId));
        // A second tap on the same button has no effect.
        Assert.NotEqual(LogicCode.SUCCESS, StartBattle(_client, opponents[1].PlayerId));
        // The running battle is against opponents[1]. A result for another opponent is refused and
        // leaves that battle open, as the next line shows.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, CompleteBattle(_client, opponents[0].PlayerId, isWin: true).LogicCode);
        Assert.Equal(LogicCode.SUCCESS, CompleteBattle(_client, opponents[1].PlayerId, isWin: true).LogicCode);
        Assert.Equal(1, Read(_client, account => account.Get<PlayerArena>().BattleCount));
    }

    [Fact]
    public void AbandonedBattleIsLostAndVictoryCountsOnce()
    {
        var opponents = FindOpponents(_client);
        StartBattle(_client, opponents[0].PlayerId);
        var result = CompleteBattle(_client, opponents[0].PlayerId, isWin: true);
        Assert.Equal((1000, LogicCode.SUCCESS), (result.OldElo, result.LogicCode));
        // The first battle is won, so the change is added to the 1000 points from before.
        Assert.Equal(1000 + result.EloChange, Elo);
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, CompleteBattle(_client, opponents[0].PlayerId, isWin: true).LogicCode);

        var previousElo = Elo;
        StartBattle(_client, FindOpponents(_client)[0].PlayerId);
        // The battle started in the line before was not completed. Searching and starting again
        // turns it into a defeat, which lowers the Elo.
        StartBattle(_client, FindOpponents(_client)[0].PlayerId);
        Assert.True(Elo < previousElo);
        // The victory and the abandoned battle count. The battle that is still running doesn't.
        Assert.Equal(2, Read(_client, account => account.Get<PlayerArena>().BattleCount));
    }

    /// <summary>
    /// A new login under the same name forfeits the running battle: one battle, one defeat, and its
    /// result is no longer accepted. A reconnect leaves the battle open, so nothing is counted yet
    /// and the victory can be reported.
    /// </summary>
    [Theory]
    [InlineData(false, 1, LogicCode.BATTLE_NOT_FOUND)]
    [InlineData(true, 0, LogicCode.SUCCESS)]
    public void RestartLosesBattleButReconnectResumesIt(bool isReconnect, int expectedLosses, LogicCode expectedResult)
    {
        var opponentId = FindOpponents(_client)[0].PlayerId;
        StartBattle(_client, opponentId);
        using var restarted = Connect("somebody", isReconnect);
        var arena = (PlayerArena)Ask<PlayerDataInbound>(restarted, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA)).Data[PlayerDataType.ARENA];
        Assert.Equal((expectedLosses, expectedLosses), (arena.BattleCount, arena.LoseStreak));
        Assert.Equal(expectedResult, CompleteBattle(restarted, opponentId, isWin: true).LogicCode);
    }

    [Fact]
    public void ChangingOpponentCostsGemsOrLimitedAds()
    {
        FindOpponents(_client);
        Change(account => account.Info.Money[MoneyType.Gem] = 50);
        var results = new List<LogicCode>();
        // The five requests are sent without waiting in between. The listener collects the
        // answers, and their order is compared with the order of sending.
        _client.On(OpCode.ARENA_OPPONENT_CHANGE, new LogicCodeInBound(), response => results.Add(response.LogicCode));
        foreach (var isForAd in new[] { false, false, false, true, true })
            _client.Send(OpCode.ARENA_OPPONENT_CHANGE, new OutboundBuilder().PutBool(isForAd).PutBool(false));
        _world.StepUntil(() => results.Count == 5);
        // The 50 gems pay for two changes, and the third is refused. One change for an ad
        // succeeds, and the second is refused.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], results);
        // Two changes at 20 gems each leave 50 - 40 = 10. The refused ones cost nothing.
        Assert.Equal(10, GetBalance(MoneyType.Gem));
    }

    [Fact]
    public void ReplacedOpponentsAreNotFoundAgain()
    {
        // Pays for the five searches below. The replacements are paid with an ad.
        Change(account => account.Info.Money[MoneyType.PVPTicket] = 5);
        for (var search = 0; search < 5; search++)
        {
            var skipped = FindOpponents(_client);
            var replacements = FindOpponents(_client, isReplacement: true);
            Assert.Equal(3, replacements.Count);
            // Compares by player ID: none of the three skipped opponents may be among the three
            // replacements.
            Assert.Empty(replacements.IntersectBy(skipped.Select(opponent => opponent.PlayerId), opponent => opponent.PlayerId));
        }
    }

    [Fact]
    public void PlayersFightEachOtherAndDefenderCanTakeRevenge()
    {
        using var defender = Connect("somebody else");
        // The defender wins a battle first. The test then relies on the search of the other player
        // listing them in first place.
        StartBattle(defender, FindOpponents(defender)[0].PlayerId);
        CompleteBattle(defender, Read(defender, account => account.Get<ArenaJournal>().CurrentOpponent!.PlayerId), isWin: true);
        var foundDefender = FindOpponents(_client)[0];
        Assert.Equal(defender.Login.PlayerId, foundDefender.PlayerId);
        StartBattle(_client, foundDefender.PlayerId);
        // Read saves what its function changes, so this raises the defender's Elo while the battle
        // is running. The log has to show the value at the end of the battle, 30 above the one
        // found by the search.
        Read(defender, account => account.Get<PlayerArena>().Elo += 30);
        var result = CompleteBattle(_client, foundDefender.PlayerId, isWin: true);

        var battles = GetBattleLog(defender);
        // The attacker gains four times what the defender loses: a gain of 40 would cost the
        // defender 10.
        Assert.Equal((_client.Login.PlayerId, true, result.EloChange), (battles[0].AttackerId, battles[0].HasAttackerWon, 4 * battles[0].EloChange));
        Assert.Equal(result.OpponentEloChange, battles[0].EloChange);
        Assert.Equal(foundDefender.Elo + 30, battles[0].DefenderElo);
        // The defender's Elo falls by the logged change, counted from the raised value.
        Assert.Equal(battles[0].DefenderElo - battles[0].EloChange, Read(defender, account => account.Get<PlayerArena>().Elo));
        Assert.Equal(LogicCode.SUCCESS, StartBattle(defender, _client.Login.PlayerId, isRevenge: true));
        CompleteBattle(defender, _client.Login.PlayerId, isWin: true);
        // The same defeat can't be avenged twice, even though the revenge was won.
        Assert.Equal(LogicCode.PLAYER_NOT_FOUND, StartBattle(defender, _client.Login.PlayerId, isRevenge: true));
    }

    /// <summary>The second rank begins at 1,040 points.</summary>
    [Fact]
    public void RankReachedByDefendingIsRewarded()
    {
        FindOpponents(_client);
        using var attacker = Connect("somebody else");
        // Five points short of the second rank, so the successful defence has to bring at least
        // five.
        Read(_client, account => account.Get<PlayerArena>().Elo = 1035);
        // Puts the player among the attacker's found opponents directly, because the search might
        // pick others and a battle needs a found opponent.
        Read(attacker, account => account.Get<ArenaJournal>().FoundOpponents =
            [_server.ArenaLeaderboard.GetOpponentInfo(_server.Accounts.Open(_client.Login.PlayerId)!)]);
        StartBattle(attacker, _client.Login.PlayerId);
        CompleteBattle(attacker, _client.Login.PlayerId, isWin: false);
        // The progress of the first and second rank is done, although the player has not attacked
        // anyone.
        Assert.Equal([1, 2], Read(_client, account => account.Get<PlayerAchievement>().ArenaAchievementProgress.GetIds(QuestState.Done)));
    }

    [Fact]
    public void OfflineDefenderIsNotifiedOnceOnReturn()
    {
        var defenderId = _client.Login.PlayerId;
        _client.DisconnectGracefully();
        using var attacker = Connect("somebody else");
        // The server notices the disconnection with a delay. An attack before that would meet a
        // defender who still counts as online. Read serves here to run the check inside
        // RunAndSave, and the attacker's account is ignored.
        _world.StepUntil(() => !Read(attacker, _ => _server.IsOnline(_server.Accounts.Open(defenderId)!)));
        Read(attacker, account => account.Get<ArenaJournal>().FoundOpponents = [_server.ArenaLeaderboard.GetOpponentInfo(_server.Accounts.Open(defenderId)!)]);
        StartBattle(attacker, defenderId);
        CompleteBattle(attacker, defenderId, isWin: true);
        // Bots only attack players who have fought themselves.
        Read(attacker, _ => _server.Accounts.Open(defenderId)!.Get<PlayerArena>().BattleCount = 1);

        using var defender = Connect("somebody");
        var notificationCount = 0;
        // Adds up the notices over both data requests below. The first has to bring the notice and
        // the second must not repeat it.
        defender.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(),
            notice => notificationCount += notice.Types.Count(type => type == NotificationType.ARENA_BE_ATTACKED));
        for (var i = 0; i < 2; i++) Ask<PlayerDataInbound>(defender, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA));
        Assert.Equal(1, notificationCount);
    }

    /// <summary>Friends of similar strength don't protect an absent player.</summary>
    [Fact]
    public void BotsAttackAbsentPlayerWithEqualFriend()
    {
        using var friend = Connect("somebody else");
        foreach (var player in (TestClient[])[friend, _client])
        {
            // Negative IDs belong to bots. Fighting one keeps the two friends from changing each
            // other's Elo.
            var botId = FindOpponents(player).Find(opponent => opponent.PlayerId < 0)!.PlayerId;
            StartBattle(player, botId);
            CompleteBattle(player, botId, isWin: true);
        }
        // Fifteen hours have to bring exactly three attacks by bots, although a friend with a
        // similar rating could be attacked instead.
        _clock.Advance(TimeSpan.FromHours(15));
        Ask<PlayerDataInbound>(_client, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA));
        Assert.Equal(3, GetBattleLog(_client).Count(battle => battle.AttackerId < 0));
    }

    /// <summary>At every rank, the ranking lists players with a similar rating, and fits into one message.</summary>
    [Theory]
    [InlineData("2026-07-06", 0, 1250, 2000, 2300, 2700)]
    [InlineData("2026-07-12", 0, 1250, 2000, 2300, 2700, 3600)]
    public void RankingIsPopulatedAtEveryRank(string day, params int[] elos)
    {
        // One case sets the clock back from the 8th, the other moves it forward. The later day
        // also tests 3600 Elo.
        _clock.Set(day);
        foreach (var elo in elos)
        {
            Change(account => account.Get<PlayerArena>().Elo = elo);
            // The request holds one bit for each wanted ranking. Two bits are set, so two boards
            // have to come back.
            var rankings = Ask<GameRankingInbound>(
                _client, OpCode.RANKING_GET_DATA,
                new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_GROUP_RANKING | 1L << (int)RankingType.ARENA_SERVER_RANKING));
            Assert.Equal(2, rankings.Data.Count);
            var group = (RankingBoard<ArenaRankingRow>)rankings.Data[RankingType.ARENA_GROUP_RANKING];
            Assert.InRange(group.RankingList.Count, 10, 50);
            // OrderByDescending keeps the order of equal elements, so rows with the same Elo don't
            // fail this comparison.
            Assert.Equal(group.RankingList.OrderByDescending(row => row.Elo), group.RankingList);
            // Rank counts from 1 and the list from 0, hence the subtraction.
            Assert.Equal(_client.Login.PlayerId, group.RankingList[group.Rank - 1].PlayerId);
            // The client computes the displayed power from the complete gear.
            var bot = group.RankingList.Find(row => row.PlayerId < 0)!;
            // Comparing the written JSON compares the gear by content, however the two lists were
            // created.
            Assert.Equal(Json.Write(_server.ArenaLeaderboard.Bots.First(candidate => candidate.PlayerId == bot.PlayerId).Heroes!), Json.Write(bot.HeroList!));
        }
        // Even at the highest Elo of the case, the search still has to find three opponents.
        Assert.Equal(3, FindOpponents(_client).Count);
    }

    /// <summary>Tests a ranking with more players than rows.</summary>
    [Fact]
    public void LargeRankingFindsExactRankAndEqualOpponents()
    {
        // The search for a new account may reach 150 points away, as the first test allows. After
        // 100 battles, this test expects much closer opponents.
        Change(account => account.Get<PlayerArena>().BattleCount = 100);
        var previousRank = GetRank();
        _server.Accounts.RunAndSave(() =>
        {
            // Creates one player for each Elo from 1001 to 1100. They are all ahead of the player
            // with 1000 points, whose rank therefore drops by exactly 100.
            for (var lead = 1; lead <= 100; lead++)
            {
                var account = _server.CreateAccount();
                (account.Get<PlayerArena>().Elo, account.Get<ArenaJournal>().Season) = (1000 + lead, _server.ArenaLeaderboard.CurrentSeason.Season);
                // Elo and season are set directly on the account, so the leaderboard has to be
                // told.
                _server.ArenaLeaderboard.UpdateScore(account);
            }
        });
        Assert.Equal(previousRank + 100, GetRank());
        // The ten nearest of the new players have 1001 to 1010 points. An opponent outside this
        // range means that closer ones were passed over.
        Assert.All(FindOpponents(_client), opponent => Assert.InRange(opponent.Elo, 1001, 1010));

        int GetRank() => Ask<GameRankingInbound>(_client, OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_SERVER_RANKING))
            .Data[RankingType.ARENA_SERVER_RANKING].Rank;
    }

    /// <summary>The ranking contains reduced gear, since the full gear of fifty players doesn't fit into one message.</summary>
    [Fact]
    public void SelectedPlayerInRankingHasFullGear()
    {
        // Assigned in the loop below and left at the last account, which has the highest Elo,
        // 5049.
        Account best = null!;
        _server.Accounts.RunAndSave(() =>
        {
            // Groups the heroes of the bots by ID, which gives several variants of gear for a
            // hero.
            var heroes = _server.ArenaLeaderboard.Bots.SelectMany(bot => bot.Heroes!).ToLookup(hero => hero.HeroId);
            for (var elo = 5000; elo < 5050; elo++)
            {
                best = _server.CreateAccount();
                (best.Get<PlayerArena>().Elo, best.Get<ArenaJournal>().Season) = (elo, _server.ArenaLeaderboard.CurrentSeason.Season);
                // Takes one variant of each hero and varies it with the Elo. Of 4 variants, 5001
                // takes the one at index 5001 % 4 = 1.
                best.Heroes.Heroes = [.. heroes.OrderBy(variants => variants.Key).Select(variants => variants.ElementAt(elo % variants.Count()))];
                best.Heroes.SetFormation(TypeMode.PVPMode, [.. best.Heroes.Heroes.Select(hero => hero.HeroId)]);
                _server.ArenaLeaderboard.UpdateScore(best);
            }
        });
        var fullGear = Json.Write(best.Heroes.GetOwnFormation(TypeMode.PVPMode));
        // With 0 as the detailed player, the row has to contain less than the full gear. Without
        // this check, the next one could pass although nothing is reduced.
        Assert.NotEqual(fullGear, Json.Write(GetRankedHeroes(0)!));
        Assert.Equal(fullGear, Json.Write(GetRankedHeroes(best.Id)!));

        // The second number selects the player whose gear is sent in full. The result is read from
        // the row of the best player in both calls.
        List<PlayerHero>? GetRankedHeroes(long detailedPlayerId) => Ask<GameRankingInbound>(_client, OpCode.RANKING_GET_DATA,
            new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_SERVER_RANKING).PutLong(detailedPlayerId))
            .Data[RankingType.ARENA_SERVER_RANKING].GetHeroes(best.Id);
    }

    /// <summary>The Elo of bots changes as well: the ranking shows the new value after the battle.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WinnersGainEqualsLosersLoss(bool isWin)
    {
        Change(account => account.Get<PlayerArena>().Elo = 3300);
        var opponent = FindOpponents(_client)[0];
        StartBattle(_client, opponent.PlayerId);
        var result = CompleteBattle(_client, opponent.PlayerId, isWin);
        // The change is a positive amount after a victory as well as after a defeat, so the
        // direction has to come from isWin.
        var eloChange = result.EloChange;
        Assert.Equal(eloChange, result.OpponentEloChange);
        Assert.InRange(eloChange, 1, 150);
        var board = Ask<GameRankingInbound>(_client, OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_SERVER_RANKING));
        var row = ((RankingBoard<ArenaRankingRow>)board.Data[RankingType.ARENA_SERVER_RANKING]).RankingList.Find(row => row.PlayerId == opponent.PlayerId);
        // With an opponent at 3200 and a change of 20, the ranking has to show 3180 after a
        // victory and 3220 after a defeat.
        Assert.Equal(opponent.Elo + (isWin ? -eloChange : eloChange), row!.Elo);
    }

    [Fact]
    public void SeasonEndRewardsRankAndLowersElo()
    {
        StartBattle(_client, FindOpponents(_client)[0].PlayerId);
        // The second start turns the first battle into a defeat. This gives the account a counted
        // battle in the season, without which there would be no reward.
        StartBattle(_client, FindOpponents(_client)[0].PlayerId);
        Change(account => account.Get<PlayerArena>().Elo = 3400);
        _clock.Set("2026-07-14");
        // This request makes the server settle the season that ended on the moved clock, before
        // Elo and mail are checked.
        FindOpponents(_client);
        // The season end takes 500 of the 3400 points.
        Assert.Equal(2900, Elo);
        Change(account => Assert.Equal(360, account.Get<PlayerMailbox>().GeneralMails[0].ResourceRewards[0].Amount));
        // A season without a battle earns no reward.
        _clock.Set("2026-07-21");
        FindOpponents(_client);
        // The mail of the first season is still there, so a second one would make this fail.
        Change(account => Assert.Single(account.Get<PlayerMailbox>().GeneralMails, mail => mail.SubjectKey == "mail_arena"));
    }

    /// <summary>Attacks by others push the player's own battles out of the log before the season ends.</summary>
    [Fact]
    public void SeasonRewardDoesNotDependOnBattleLog()
    {
        _clock.Set("2026-07-13");
        StartBattle(_client, FindOpponents(_client)[0].PlayerId);
        // The opponent is read from the journal, since the result of the search wasn't kept.
        CompleteBattle(_client, Read(_client, account => account.Get<ArenaJournal>().CurrentOpponent!.PlayerId), isWin: true);
        // Fourteen steps of 12 hours make seven days and lead past the season end. The data
        // request in each step lets attacks by others arrive in between.
        for (var i = 0; i < 14; i++)
        {
            Ask<PlayerDataInbound>(_client, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA));
            // Checks after six days that the log no longer contains the player's own battle.
            // Otherwise the reward at the end would prove nothing about the log.
            if (i == 12) Assert.DoesNotContain(GetBattleLog(_client), battle => battle.AttackerId == _client.Login.PlayerId);
            _clock.Advance(TimeSpan.FromHours(12));
        }
        FindOpponents(_client);
        Change(account => Assert.Contains(account.Get<PlayerMailbox>().GeneralMails, mail => mail.SubjectKey == "mail_arena"));
    }

    /// <summary>Limits the damage by new accounts, which are free, and whose first victories count double.</summary>
    [Fact]
    public void OfflineDefenderLosesLimitedElo()
    {
        Change(account => account.Get<PlayerArena>().Elo = 1130);
        // Twenty different accounts attack and win, more than enough to reach the limit on the
        // loss.
        for (var i = 0; i < 20; i++)
        {
            using var attacker = Connect($"attacker {i}");
            Read(attacker,
                account =>
                    account.Get<ArenaJournal>().FoundOpponents = [_server.ArenaLeaderboard.GetOpponentInfo(_server.Accounts.Open(_client.Login.PlayerId)!)]);
            StartBattle(attacker, _client.Login.PlayerId);
            // The attackers gain Elo even when the defender has nothing more to lose.
            Assert.True(CompleteBattle(attacker, _client.Login.PlayerId, isWin: true).EloChange > 0);
        }
        // The loss stops at 150 points in total, which leaves 980.
        Assert.Equal(1130 - 150, Elo);
        // Being attacked earns no season reward.
        _clock.Set("2026-07-14");
        FindOpponents(_client);
        Change(account => Assert.DoesNotContain(account.Get<PlayerMailbox>().GeneralMails, mail => mail.SubjectKey == "mail_arena"));
    }

    [Fact]
    public void OpponentsCanOnlyBeReplacedDuringSearch()
    {
        // The same body as FindOpponents sends for a replacement. It is refused before any search,
        // and again once a battle has started.
        var change = new OutboundBuilder().PutLong(0).PutBool(true).PutBool(true);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask<ArenaOpponentInbound>(_client, OpCode.ARENA_OPPONENT_FIND, change).LogicCode);
        StartBattle(_client, FindOpponents(_client)[0].PlayerId);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask<ArenaOpponentInbound>(_client, OpCode.ARENA_OPPONENT_FIND, change).LogicCode);
    }

    /// <summary>A restart refunds the ticket, but the next search finds the same opponents. So it can't be used to get easier ones.</summary>
    [Fact]
    public void FoundOpponentsAreKeptAfterRestart()
    {
        // The tuple is evaluated from left to right, so the balance is read before the search
        // takes its ticket.
        var (tickets, opponents) = (GetBalance(MoneyType.PVPTicket), FindOpponents(_client));
        // Skips the first opponent for an ad. The search after the restart must not bring this one
        // back.
        Assert.Equal(LogicCode.SUCCESS,
            Ask<LogicCodeInBound>(_client, OpCode.ARENA_OPPONENT_CHANGE, new OutboundBuilder().PutBool(true).PutBool(false)).LogicCode);
        _client.Dispose();
        using var restarted = Connect("somebody");
        Assert.Equal(tickets, Read(restarted, account => account.Info.GetMoney(MoneyType.PVPTicket)));
        // The opponents are remembered, but a battle needs a new search first, which costs a
        // ticket again.
        Assert.Equal(LogicCode.PLAYER_NOT_FOUND, StartBattle(restarted, opponents[1].PlayerId));
        // The remaining opponents come back in the same order, without the skipped one.
        Assert.Equal(opponents.Skip(1).Select(opponent => opponent.PlayerId), FindOpponents(restarted).Select(opponent => opponent.PlayerId));
        Assert.Equal(tickets - 1, Read(restarted, account => account.Info.GetMoney(MoneyType.PVPTicket)));
    }

    /// <summary>Collecting the reward of the first place doesn't move the next player up.</summary>
    [Fact]
    public void OnlyOnePlayerGetsFirstPlaceReward()
    {
        using var runnerUp = Connect("somebody else");
        TestClient[] players = [_client, runnerUp];
        foreach (var player in players)
        {
            // Both players win a battle, as a season without one earns no reward.
            StartBattle(player, FindOpponents(player)[0].PlayerId);
            CompleteBattle(player, Read(player, account => account.Get<ArenaJournal>().CurrentOpponent!.PlayerId), isWin: true);
            Read(player, account =>
            {
                account.Get<PlayerArena>().Elo = player == _client ? 9000 : 8000;
                // The Elo is written directly to the account, so the leaderboard has to be updated
                // for the places to be right.
                _server.ArenaLeaderboard.UpdateScore(account);
                return true;
            });
        }
        _clock.Set("2026-07-14");
        // The first player collects before the runner-up. If that freed the first place, the
        // second would get 1440 instead of 720.
        foreach (var player in players) FindOpponents(player);
        Assert.Equal([1440, 720], players.Select(player =>
            Read(player, account => account.Get<PlayerMailbox>().GeneralMails.Find(mail => mail.SubjectKey == "mail_arena")!.ResourceRewards[0].Amount)));
    }

    private int Elo => Read(_client, account => account.Get<PlayerArena>().Elo);

    private long GetBalance(MoneyType type) => Read(_client, account => account.Info.GetMoney(type));

    /// <summary>
    /// Exceptions inside the function reach the test, so it is also used for checks on the account.
    /// </summary>
    private void Change(Action<Account> change) => _server.Accounts.RunAndSave(() => change(_server.Accounts.Open(_client.Login.PlayerId)!));

    /// <summary>
    /// Returns a value from the account on the server, not from what the client has received. It
    /// relies on RunAndSave running the function before it returns. Changes made by the function
    /// are kept, which several tests use.
    /// </summary>
    private T Read<T>(TestClient player, Func<Account, T> read)
    {
        T result = default!;
        _server.Accounts.RunAndSave(() => result = read(_server.Accounts.Open(player.Login.PlayerId)!));
        return result;
    }

    /// <summary>
    /// The same name leads to the same account, so connecting again under it stands for a restart
    /// or, with isReconnect, a resumed connection. The player ID is 0 until the login is answered,
    /// and the features can be unlocked only after that.
    /// </summary>
    private TestClient Connect(string name, bool isReconnect = false)
    {
        var client = new TestClient(_server.GamePort, _folder.Path, name) { IsReconnect = isReconnect };
        client.Connect();
        _world.StepUntil(() => client.Login.PlayerId > 0);
        _server.Accounts.RunAndSave(() => FeatureUnlocker.UnlockAll(_server, _server.Accounts.Open(client.Login.PlayerId)!));
        return client;
    }

    /// <param name="isReplacement">Whether to replace the opponents found before, for an ad.</param>
    private List<ArenaOpponentInfo> FindOpponents(TestClient client, bool isReplacement = false) =>
        Ask<ArenaOpponentInbound>(client, OpCode.ARENA_OPPONENT_FIND,
            new OutboundBuilder().PutLong(0).PutBool(isReplacement).PutBool(isReplacement)).Opponents;

    /// <summary>
    /// The opponent has to come from the last search, or for a revenge from a defeat in the battle
    /// log.
    /// </summary>
    private LogicCode StartBattle(TestClient client, long opponent, bool isRevenge = false) =>
        Ask<LogicCodeInBound>(client, OpCode.ARENA_PLAY, new OutboundBuilder().PutLong(opponent).PutBool(isRevenge)).LogicCode;

    private ArenaBattleResultInbound CompleteBattle(TestClient client, long opponent, bool isWin) =>
        Ask<ArenaBattleResultInbound>(client, OpCode.ARENA_COMPLETE, new OutboundBuilder().PutLong(opponent).PutBool(isWin).PutLongString(""));

    private List<ArenaBattleRecord> GetBattleLog(TestClient client) =>
        Ask<ArenaBattleLogInbound>(client, OpCode.HISTORY_LIST_GET, new OutboundBuilder().PutByte(2)).History.Battles;

    /// <summary>
    /// Sends the request and steps the world until the answer has arrived, so tests can be written
    /// as a plain sequence. A refusal is an answer too and comes back in its LogicCode.
    /// </summary>
    private T Ask<T>(TestClient client, OpCode opCode, Outbound body) where T : ResultInbound, new()
    {
        T? response = null;
        client.Ask<T>(opCode, body, received => response = received);
        _world.StepUntil(() => response is not null);
        return response!;
    }
}
