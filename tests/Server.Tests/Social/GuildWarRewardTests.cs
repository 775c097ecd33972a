/*
 * Plays a guild war season to its end on a hand-set clock and checks the mails that follow.
 * VisitGuild runs twice in each test: first to bring the war up to date for the starting week,
 * then, after the clock has moved, to let the server discover that the season is over. Between the
 * two calls the tests write members, contributions and progress straight into the server's records
 * inside Accounts.RunAndSave. As the mails are sent in the background, the results are polled,
 * either by stepping a TestWorld or with SpinWait for at most 30 seconds.
 */
namespace Eightfold.Server.Tests;

/// <summary>Rewards for a season of the guild war.</summary>
public sealed class GuildWarRewardTests
{
    /// <summary>The server stops while it is still sending the mails.</summary>
    [Fact]
    public void FighterGetsOneRewardMailDespiteRestart()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new ManualClock("2026-07-06");
        var fighterIds = new List<long>();
        using (var server = new GameServer(folder.Options(clock)))
        {
            VisitGuild(server);
            server.Accounts.RunAndSave(() =>
            {
                foreach (var guild in server.Feature<GuildFeature>().All)
                {
                    var fighterId = server.CreateAccount().Id;
                    fighterIds.Add(fighterId);
                    // A fighter has to be a member as well as a contributor. One new fighter per
                    // guild makes the server send letters for all guilds, which gives the restart
                    // something to interrupt.
                    guild.Members[fighterId] = server.Now;
                    guild.War.AddContribution(fighterId, stageId: 1, contribution: 1, max: 1);
                }
            });
            clock.Set("2026-07-13");
            VisitGuild(server);
        }
        // The same folder holds the accounts and guilds saved by the first server. The restarted
        // one must know from them which letters were already sent, or fighters would get two or
        // none.
        using var restarted = new GameServer(folder.Options(clock));
        VisitGuild(restarted);
        var mailCounts = new List<int>();
        world.StepUntil(() =>
        {
            restarted.Accounts.RunAndSave(() =>
                mailCounts = fighterIds.ConvertAll(id =>
                    restarted.Accounts.Open(id)!.Get<PlayerMailbox>().GeneralMails.Count(mail => mail.SubjectKey == "mail_guild_war")));
            return mailCounts.TrueForAll(count => count > 0);
        });
        Assert.All(mailCounts, count => Assert.Equal(1, count));
    }

    /// <summary>The guild chose a late start, and came last. No player has loaded the guild war since.</summary>
    [Theory]
    [InlineData("2026-07-13")]
    [InlineData("2026-10-12")]
    public void WarEndsWithItsSeason(string nextVisit)
    {
        using var folder = new TemporaryFolder();
        var clock = new ManualClock("2026-07-06");
        using var server = new GameServer(folder.Options(clock));
        VisitGuild(server);
        List<GuildRecord> guilds = [];
        Account fighter = null!;
        server.Accounts.RunAndSave(() =>
        {
            (guilds, fighter) = ([.. server.Feature<GuildFeature>().All], server.CreateAccount());
            // Only the first guild gets a fighter and a score, and the score is just 0.01. The
            // chosen start is at noon on the last day of the week, half a day before the season
            // ends.
            guilds[0].Members[fighter.Id] = server.Now;
            guilds[0].War.AddContribution(fighter.Id, stageId: 1, contribution: 0.01f, max: 1);
            (guilds[0].War.IsStartTimeChosen, guilds[0].War.StartTime) = (true, new DateTimeOffset(2026, 7, 12, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds());
        });
        // The next visit comes 7 days after the first or 14 weeks after it. In the second case
        // whole seasons have passed unseen, and the result must still be that of the week that was
        // played.
        clock.Set(nextVisit);
        VisitGuild(server);
        PlayerMail? rewardMail = null;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            server.Accounts.RunAndSave(() => rewardMail = fighter.Get<PlayerMailbox>().GeneralMails.Find(mail => mail.SubjectKey == "mail_guild_war"));
            return rewardMail is not null;
        }, TimeSpan.FromSeconds(30)));
        Assert.Equal($"{guilds.Count}", rewardMail!.ContentArguments[1]);
    }

    /// <summary>
    /// The chest of the first stage was claimed, the chest of the second wasn't. The player may be the first to log in
    /// after the season.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void UnclaimedChestIsMailed(bool logsInFirst)
    {
        using var folder = new TemporaryFolder();
        var clock = new ManualClock("2026-07-06");
        using var server = new GameServer(folder.Options(clock));
        VisitGuild(server);
        Account fighter = null!;
        server.Accounts.RunAndSave(() =>
        {
            var (guild, events) = (server.Feature<GuildFeature>().All.First(), server.Feature<LiveEventFeature>());
            fighter = server.CreateAccount();
            guild.Members[fighter.Id] = server.Now;
            guild.War.AddContribution(fighter.Id, stageId: 2, contribution: 1, max: 1);
            guild.War.CurrentStageId = 3;
            var progress = (PlayerEventGuildWar)events.FindProgress(fighter, LiveEvents.GuildWar).Progress!;
            (progress.PlayedStageIds, progress.ClaimedStageIds) = ([1, 2], [1]);
        });
        clock.Set("2026-07-13");
        // BeginDay comes before VisitGuild here, so the player's own login is the first thing to
        // happen after the season. The chest must neither be lost nor mailed twice in that order.
        if (logsInFirst) server.Accounts.RunAndSave(() => server.BeginDay(fighter));
        VisitGuild(server);
        List<PlayerMail> mails = [];
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // The spread copies the list inside RunAndSave, so the checks work on a snapshot that
            // the server no longer changes.
            server.Accounts.RunAndSave(() => mails = [.. fighter.Get<PlayerMailbox>().GeneralMails]);
            return mails.Exists(mail => mail.SubjectKey == "mail_guild_war");
        }, TimeSpan.FromSeconds(30)));
        Assert.Equal([15000], mails.Single(mail => mail.SubjectKey == "guild_war").ResourceRewards.Select(reward => reward.Amount));
    }

    /// <summary>Updates the guild war, as when a player joins a guild.</summary>
    private static void VisitGuild(GameServer server) =>
        server.Accounts.RunAndSave(() => server.Feature<GuildWarFeature>().AddMember(server.Feature<GuildFeature>().All.First(), server.CreateAccount()));
}
