namespace Eightfold.Server.Tests;

/// <summary>Permissions and membership in guilds, and the guild war.</summary>
public sealed class GuildTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    /// <summary>A season of the guild war begins on Monday, the battles on Wednesday at 18:00.</summary>
    private readonly SetClock _clock = new("2026-07-06");

    private readonly GameServer _server;
    private readonly TestClient _ann, _bob, _eve;

    public GuildTests()
    {
        _server = new GameServer(_folder.Options(_clock));
        (_ann, _bob, _eve) = (Connect("ann"), Connect("bob"), Connect("eve"));
        foreach (var client in (TestClient[])[_ann, _bob, _eve])
            Change(client, account =>
            {
                account.Info.Money[MoneyType.Gem] = 200;
                Gates.Open(_server, account);
            });
        Assert.Equal(LogicCode.SUCCESS, Found(_ann, "Three"));
    }

    public void Dispose()
    {
        foreach (var client in (TestClient[])[_ann, _bob, _eve]) client.Dispose();
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void OnlyTheMasterRulesAndSomebodyFollowsHim()
    {
        var guildId = Guild(_ann)!.GuildId;
        Assert.Equal([LogicCode.SUCCESS, LogicCode.GUILD_ALREADY_JOINED], [Join(_bob, guildId), Join(_bob, guildId)]);
        // Neither members nor outsiders have the master's permissions.
        foreach (var player in (TestClient[])[_bob, _eve])
            Assert.All(
            [
                Ask(player, OpCode.GUILD_MEMBER_KICK, Of(_ann)), Ask(player, OpCode.GUILD_MEMBER_PROMOTE, Of(player)),
                Ask(player, OpCode.GUILD_ALL_APPLICATION_REJECT, new OutboundBuilder()),
                Ask(player, OpCode.GUILD_INFO_CHANGE, new OutboundBuilder().PutInt(1).PutString("mine")),
                Ask(player, OpCode.GUILD_APPLICATION_MANAGE, new OutboundBuilder().PutLong(_eve.Login.PlayerId).PutBool(true)),
                Ask(player, OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(1)),
            ], code => Assert.Equal(LogicCode.GUILD_FORBIDDEN, code));

        // The remaining member becomes the master. A player who has just left can't rejoin at once.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.GUILD_LEFT_JUST_NOW], [Ask(_ann, OpCode.GUILD_LEAVE, new OutboundBuilder()), Join(_ann, guildId)]);
        Assert.Equal(_bob.Login.PlayerId, Guild(_bob)!.LeaderId);
        Assert.Null(Guild(_ann));
        Assert.Equal(LogicCode.SUCCESS, Ask(_bob, OpCode.GUILD_LEAVE, new OutboundBuilder()));
        Assert.Equal(LogicCode.GUILD_NOT_FOUND, Join(_eve, guildId));
    }

    [Fact]
    public void WhoDeletesHisAccountLeavesNoEmptyChair()
    {
        var guildId = Guild(_ann)!.GuildId;
        Join(_bob, guildId);
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.IsPublic = false);
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.DELLETE_ACCOUNT, new OutboundBuilder()));
        // Sends an application to the new master.
        Assert.Equal(LogicCode.SUCCESS, Join(_eve, guildId));
        Assert.Equal((_bob.Login.PlayerId, 1), (Guild(_bob)!.LeaderId, Guild(_bob)!.AllMembers.Count));
        Assert.Equal(LogicCode.SUCCESS, Ask(_bob, OpCode.DELLETE_ACCOUNT, new OutboundBuilder()));
        Assert.Equal(LogicCode.GUILD_NOT_FOUND, Join(_eve, guildId));
    }

    [Fact]
    public void MembersHearWhatTheMasterDoesAndWhoIsSentAwayIsFree()
    {
        var guildId = Guild(_ann)!.GuildId;
        Join(_bob, guildId);
        Guild(_bob);
        var notificationCount = 0;
        _bob.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), notice => notificationCount += notice.Types.Count(type => type == NotificationType.GUILD_UPDATE));
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_INFO_CHANGE, new OutboundBuilder().PutInt(3).PutString("evenings")));
        _world.StepUntil(() => notificationCount == 1);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS], [Ask(_ann, OpCode.GUILD_MEMBER_KICK, Of(_bob)), Join(_bob, guildId)]);

        // Refused applicants are notified as well.
        Ask(_ann, OpCode.GUILD_MEMBER_KICK, Of(_bob));
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.IsPublic = false);
        Join(_bob, guildId);
        notificationCount = 0;
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_APPLICATION_MANAGE, Of(_bob).PutBool(false)));
        _world.StepUntil(() => notificationCount == 1);
    }

    /// <summary>Also withdraws an application that is recorded in the guild, but not in the player's account.</summary>
    [Fact]
    public void WhoJoinsOneGuildAsksNoOtherAnyMore()
    {
        Read(_eve, account => GetOtherGuild().Applications[account.Id] = 1);
        Ask(_eve, OpCode.GUILD_SEARCH, new OutboundBuilder().PutString("2").PutBool(false));
        Assert.Equal(LogicCode.SUCCESS, Join(_eve, Guild(_ann)!.GuildId));
        Assert.Equal(0, Read(_eve, _ => GetOtherGuild().Applications.Count));

        GuildRecord GetOtherGuild() => _server.Feature<GuildFeature>().All.Single(guild => guild.Id == 2);
    }

    [Fact]
    public void TheLastPlaceIsGivenOnce()
    {
        var guildId = Guild(_ann)!.GuildId;
        Read(_ann, account =>
        {
            var guild = _server.Feature<GuildFeature>().GuildOf(account)!;
            foreach (var bot in _server.ArenaLeaderboard.Bots.Take(28)) guild.Members[bot.PlayerId] = 1;
            return 0;
        });
        Assert.Equal([LogicCode.SUCCESS, LogicCode.GUILD_FULL], [Join(_bob, guildId), Join(_eve, guildId)]);
    }

    /// <summary>Two players report the same stage. It is beaten once, and both can claim its chest.</summary>
    [Fact]
    public void AStageFallsOnceForAllWhoFoughtThere()
    {
        Join(_bob, Guild(_ann)!.GuildId);
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, Play(_ann, 1));
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(1)));
        _clock.Set("2026-07-07", "12:01");
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS, LogicCode.SUCCESS], [Play(_ann, 2), Play(_ann, 1), Play(_bob, 1)]);
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.War.PlayerDonations[-1] = new() { [1] = 97 });
        var (annsResult, bobsResult) = (End(_ann, 1), End(_bob, 1));
        Assert.Equal((3f, 2, 0f, 2), (annsResult.Contribution, annsResult.CurrentStageId, bobsResult.Contribution, bobsResult.CurrentStageId));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS], [Claim(_ann), Claim(_ann), Claim(_bob)]);
        // The battle begins during the season, and is reported after it.
        Assert.Equal(LogicCode.SUCCESS, Play(_ann, 2));
        _clock.Set("2026-07-13");
        Assert.NotEqual(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_WAR_STAGE_COMPLETE, Report(2)));
        Assert.Equal((1, 0), (War(_ann).CurrentGuildStageId, War(_ann).PlayerDonations.Count));
        _world.StepUntil(() => Read(_ann, account => account.Get<PlayerMailbox>().PlayerMails.Exists(mail => mail.Subject == "mail_guild_war")));
    }

    [Fact]
    public void MadeUpMembersDoTheirPart()
    {
        Assert.Equal(LogicCode.SUCCESS, Ask(_eve, OpCode.GUILD_AUTO_JOIN, new OutboundBuilder()));
        Assert.Equal(0, War(_eve).GetStageCompletePercent(1));
        // The bots joined while the clock was years ahead.
        Read(_eve, account =>
        {
            var members = _server.Feature<GuildFeature>().GuildOf(account)!.Members;
            foreach (var member in members.Keys) members[member] = int.MaxValue;
            return true;
        });
        _clock.Set("2026-07-09", "18:00");
        var war = War(_eve);
        Assert.InRange(war.CurrentGuildStageId, 2, 5);
        _clock.Set("2026-07-12", "23:00");
        Assert.InRange(War(_eve).CurrentGuildStageId, 7, 11);
    }

    /// <summary>The strength of a stage depends on the size of the guild.</summary>
    [Fact]
    public void TwoFriendsBringDownAStageInAnEvening()
    {
        Join(_bob, Guild(_ann)!.GuildId);
        // No bots can join a private guild.
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.IsPublic = false);
        _clock.Set("2026-07-08", "19:00");
        var battles = 0;
        for (; War(_ann).CurrentGuildStageId == 1; battles++)
        {
            Assert.InRange(battles, 0, 3);
            var player = battles % 2 == 0 ? _ann : _bob;
            Assert.Equal(LogicCode.SUCCESS, Play(player, 1));
            End(player, 1);
        }
        Assert.Equal(3, battles);
    }

    /// <summary>The guild is founded during the season, after another guild has loaded it.</summary>
    [Fact]
    public void AGuildThatIsFoundedLaterChoosesItsHour()
    {
        War(_ann);
        Assert.Equal(LogicCode.GUILD_NAME_INVALID, Found(_eve, "THREЕ"));
        Assert.Equal(LogicCode.SUCCESS, Found(_eve, "Late"));
        Assert.Equal(LogicCode.SUCCESS, Ask(_eve, OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(1)));
        _clock.Set("2026-07-07", "12:01");
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS], [Play(_ann, 1), Play(_eve, 1)]);
    }

    [Fact]
    public void AGuildWithEmojiForANameOutlivesTheNextOne()
    {
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS], [Found(_bob, "🐉🐉🐉"), Found(_eve, "Four")]);
        Assert.Equal(("🐉🐉🐉", "Four"), (Guild(_bob)!.GuildName, Guild(_eve)!.GuildName));
    }

    [Fact]
    public void AChestIsForWhoFoughtForThisGuild()
    {
        var (annsGuildId, otherGuildId) = (Guild(_ann)!.GuildId, 1);
        Join(_eve, annsGuildId);
        _clock.Set("2026-07-10", "12:00");
        Assert.Equal(LogicCode.SUCCESS, Play(_eve, 1));
        End(_eve, 1);
        Ask(_ann, OpCode.GUILD_MEMBER_KICK, Of(_eve));
        Assert.Equal(LogicCode.SUCCESS, Join(_eve, otherGuildId));
        Assert.InRange(War(_eve).CurrentGuildStageId, 2, 11);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim(_eve));

        Change(_eve, account => account.Get<PlayerGuild>().OnLeaveGuild(0));
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.War.CurrentGuildStageId = 2);
        Join(_eve, annsGuildId);
        Assert.Equal(LogicCode.SUCCESS, Claim(_eve));
    }

    /// <summary>The client computes the members' power from their gear. Gear that doesn't fit into the response is reduced.</summary>
    [Fact]
    public void MembersAreShownWithWhatTheyWear()
    {
        EquipWeapon(bonusCount: 1);
        Assert.Equal(50, Guild(_ann)!.AllMembers[_ann.Login.PlayerId].Heroes[0].Equipment[1].MainValue);
        EquipWeapon(bonusCount: 20_000);
        Assert.Equal((1001, 0), Guild(_ann)!.AllMembers[_ann.Login.PlayerId].Heroes[0].Equipment[1] is var piece ? (piece.Id, piece.ListOpt.Count) : default);

        void EquipWeapon(int bonusCount)
        {
            var random = new Random(1);
            Change(_ann, account => account.Heroes.Heroes[0].Equipment[1] = new PlayerEquipment
            {
                Id = 1001, MainValue = 50, ListOpt = [.. Enumerable.Range(0, bonusCount).Select(_ => new PlayerItemOpt { Id = random.Next() })],
            });
        }
    }

    /// <summary>First, master and member return in the same week, and the master stays. Then only the master stays away.</summary>
    [Fact]
    public void AMasterIsFollowedWhoStaysAwayLongerThanTheOthers()
    {
        Join(_bob, Guild(_ann)!.GuildId);
        var master = _ann.Login.PlayerId;
        Leave(_ann);
        Leave(_bob);
        _clock.Set("2026-10-07");
        using var bob = Connect("bob");
        Assert.Equal(master, Guild(bob)!.LeaderId);
        using var ann = Connect("ann");
        Leave(ann);
        _clock.Set("2026-10-22");
        Assert.Equal(master, Guild(bob)!.LeaderId);
        _clock.Set("2026-10-23");
        Assert.Equal(bob.Login.PlayerId, Guild(bob)!.LeaderId);
    }

    private void Leave(TestClient player)
    {
        player.Dispose();
        _world.StepUntil(() => !Read(player, _server.IsOnline));
    }

    private static BattleResultMessage Result(int stage) => new() { StageId = stage, ListHero = [0], EnemyKilled = { [0] = 500 } };

    private static OutboundBuilder Report(int stage) => new OutboundBuilder().PutJson(Result(stage));

    private static OutboundBuilder Of(TestClient player) => new OutboundBuilder().PutLong(player.Login.PlayerId);

    private GuildDetail? Guild(TestClient player) =>
        ((PlayerGuild)Ask<PlayerDataInbound>(player, OpCode.PLAYER_GET_DATA,
            PlayerDataMask.Of(PlayerDataType.GUILD_BASIC_INFO)).Data[PlayerDataType.GUILD_BASIC_INFO]).GuildDetail;

    private GuildWar War(TestClient player) =>
        ((PlayerEventGuildWar)Ask<EventDataInbound>(player, OpCode.EVENT_DATA_GET,
            new PlayerDataMask().With(GameEventType.GUILD_WAR.GetBit())).Data[GameEventType.GUILD_WAR]).War;

    private LogicCode Found(TestClient player, string name) =>
        Ask(player, OpCode.GUILD_CREATE, new OutboundBuilder().PutString(name).PutInt(2).PutBool(true).PutBool(false));

    private LogicCode Join(TestClient player, int guildId) => Ask(player, OpCode.GUILD_REQUEST_JOIN, new OutboundBuilder().PutInt(guildId));

    private LogicCode Play(TestClient player, int stage) => Ask(player, OpCode.GUILD_WAR_STAGE_PLAY, new OutboundBuilder().PutInt(stage));

    private LogicCode Claim(TestClient player) => Ask(player, OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, new OutboundBuilder().PutInt(1));

    private GuildWarBattleComplete End(TestClient player, int stage) =>
        Ask<GuildWarBattleCompleteInbound>(player, OpCode.GUILD_WAR_STAGE_COMPLETE, Report(stage)).Result;

    private void Change(TestClient player, Action<Account> change) => _server.Accounts.Change(() => change(_server.Accounts.Open(player.Login.PlayerId)!));

    private T Read<T>(TestClient player, Func<Account, T> read)
    {
        T result = default!;
        Change(player, account => result = read(account));
        return result;
    }

    private TestClient Connect(string name)
    {
        var client = new TestClient(_server.Port, _folder.Path, name);
        client.Connect();
        _world.StepUntil(() => client.Login.PlayerId > 0);
        return client;
    }

    private LogicCode Ask(TestClient client, OpCode opCode, Outbound body) => Ask<LogicCodeInBound>(client, opCode, body).LogicCode;

    private T Ask<T>(TestClient client, OpCode opCode, Outbound body) where T : ResultInbound, new()
    {
        T? answer = null;
        client.Ask<T>(opCode, body, given => answer = given);
        _world.StepUntil(() => answer is not null);
        return answer!;
    }
}
