/*
 * Tests the rules of guilds and of the guild war on a running server with three connected players:
 * Ann, who has founded the guild "Three", Bob and Eve. Ask sends a request and steps the world
 * until the reply is in, so one request is finished before the next begins. Preconditions such as
 * stage progress or privacy are written straight into the server's records through Change and
 * Read. Time passes by setting the manual clock, which decides whether battles are open, when a
 * season ends and how long a master has been away.
 */
namespace Eightfold.Server.Tests;

/// <summary>Permissions and membership in guilds, and the guild war.</summary>
public sealed class GuildTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    /// <summary>A season of the guild war begins on Monday, the battles on Wednesday at 18:00.</summary>
    private readonly ManualClock _clock = new("2026-07-06");

    private readonly GameServer _server;
    /// <summary>
    /// Ann is the master of "Three" at the start of each test, Bob and Eve have no guild.
    /// </summary>
    private readonly TestClient _ann, _bob, _eve;

    public GuildTests()
    {
        _server = new GameServer(_folder.Options(_clock));
        (_ann, _bob, _eve) = (Connect("ann"), Connect("bob"), Connect("eve"));
        // All three get gems and features, because Bob and Eve found guilds in some tests too.
        foreach (var client in (TestClient[])[_ann, _bob, _eve])
            Change(client, account =>
            {
                account.Info.Money[MoneyType.Gem] = 200;
                FeatureUnlocker.UnlockAll(_server, account);
            });
        // The guild is public, so Join admits a player at once until a test sets IsPublic to
        // false.
        Assert.Equal(LogicCode.SUCCESS, CreateGuild(_ann, "Three"));
    }

    public void Dispose()
    {
        // Taken down in reverse order: the clients before the server they are connected to, the
        // server before the folder it was given.
        foreach (var client in (TestClient[])[_ann, _bob, _eve]) client.Dispose();
        _server.Dispose();
        _folder.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void OnlyMasterManagesGuildAndIsSucceeded()
    {
        var guildId = GetGuild(_ann)!.GuildId;
        // Elements of a collection expression are evaluated from left to right, so Bob is a member
        // when the second request is sent. Other tests depend on this order too.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.GUILD_ALREADY_JOINED], [Join(_bob, guildId), Join(_bob, guildId)]);
        // Neither members nor outsiders have the master's permissions.
        foreach (var player in (TestClient[])[_bob, _eve])
            Assert.All(
            [
                Ask(player, OpCode.GUILD_MEMBER_KICK, PlayerIdOf(_ann)), Ask(player, OpCode.GUILD_MEMBER_PROMOTE, PlayerIdOf(player)),
                Ask(player, OpCode.GUILD_ALL_APPLICATION_REJECT, new OutboundBuilder()),
                Ask(player, OpCode.GUILD_INFO_CHANGE, new OutboundBuilder().PutInt(1).PutString("mine")),
                Ask(player, OpCode.GUILD_APPLICATION_MANAGE, new OutboundBuilder().PutLong(_eve.Login.PlayerId).PutBool(true)),
                Ask(player, OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(1)),
            ], code => Assert.Equal(LogicCode.GUILD_FORBIDDEN, code));

        // The remaining member becomes the master. A player who has just left can't rejoin at once.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.GUILD_LEFT_JUST_NOW], [Ask(_ann, OpCode.GUILD_LEAVE, new OutboundBuilder()), Join(_ann, guildId)]);
        Assert.Equal(_bob.Login.PlayerId, GetGuild(_bob)!.LeaderId);
        Assert.Null(GetGuild(_ann));
        Assert.Equal(LogicCode.SUCCESS, Ask(_bob, OpCode.GUILD_LEAVE, new OutboundBuilder()));
        // With its last member the guild has ceased to exist, so even its former id is refused.
        Assert.Equal(LogicCode.GUILD_NOT_FOUND, Join(_eve, guildId));
    }

    /// <summary>Clients can ask for any number of guilds that don't exist.</summary>
    [Fact]
    public void UnknownGuildIsNotStored()
    {
        const int guildId = 123_456;
        Assert.Equal(LogicCode.GUILD_NOT_FOUND, Join(_eve, guildId));
        // A guild's record is kept as a shared account under the offset plus its id. Nothing may
        // be found there after the failed request.
        _server.Accounts.RunAndSave(() => Assert.Null(_server.Accounts.FindShared(GuildFeature.SharedAccountOffset + guildId)));
    }

    [Fact]
    public void DeletedAccountLeavesGuild()
    {
        var guildId = GetGuild(_ann)!.GuildId;
        Join(_bob, guildId);
        // From now on, Join only files an application. Eve must not count as a member below.
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.IsPublic = false);
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.DELETE_ACCOUNT, new OutboundBuilder()));
        // Sends an application to the new master.
        Assert.Equal(LogicCode.SUCCESS, Join(_eve, guildId));
        // A single member proves both that Ann is gone and that Eve has merely applied.
        Assert.Equal((_bob.Login.PlayerId, 1), (GetGuild(_bob)!.LeaderId, GetGuild(_bob)!.AllMembers.Count));
        Assert.Equal(LogicCode.SUCCESS, Ask(_bob, OpCode.DELETE_ACCOUNT, new OutboundBuilder()));
        Assert.Equal(LogicCode.GUILD_NOT_FOUND, Join(_eve, guildId));
    }

    [Fact]
    public void MembersAreNotifiedAndRemovedMemberMayRejoin()
    {
        var guildId = GetGuild(_ann)!.GuildId;
        Join(_bob, guildId);
        GetGuild(_bob);
        var notificationCount = 0;
        // Counts the entries, not the notices: two guild updates in one notice would raise the
        // count from 0 to 2, and the waits for exactly 1 would not end.
        _bob.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(),
            notice => notificationCount += notice.Types.Count(type => type == NotificationType.GUILD_UPDATE));
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_INFO_CHANGE, new OutboundBuilder().PutInt(3).PutString("evenings")));
        _world.StepUntil(() => notificationCount == 1);
        // A removed member may come back at once, unlike one who has left, who gets
        // GUILD_LEFT_JUST_NOW.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS], [Ask(_ann, OpCode.GUILD_MEMBER_KICK, PlayerIdOf(_bob)), Join(_bob, guildId)]);

        // Refused applicants are notified as well.
        Ask(_ann, OpCode.GUILD_MEMBER_KICK, PlayerIdOf(_bob));
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.IsPublic = false);
        Join(_bob, guildId);
        // The kicks and joins before may have raised the count, and only the refusal should be
        // seen.
        notificationCount = 0;
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_APPLICATION_MANAGE, PlayerIdOf(_bob).PutBool(false)));
        _world.StepUntil(() => notificationCount == 1);
    }

    /// <summary>Also withdraws an application that is recorded in the guild, but not in the player's account.</summary>
    [Fact]
    public void JoiningGuildWithdrawsOtherApplications()
    {
        // Written into the guild's record only, so Eve's account knows nothing of the application.
        Read(_eve, account => GetOtherGuild().Applications[account.Id] = 1);
        // The text is taken for an id, so Eve looks up the guild with the stray application before
        // she joins another.
        Ask(_eve, OpCode.GUILD_SEARCH, new OutboundBuilder().PutString("2").PutBool(false));
        Assert.Equal(LogicCode.SUCCESS, Join(_eve, GetGuild(_ann)!.GuildId));
        Assert.Equal(0, Read(_eve, _ => GetOtherGuild().Applications.Count));

        // A guild with id 2 exists without being founded by the test. Single throws if there is
        // none or more than one.
        GuildRecord GetOtherGuild() => _server.Feature<GuildFeature>().All.Single(guild => guild.Id == 2);
    }

    [Fact]
    public void LastFreePlaceIsGivenOnce()
    {
        var guildId = GetGuild(_ann)!.GuildId;
        Read(_ann, account =>
        {
            var guild = _server.Feature<GuildFeature>().GuildOf(account)!;
            // Ann and 28 bots make 29 members. Bob takes the 30th and last place, and Eve is
            // refused.
            foreach (var bot in _server.ArenaLeaderboard.Bots.Take(28)) guild.Members[bot.PlayerId] = 1;
            // Read needs a result, which is ignored here.
            return 0;
        });
        Assert.Equal([LogicCode.SUCCESS, LogicCode.GUILD_FULL], [Join(_bob, guildId), Join(_eve, guildId)]);
    }

    /// <summary>Two players report the same stage. It is beaten once, and both can claim its chest.</summary>
    [Fact]
    public void StageIsBeatenOnceAndRewardsAllFighters()
    {
        Join(_bob, GetGuild(_ann)!.GuildId);
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, StartBattle(_ann, 1));
        Assert.Equal(LogicCode.SUCCESS, Ask(_ann, OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(1)));
        // Tuesday, a day before battles begin by default, so they are open only because of the
        // time chosen above.
        _clock.Set("2026-07-07", "12:01");
        // Only the current stage can be played: stage 2 is locked while stage 1 stands, and both
        // members may fight on stage 1 at once.
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS, LogicCode.SUCCESS],
            [StartBattle(_ann, 2), StartBattle(_ann, 1), StartBattle(_bob, 1)]);
        // An invented player with id -1 has contributed 97 percent to stage 1, which leaves 3.
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.War.ContributionsByPlayer[-1] = new() { [1] = 97 });
        var (annsResult, bobsResult) = (CompleteBattle(_ann, 1), CompleteBattle(_bob, 1));
        // Ann's battle is credited with the remaining 3 only and moves the guild to stage 2. Bob's
        // report comes too late, adds 0 and doesn't advance the guild again.
        Assert.Equal((3f, 2, 0f, 2), (annsResult.Contribution, annsResult.CurrentStageId, bobsResult.Contribution, bobsResult.CurrentStageId));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS], [ClaimChest(_ann), ClaimChest(_ann), ClaimChest(_bob)]);
        // The battle begins during the season, and is reported after it.
        Assert.Equal(LogicCode.SUCCESS, StartBattle(_ann, 2));
        // The following Monday, when the next season begins.
        _clock.Set("2026-07-13");
        Assert.NotEqual(LogicCode.SUCCESS, CompleteBattle(_ann, 2).LogicCode);
        // The late report has left no trace in the new season, which starts at stage 1 without
        // contributions.
        Assert.Equal((1, 0), (GetWar(_ann).CurrentStageId, GetWar(_ann).ContributionsByPlayer.Count));
        _world.StepUntil(() => Read(_ann, account => account.Get<PlayerMailbox>().GeneralMails.Exists(mail => mail.SubjectKey == "mail_guild_war")));
    }

    [Fact]
    public void BotsContributeToGuildWar()
    {
        Assert.Equal(LogicCode.SUCCESS, Ask(_eve, OpCode.GUILD_AUTO_JOIN, new OutboundBuilder()));
        // It is still Monday, so no battle can have been fought.
        Assert.Equal(0, GetWar(_eve).GetStagePercent(1));
        // The bots joined while the clock was years ahead.
        Read(_eve, account =>
        {
            var members = _server.Feature<GuildFeature>().GuildOf(account)!.Members;
            foreach (var member in members.Keys) members[member] = int.MaxValue;
            return true;
        });
        // Thursday, 24 hours after the battles began. No time was chosen, so the default of
        // Wednesday at 18:00 applies.
        _clock.Set("2026-07-09", "18:00");
        var war = GetWar(_eve);
        Assert.InRange(war.CurrentStageId, 2, 5);
        // Sunday, 101 hours after the beginning. The bots' progress is checked against a range,
        // not an exact stage.
        _clock.Set("2026-07-12", "23:00");
        Assert.InRange(GetWar(_eve).CurrentStageId, 7, 11);
    }

    /// <summary>The strength of a stage depends on the size of the guild.</summary>
    [Fact]
    public void TwoMembersBeatStageInThreeBattles()
    {
        Join(_bob, GetGuild(_ann)!.GuildId);
        // No bots can join a private guild.
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.IsPublic = false);
        // Wednesday, an hour after the battles have begun.
        _clock.Set("2026-07-08", "19:00");
        var battles = 0;
        // Asks the server for the war before each round. Ann fights in rounds 0 and 2, Bob in
        // round 1, and then the stage must be beaten.
        for (; GetWar(_ann).CurrentStageId == 1; battles++)
        {
            // Keeps the loop from running forever: if the stage still stands after four battles,
            // the test fails here.
            Assert.InRange(battles, 0, 3);
            var player = battles % 2 == 0 ? _ann : _bob;
            Assert.Equal(LogicCode.SUCCESS, StartBattle(player, 1));
            CompleteBattle(player, 1);
        }
        Assert.Equal(3, battles);
    }

    /// <summary>The guild is founded during the season, after another guild has loaded it.</summary>
    [Fact]
    public void NewGuildCanStillChooseWarTime()
    {
        // Makes the server load the season before Eve's guild exists.
        GetWar(_ann);
        // The last letter is Cyrillic. A name that differs from "Three" only by case and a
        // lookalike letter is refused.
        Assert.Equal(LogicCode.GUILD_NAME_INVALID, CreateGuild(_eve, "THREЕ"));
        Assert.Equal(LogicCode.SUCCESS, CreateGuild(_eve, "Late"));
        Assert.Equal(LogicCode.SUCCESS, Ask(_eve, OpCode.GUILD_WAR_START_TIME_SELECT, new OutboundBuilder().PutByte(1)));
        _clock.Set("2026-07-07", "12:01");
        // Ann's guild has chosen no time and waits until Wednesday, while Eve's may fight on
        // Tuesday.
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS], [StartBattle(_ann, 1), StartBattle(_eve, 1)]);
    }

    /// <summary>The game takes a number for a guild's id.</summary>
    [Fact]
    public void GuildNamedLikeNumberIsFound()
    {
        Assert.Equal(LogicCode.SUCCESS, CreateGuild(_bob, "2048"));
        // Although the text can be read as an id, the search must also consider names.
        var found = Ask<GuildSearchInbound>(_eve, OpCode.GUILD_SEARCH, new OutboundBuilder().PutString("2048").PutBool(false)).GuildInfos;
        Assert.Equal(["2048"], found.Select(guild => guild.GuildName));
    }

    [Fact]
    public void GuildWithEmojiNameIsNotOverwritten()
    {
        // Each emoji takes two chars in a .NET string, so the name has six. Both guilds are read
        // back below to show that the second hasn't replaced the first.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS], [CreateGuild(_bob, "🐉🐉🐉"), CreateGuild(_eve, "Four")]);
        Assert.Equal(("🐉🐉🐉", "Four"), (GetGuild(_bob)!.GuildName, GetGuild(_eve)!.GuildName));
    }

    [Fact]
    public void ChestRequiresBattleForSameGuild()
    {
        // The guild with id 1 exists from the start and isn't founded by the test.
        var (annsGuildId, otherGuildId) = (GetGuild(_ann)!.GuildId, 1);
        Join(_eve, annsGuildId);
        _clock.Set("2026-07-10", "12:00");
        Assert.Equal(LogicCode.SUCCESS, StartBattle(_eve, 1));
        CompleteBattle(_eve, 1);
        Ask(_ann, OpCode.GUILD_MEMBER_KICK, PlayerIdOf(_eve));
        Assert.Equal(LogicCode.SUCCESS, Join(_eve, otherGuildId));
        // Stage 1 of the other guild must be beaten already. Otherwise the refusal below could be
        // due to the stage instead of Eve's missing battle.
        Assert.InRange(GetWar(_eve).CurrentStageId, 2, 11);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, ClaimChest(_eve));

        // Ends the membership in Eve's account directly. After GUILD_LEAVE, she couldn't join
        // again at once.
        Change(_eve, account => account.Get<PlayerGuild>().OnLeaveGuild(0));
        // Stage 1 counts as beaten once the current stage is 2. Eve's single battle needn't have
        // achieved that.
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.War.CurrentStageId = 2);
        Join(_eve, annsGuildId);
        // Her battle for this guild still counts, although she has been removed and was in another
        // guild since.
        Assert.Equal(LogicCode.SUCCESS, ClaimChest(_eve));
    }

    [Fact]
    public void RemovedMemberGetsUnclaimedChestByMail()
    {
        var guildId = GetGuild(_ann)!.GuildId;
        Join(_eve, guildId);
        _clock.Set("2026-07-10", "12:00");
        StartBattle(_eve, 1);
        CompleteBattle(_eve, 1);
        // The stage is beaten before the removal, so Eve has a chest to claim at that moment. In
        // ChestRequiresBattleForSameGuild it is beaten only afterwards.
        Read(_ann, account => _server.Feature<GuildFeature>().GuildOf(account)!.War.CurrentStageId = 2);
        Ask(_ann, OpCode.GUILD_MEMBER_KICK, PlayerIdOf(_eve));
        Assert.Single(Read(_eve, account => account.Get<PlayerMailbox>().GeneralMails.FindAll(mail => mail.SubjectKey == "guild_war")));
        Join(_eve, guildId);
        // The mail has replaced the chest, so rejoining must not pay it out a second time.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, ClaimChest(_eve));
    }

    /// <summary>The client computes the members' power from their gear. Gear that doesn't fit into the response is reduced.</summary>
    [Fact]
    public void MembersAreSentWithTheirGear()
    {
        EquipWeapon(bonusCount: 1);
        Assert.Equal(50, GetGuild(_ann)!.AllMembers[_ann.Login.PlayerId].Heroes[0].Equipment[1].MainStatValue);
        EquipWeapon(bonusCount: 20_000);
        // With 20,000 bonuses the piece is too large for the response. It is still sent with its
        // id, but without any bonuses.
        Assert.Equal((1001, 0),
            GetGuild(_ann)!.AllMembers[_ann.Login.PlayerId].Heroes[0].Equipment[1] is var piece ? (piece.Id, piece.Bonuses.Count) : default);

        void EquipWeapon(int bonusCount)
        {
            // The fixed seed gives the same bonus ids in each run.
            var random = new Random(1);
            Change(_ann, account => account.Heroes.Heroes[0].Equipment[1] = new EquipmentPiece
            {
                Id = 1001, MainStatValue = 50, Bonuses = [.. Enumerable.Range(0, bonusCount).Select(_ => new RolledBonus { Id = random.Next() })],
            });
        }
    }

    /// <summary>First, master and member return in the same week, and the master stays. Then only the master stays away.</summary>
    [Fact]
    public void MasterAwayLongerThanOthersIsReplaced()
    {
        Join(_bob, GetGuild(_ann)!.GuildId);
        var master = _ann.Login.PlayerId;
        Disconnect(_ann);
        Disconnect(_bob);
        // Both have been away for 93 days. Bob returns first and looks at the guild before Ann
        // does, yet she remains master.
        _clock.Set("2026-10-07");
        using var bob = Connect("bob");
        Assert.Equal(master, GetGuild(bob)!.LeaderId);
        using var ann = Connect("ann");
        Disconnect(ann);
        // Ann was last online on 7 October. After 15 days she is still the master, after 16 days
        // Bob takes over.
        _clock.Set("2026-10-22");
        Assert.Equal(master, GetGuild(bob)!.LeaderId);
        _clock.Set("2026-10-23");
        Assert.Equal(bob.Login.PlayerId, GetGuild(bob)!.LeaderId);
    }

    /// <summary>
    /// Dispose of the test disposes _ann and _bob once more, so TestClient must accept a second
    /// call.
    /// </summary>
    private void Disconnect(TestClient player)
    {
        player.Dispose();
        // The server notices the lost connection only while the world is stepped. The clock may be
        // moved only after that, or the absence would begin at the wrong time.
        _world.StepUntil(() => !Read(player, _server.IsOnline));
    }

    /// <summary>
    /// Reports differ only in the stage. Equal strength is what makes the number of battles per
    /// stage predictable.
    /// </summary>
    private static BattleResultMessage CreateBattleResult(int stage) => new() { StageId = stage, HeroIds = [0], KillsByEnemy = { [0] = 500 } };

    private static OutboundBuilder CreateReport(int stage) => new OutboundBuilder().PutJson(CreateBattleResult(stage));

    private static OutboundBuilder PlayerIdOf(TestClient player) => new OutboundBuilder().PutLong(player.Login.PlayerId);

    /// <summary>
    /// Asks for the guild as a client would, with a mask for this part of the data only. Null if
    /// the player is in no guild.
    /// </summary>
    private GuildDetail? GetGuild(TestClient player) =>
        ((PlayerGuild)Ask<PlayerDataInbound>(player, OpCode.PLAYER_GET_DATA,
            PlayerDataMask.Of(PlayerDataType.GUILD_BASIC_INFO)).Data[PlayerDataType.GUILD_BASIC_INFO]).GuildDetail;

    /// <summary>
    /// Comes from a server reply, so tests that alter the war go through Read and GuildOf instead.
    /// </summary>
    private GuildWar GetWar(TestClient player) =>
        ((PlayerEventGuildWar)Ask<EventDataInbound>(player, OpCode.EVENT_DATA_GET,
            new PlayerDataMask().With(GameEventType.GUILD_WAR.GetBit())).ProgressByEvent[GameEventType.GUILD_WAR]).War;

    private LogicCode CreateGuild(TestClient player, string name) =>
        Ask(player, OpCode.GUILD_CREATE, new OutboundBuilder().PutString(name).PutInt(2).PutBool(true).PutBool(false));

    /// <summary>
    /// SUCCESS means admission to a public guild, but only a filed application to a private one.
    /// </summary>
    private LogicCode Join(TestClient player, int guildId) => Ask(player, OpCode.GUILD_REQUEST_JOIN, new OutboundBuilder().PutInt(guildId));

    private LogicCode StartBattle(TestClient player, int stage) => Ask(player, OpCode.GUILD_WAR_STAGE_PLAY, new OutboundBuilder().PutInt(stage));

    /// <summary>
    /// Claims the chest of stage 1, the only one the tests need.
    /// </summary>
    private LogicCode ClaimChest(TestClient player) => Ask(player, OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, new OutboundBuilder().PutInt(1));

    /// <summary>
    /// A refused report is returned as well, so callers can check its LogicCode.
    /// </summary>
    private GuildWarBattleResponse CompleteBattle(TestClient player, int stage) =>
        Ask<GuildWarBattleCompleteInbound>(player, OpCode.GUILD_WAR_STAGE_COMPLETE, CreateReport(stage)).Result;

    private void Change(TestClient player, Action<Account> change) => _server.Accounts.RunAndSave(() => change(_server.Accounts.Open(player.Login.PlayerId)!));

    /// <summary>
    /// Built on Change, so whatever the function alters is saved too. Tests use it to write to a
    /// guild through a member's account. The result is set because RunAndSave has run the function
    /// by the time it returns.
    /// </summary>
    private T Read<T>(TestClient player, Func<Account, T> read)
    {
        T result = default!;
        Change(player, account => result = read(account));
        return result;
    }

    /// <summary>
    /// The same name leads back to the same account, which MasterAwayLongerThanOthersIsReplaced
    /// needs when players return.
    /// </summary>
    private TestClient Connect(string name)
    {
        var client = new TestClient(_server.GamePort, _folder.Path, name);
        client.Connect();
        _world.StepUntil(() => client.Login.PlayerId > 0);
        return client;
    }

    private LogicCode Ask(TestClient client, OpCode opCode, Outbound body) => Ask<LogicCodeInBound>(client, opCode, body).LogicCode;

    /// <summary>
    /// The callback runs while the world is stepped, and null means that no reply has come yet.
    /// Refusals arrive as T too, with their LogicCode.
    /// </summary>
    private T Ask<T>(TestClient client, OpCode opCode, Outbound body) where T : ResultInbound, new()
    {
        T? response = null;
        client.Ask<T>(opCode, body, received => response = received);
        _world.StepUntil(() => response is not null);
        return response!;
    }
}
