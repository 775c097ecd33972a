namespace Eightfold.Server.Tests;

/// <summary>Opponent search, battles, rankings and season rewards of the arena.</summary>
public sealed class ArenaTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();
    private readonly SetClock _clock = new("2026-07-08");
    private readonly GameServer _server;
    private readonly TestClient _client;

    public ArenaTests()
    {
        _server = new GameServer(_folder.Options(_clock));
        _client = Connect("somebody");
    }

    public void Dispose()
    {
        _client.Dispose();
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void ASearchCostsATicketAndAFightIsCountedOnce()
    {
        var found = Find(_client);
        Assert.Equal(3, found.Count);
        Assert.All(found, rival => Assert.InRange(rival.Elo, 850, 1150));
        // Beginners get opponents with a single hero, like themselves.
        Assert.All(found, rival => Assert.NotEmpty(Assert.Single(rival.Heroes!).Equipment));
        Assert.Equal(4, Money(MoneyType.PVPTicket));

        Assert.Equal(LogicCode.SUCCESS, Play(_client, found[1].PlayerId));
        // A second tap on the same button has no effect.
        Assert.NotEqual(LogicCode.SUCCESS, Play(_client, found[1].PlayerId));
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, End(_client, found[0].PlayerId, isWin: true).LogicCode);
        Assert.Equal(LogicCode.SUCCESS, End(_client, found[1].PlayerId, isWin: true).LogicCode);
        Assert.Equal(1, Read(_client, account => account.Get<PlayerArena>().BattleCount));
    }

    [Fact]
    public void WhoLeavesAFightHasLostItAndNobodyWinsTwice()
    {
        var found = Find(_client);
        Play(_client, found[0].PlayerId);
        var won = End(_client, found[0].PlayerId, isWin: true);
        Assert.Equal((1000, LogicCode.SUCCESS), (won.OldElo, won.LogicCode));
        Assert.Equal(1000 + won.EloChange, Elo);
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, End(_client, found[0].PlayerId, isWin: true).LogicCode);

        var before = Elo;
        Play(_client, Find(_client)[0].PlayerId);
        Play(_client, Find(_client)[0].PlayerId);
        Assert.True(Elo < before);
        Assert.Equal(2, Read(_client, account => account.Get<PlayerArena>().BattleCount));
    }

    [Theory]
    [InlineData(false, 1, LogicCode.BATTLE_NOT_FOUND)]
    [InlineData(true, 0, LogicCode.SUCCESS)]
    public void WhoStartsTheGameAnewHasLostTheFightHeLeft(bool isReconnect, int lost, LogicCode end)
    {
        var rival = Find(_client)[0].PlayerId;
        Play(_client, rival);
        using var again = Connect("somebody", isReconnect);
        var seen = (PlayerArena)Ask<PlayerDataInbound>(again, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA)).Data[PlayerDataType.ARENA];
        Assert.Equal((lost, lost), (seen.BattleCount, seen.LoseStreak));
        Assert.Equal(end, End(again, rival, isWin: true).LogicCode);
    }

    [Fact]
    public void AnotherOpponentHasItsPriceAndALimit()
    {
        Find(_client);
        Change(account => account.Info.Money[MoneyType.Gem] = 50);
        var answers = new List<LogicCode>();
        _client.On(OpCode.ARENA_OPPONENT_CHANGE, new LogicCodeInBound(), answer => answers.Add(answer.LogicCode));
        foreach (var isForAdvert in new[] { false, false, false, true, true })
            _client.Send(OpCode.ARENA_OPPONENT_CHANGE, new OutboundBuilder().PutBool(isForAdvert).PutBool(false));
        _world.StepUntil(() => answers.Count == 5);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], answers);
        Assert.Equal(10, Money(MoneyType.Gem));
    }

    [Fact]
    public void WhoWasPassedOverIsntFoundAgain()
    {
        Change(account => account.Info.Money[MoneyType.PVPTicket] = 5);
        for (var search = 0; search < 5; search++)
        {
            var seen = Find(_client);
            var others = Find(_client, isChange: true);
            Assert.Equal(3, others.Count);
            Assert.Empty(others.IntersectBy(seen.Select(rival => rival.PlayerId), rival => rival.PlayerId));
        }
    }

    [Fact]
    public void PlayersMeetEachOther()
    {
        using var other = Connect("somebody else");
        Play(other, Find(other)[0].PlayerId);
        End(other, Read(other, account => account.Get<ArenaJournal>().CurrentOpponent!.PlayerId), isWin: true);
        var met = Find(_client)[0];
        Assert.Equal(other.Login.PlayerId, met.PlayerId);
        Play(_client, met.PlayerId);
        Read(other, account => account.Get<PlayerArena>().Elo += 30);
        var won = End(_client, met.PlayerId, isWin: true);

        var battles = Battles(other);
        Assert.Equal((_client.Login.PlayerId, true, won.EloChange), (battles[0].Attacker, battles[0].IsAttackerWin, 4 * battles[0].EloChange));
        Assert.Equal(won.EnemyChange, battles[0].EloChange);
        Assert.Equal(met.Elo + 30, battles[0].DefenderElo);
        Assert.Equal(battles[0].DefenderElo - battles[0].EloChange, Read(other, account => account.Get<PlayerArena>().Elo));
        Assert.Equal(LogicCode.SUCCESS, Play(other, _client.Login.PlayerId, isRevenge: true));
        End(other, _client.Login.PlayerId, isWin: true);
        Assert.Equal(LogicCode.PLAYER_NOT_FOUND, Play(other, _client.Login.PlayerId, isRevenge: true));
    }

    [Fact]
    public void WhoWasAttackedWhileAwayHearsOfItOnce()
    {
        var away = _client.Login.PlayerId;
        _client.Leave();
        using var attacker = Connect("somebody else");
        _world.StepUntil(() => !Read(attacker, _ => _server.IsOnline(_server.Accounts.Open(away)!)));
        Read(attacker, account => account.Get<ArenaJournal>().FoundOpponents = [_server.ArenaLeaderboard.CardOf(_server.Accounts.Open(away)!)]);
        Play(attacker, away);
        End(attacker, away, isWin: true);

        using var back = Connect("somebody");
        var told = 0;
        back.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), notice => told += notice.Types.Count(news => news == NotificationType.ARENA_BE_ATTACKED));
        for (var look = 0; look < 2; look++) Ask<PlayerDataInbound>(back, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA));
        Assert.Equal(1, told);
    }

    /// <summary>Lists players near the own rating at every rank, and fits into one message.</summary>
    [Theory]
    [InlineData("2026-07-06", 0, 1250, 2000, 2300, 2700)]
    [InlineData("2026-07-12", 0, 1250, 2000, 2300, 2700, 3600)]
    public void NobodyIsAloneAtHisRank(string day, params int[] elos)
    {
        _clock.Set(day);
        foreach (var elo in elos)
        {
            Change(account => account.Get<PlayerArena>().Elo = elo);
            var boards = Ask<GameRankingInbound>(
                _client, OpCode.RANKING_GET_DATA,
                new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_GROUP_RANKING | 1L << (int)RankingType.ARENA_SERVER_RANKING));
            Assert.Equal(2, boards.Data.Count);
            var group = (RankingBoard<ArenaRankingInBound>)boards.Data[RankingType.ARENA_GROUP_RANKING];
            Assert.InRange(group.RankingList.Count, 10, 50);
            Assert.Equal(group.RankingList.OrderByDescending(row => row.Elo), group.RankingList);
            Assert.Equal(_client.Login.PlayerId, group.RankingList[group.Rank - 1].PlayerId);
            // The client computes the displayed power from the complete gear.
            var rival = group.RankingList.Find(row => row.PlayerId < 0)!;
            Assert.Equal(Json.Write(_server.ArenaLeaderboard.Bots.First(person => person.PlayerId == rival.PlayerId).Heroes!), Json.Write(rival.HeroList!));
        }
        Assert.Equal(3, Find(_client).Count);
    }

    /// <summary>With more players than the ranking has rows.</summary>
    [Fact]
    public void AmongManyOneMeetsHisEqualsAndKnowsHisPlace()
    {
        Change(account => account.Get<PlayerArena>().BattleCount = 100);
        var before = Place();
        _server.Accounts.Change(() =>
        {
            for (var better = 1; better <= 100; better++)
            {
                var other = _server.CreateAccount();
                (other.Get<PlayerArena>().Elo, other.Get<ArenaJournal>().Season) = (1000 + better, _server.ArenaLeaderboard.Season.Season);
                _server.ArenaLeaderboard.UpdateScore(other);
            }
        });
        Assert.Equal(before + 100, Place());
        Assert.All(Find(_client), met => Assert.InRange(met.Elo, 1001, 1010));

        int Place() => Ask<GameRankingInbound>(_client, OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_SERVER_RANKING))
            .Data[RankingType.ARENA_SERVER_RANKING].Rank;
    }

    /// <summary>The ranking contains reduced gear, since the full gear of fifty players doesn't fit into one message.</summary>
    [Fact]
    public void WhoIsLookedUpIsSeenInAllThatHeWears()
    {
        Account best = null!;
        _server.Accounts.Change(() =>
        {
            var heroes = _server.ArenaLeaderboard.Bots.SelectMany(person => person.Heroes!).ToLookup(hero => hero.HeroId);
            for (var elo = 5000; elo < 5050; elo++)
            {
                best = _server.CreateAccount();
                (best.Get<PlayerArena>().Elo, best.Get<ArenaJournal>().Season) = (elo, _server.ArenaLeaderboard.Season.Season);
                best.Heroes.Heroes = [.. heroes.OrderBy(same => same.Key).Select(same => same.ElementAt(elo % same.Count()))];
                best.Heroes.AddOrReplaceFormation(TypeMode.PVPMode, [.. best.Heroes.Heroes.Select(hero => hero.HeroId)]);
                _server.ArenaLeaderboard.UpdateScore(best);
            }
        });
        var worn = Json.Write(best.Heroes.GetOwnFormation(TypeMode.PVPMode));
        Assert.NotEqual(worn, Json.Write(Look(0)!));
        Assert.Equal(worn, Json.Write(Look(best.Id)!));

        List<PlayerHero>? Look(long player) => Ask<GameRankingInbound>(_client, OpCode.RANKING_GET_DATA,
            new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_SERVER_RANKING).PutLong(player))
            .Data[RankingType.ARENA_SERVER_RANKING].GetHeroes(best.Id);
    }

    /// <summary>Applies to bots as well: the ranking shows their new rating after the battle.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatOneGainsTheOtherLoses(bool isWin)
    {
        Change(account => account.Get<PlayerArena>().Elo = 3300);
        var rival = Find(_client)[0];
        Play(_client, rival.PlayerId);
        var end = End(_client, rival.PlayerId, isWin);
        var change = end.EloChange;
        Assert.Equal(change, end.EnemyChange);
        Assert.InRange(change, 1, 150);
        var board = Ask<GameRankingInbound>(_client, OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(1L << (int)RankingType.ARENA_SERVER_RANKING));
        var row = ((RankingBoard<ArenaRankingInBound>)board.Data[RankingType.ARENA_SERVER_RANKING]).RankingList.Find(row => row.PlayerId == rival.PlayerId);
        Assert.Equal(rival.Elo + (isWin ? -change : change), row!.Elo);
    }

    [Fact]
    public void ASeasonPaysByRankAndBeginsLower()
    {
        Play(_client, Find(_client)[0].PlayerId);
        Play(_client, Find(_client)[0].PlayerId);
        Change(account => account.Get<PlayerArena>().Elo = 3400);
        _clock.Set("2026-07-14");
        Find(_client);
        Assert.Equal(2900, Elo);
        Change(account => Assert.Equal(360, account.Get<PlayerMailbox>().PlayerMails[0].ResourcesRewards[0].Value));
        // A season without a battle earns no reward.
        _clock.Set("2026-07-21");
        Find(_client);
        Change(account => Assert.Single(account.Get<PlayerMailbox>().PlayerMails, mail => mail.Subject == "mail_arena"));
    }

    /// <summary>Attacks by others push the player's own battles out of the log before the season ends.</summary>
    [Fact]
    public void WhoHasFoughtOnMondayIsPaidOnTheNextOne()
    {
        _clock.Set("2026-07-13");
        Play(_client, Find(_client)[0].PlayerId);
        End(_client, Read(_client, account => account.Get<ArenaJournal>().CurrentOpponent!.PlayerId), isWin: true);
        for (var look = 0; look < 14; look++)
        {
            Ask<PlayerDataInbound>(_client, OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.ARENA));
            if (look == 12) Assert.DoesNotContain(Battles(_client), battle => battle.Attacker == _client.Login.PlayerId);
            _clock.Pass(TimeSpan.FromHours(12));
        }
        Find(_client);
        Change(account => Assert.Contains(account.Get<PlayerMailbox>().PlayerMails, mail => mail.Subject == "mail_arena"));
    }

    /// <summary>Otherwise new accounts could be created to attack one player: their first victories count double.</summary>
    [Fact]
    public void WhoIsAwayCantBeBeatenDown()
    {
        Change(account => account.Get<PlayerArena>().Elo = 1130);
        for (var i = 0; i < 20; i++)
        {
            using var attacker = Connect($"attacker {i}");
            Read(attacker,
                account => account.Get<ArenaJournal>().FoundOpponents = [_server.ArenaLeaderboard.CardOf(_server.Accounts.Open(_client.Login.PlayerId)!)]);
            Play(attacker, _client.Login.PlayerId);
            Assert.True(End(attacker, _client.Login.PlayerId, isWin: true).EloChange > 0);
        }
        Assert.Equal(1130 - 150, Elo);
        // Being attacked earns no season reward.
        _clock.Set("2026-07-14");
        Find(_client);
        Change(account => Assert.DoesNotContain(account.Get<PlayerMailbox>().PlayerMails, mail => mail.Subject == "mail_arena"));
    }

    [Fact]
    public void WithoutATicketNobodyIsFound()
    {
        var change = new OutboundBuilder().PutLong(0).PutBool(true).PutBool(true);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask<ArenaOpponentInbound>(_client, OpCode.ARENA_OPPONENT_FIND, change).LogicCode);
        Play(_client, Find(_client)[0].PlayerId);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask<ArenaOpponentInbound>(_client, OpCode.ARENA_OPPONENT_FIND, change).LogicCode);
    }

    /// <summary>A restart refunds the ticket, but the next search finds the same opponents. So it can't be used to get easier ones.</summary>
    [Fact]
    public void WhoIsFoundWaitsUntilTheGameIsOpenedAgain()
    {
        var (tickets, found) = (Money(MoneyType.PVPTicket), Find(_client));
        Assert.Equal(LogicCode.SUCCESS, Ask<LogicCodeInBound>(_client, OpCode.ARENA_OPPONENT_CHANGE, new OutboundBuilder().PutBool(true).PutBool(false)).LogicCode);
        _client.Dispose();
        using var again = Connect("somebody");
        Assert.Equal(tickets, Read(again, account => account.Info.GetMoney(MoneyType.PVPTicket)));
        Assert.Equal(LogicCode.PLAYER_NOT_FOUND, Play(again, found[1].PlayerId));
        Assert.Equal(found.Skip(1).Select(rival => rival.PlayerId), Find(again).Select(rival => rival.PlayerId));
        Assert.Equal(tickets - 1, Read(again, account => account.Info.GetMoney(MoneyType.PVPTicket)));
    }

    /// <summary>Collecting the reward of the first place doesn't move the next player up.</summary>
    [Fact]
    public void ThereIsOneFirstChampion()
    {
        using var other = Connect("somebody else");
        TestClient[] players = [_client, other];
        foreach (var player in players)
        {
            Play(player, Find(player)[0].PlayerId);
            End(player, Read(player, account => account.Get<ArenaJournal>().CurrentOpponent!.PlayerId), isWin: true);
            Read(player, account =>
            {
                account.Get<PlayerArena>().Elo = player == _client ? 9000 : 8000;
                _server.ArenaLeaderboard.UpdateScore(account);
                return true;
            });
        }
        _clock.Set("2026-07-14");
        foreach (var player in players) Find(player);
        Assert.Equal([1440, 720], players.Select(player =>
            Read(player, account => account.Get<PlayerMailbox>().PlayerMails.Find(mail => mail.Subject == "mail_arena")!.ResourcesRewards[0].Value)));
    }

    private int Elo => Read(_client, account => account.Get<PlayerArena>().Elo);

    private long Money(MoneyType type) => Read(_client, account => account.Info.GetMoney(type));

    private void Change(Action<Account> change) => _server.Accounts.Change(() => change(_server.Accounts.Open(_client.Login.PlayerId)!));

    private T Read<T>(TestClient player, Func<Account, T> read)
    {
        T found = default!;
        _server.Accounts.Change(() => found = read(_server.Accounts.Open(player.Login.PlayerId)!));
        return found;
    }

    private TestClient Connect(string name, bool isReconnect = false)
    {
        var client = new TestClient(_server.Port, _folder.Path, name) { IsReconnect = isReconnect };
        client.Connect();
        _world.StepUntil(() => client.Login.PlayerId > 0);
        _server.Accounts.Change(() => Gates.Open(_server, _server.Accounts.Open(client.Login.PlayerId)!));
        return client;
    }

    /// <param name="isChange">Whether to replace the opponents found before, for an ad.</param>
    private List<ArenaOpponentInfo> Find(TestClient client, bool isChange = false) =>
        Ask<ArenaOpponentInbound>(client, OpCode.ARENA_OPPONENT_FIND, new OutboundBuilder().PutLong(0).PutBool(isChange).PutBool(isChange)).ArenaOpponentInfo;

    private LogicCode Play(TestClient client, long opponent, bool isRevenge = false) =>
        Ask<LogicCodeInBound>(client, OpCode.ARENA_PLAY, new OutboundBuilder().PutLong(opponent).PutBool(isRevenge)).LogicCode;

    private ArenaBattleResultInbound End(TestClient client, long opponent, bool isWin) =>
        Ask<ArenaBattleResultInbound>(client, OpCode.ARENA_COMPLETE, new OutboundBuilder().PutLong(opponent).PutBool(isWin).PutLongString(""));

    private List<ArenaBattleHistory> Battles(TestClient client) =>
        Ask<ArenaBattleLogInbound>(client, OpCode.HISTORY_LIST_GET, new OutboundBuilder().PutByte(2)).ArenaBattleHistoryCollection.ArenaBattleHistories;

    private T Ask<T>(TestClient client, OpCode opCode, Outbound body) where T : ResultInbound, new()
    {
        T? answer = null;
        client.Ask<T>(opCode, body, given => answer = given);
        _world.StepUntil(() => answer is not null);
        return answer!;
    }
}
