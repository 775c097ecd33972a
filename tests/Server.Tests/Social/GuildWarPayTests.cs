/*
 * Checks what fighters receive by mail once a guild war season is over: a reward letter, also
 * across a restart, and any chest they left unclaimed. The tests start a server on a clock they
 * set by hand, call Look so that the war exists for the first week, and enter fighters through
 * Accounts.Change. They then move the clock on and call Look again, which makes the server notice
 * the end of the season. Mails arrive some time after that call, so the tests poll the mailboxes
 * instead of reading them once.
 */
namespace Eightfold.Server.Tests;

/// <summary>Rewards for a season of the guild war.</summary>
public sealed class GuildWarPayTests
{
    /// <summary>The server stops while it is still sending the mails.</summary>
    [Fact]
    public void EachFighterHasOneLetterAlsoAfterARestart()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new SetClock("2026-07-06");
        var fighters = new List<long>();
        // This scope ends right after the second Look, so the server is disposed while letters may
        // still be unsent. The next server uses the same folder and clock and has to finish the
        // job.
        using (var server = new GameServer(folder.Options(clock)))
        {
            Look(server);
            server.Accounts.Change(() =>
            {
                foreach (var guild in server.Feature<GuildFeature>().All)
                {
                    var fighter = server.CreateAccount().Id;
                    fighters.Add(fighter);
                    guild.Members[fighter] = server.Now;
                    guild.War.AddContribution(fighter, stage: 1, contribution: 1, max: 1);
                }
            });
            clock.Set("2026-07-13");
            Look(server);
        }
        using var next = new GameServer(folder.Options(clock));
        Look(next);
        var letters = new List<int>();
        world.StepUntil(() =>
        {
            // Accounts are opened by id on the new server, as the first one is gone. The wait ends
            // when each fighter has at least one letter, and the final check rejects a second one.
            next.Accounts.Change(() =>
                letters = fighters.ConvertAll(id => next.Accounts.Open(id)!.Get<PlayerMailbox>().PlayerMails.Count(mail => mail.Subject == "mail_guild_war")));
            return letters.TrueForAll(number => number > 0);
        });
        Assert.All(letters, number => Assert.Equal(1, number));
    }

    /// <summary>The guild chose a late start, and came last. No player has loaded the guild war since.</summary>
    [Theory]
    [InlineData("2026-07-13")]
    [InlineData("2026-10-12")]
    public void AWarEndsWithItsWeek(string back)
    {
        using var folder = new TemporaryFolder();
        var clock = new SetClock("2026-07-06");
        using var server = new GameServer(folder.Options(clock));
        Look(server);
        List<GuildRecord> guilds = [];
        Account fighter = null!;
        server.Accounts.Change(() =>
        {
            (guilds, fighter) = ([.. server.Feature<GuildFeature>().All], server.CreateAccount());
            guilds[0].Members[fighter.Id] = server.Now;
            // The contribution of 0.01 keeps this guild in last place, so its rank equals the
            // number of guilds, which the letter has to show at index 1.
            guilds[0].War.AddContribution(fighter.Id, stage: 1, contribution: 0.01f, max: 1);
            (guilds[0].War.StartTimePicked, guilds[0].War.StartTime) = (true, new DateTimeOffset(2026, 7, 12, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds());
        });
        clock.Set(back);
        Look(server);
        PlayerMail? letter = null;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            server.Accounts.Change(() => letter = fighter.Get<PlayerMailbox>().PlayerMails.Find(mail => mail.Subject == "mail_guild_war"));
            return letter is not null;
        }, TimeSpan.FromSeconds(30)));
        Assert.Equal($"{guilds.Count}", letter!.ContentMetadata[1]);
    }

    /// <summary>
    /// The chest of the first stage was claimed, the chest of the second wasn't. The player may be the first to log in
    /// after the season.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AChestThatWasntFetchedComesByMail(bool isBack)
    {
        using var folder = new TemporaryFolder();
        var clock = new SetClock("2026-07-06");
        using var server = new GameServer(folder.Options(clock));
        Look(server);
        Account fighter = null!;
        server.Accounts.Change(() =>
        {
            var (guild, events) = (server.Feature<GuildFeature>().All.First(), server.Feature<LiveEventFeature>());
            fighter = server.CreateAccount();
            guild.Members[fighter.Id] = server.Now;
            guild.War.AddContribution(fighter.Id, stage: 2, contribution: 1, max: 1);
            // With stage 3 as the current one, stages 1 and 2 are over. Played [1, 2] without
            // claimed [1] leaves one chest, that of stage 2, worth 15000.
            guild.War.CurrentGuildStageId = 3;
            var own = (PlayerEventGuildWar)events.Find(fighter, LiveEvents.GuildWar).Progress!;
            (own.PlayedStageIds, own.ClaimedStageIds) = ([1, 2], [1]);
        });
        clock.Set("2026-07-13");
        if (isBack) server.Accounts.Change(() => server.BeginDay(fighter));
        Look(server);
        List<PlayerMail> mails = [];
        Assert.True(SpinWait.SpinUntil(() =>
        {
            server.Accounts.Change(() => mails = [.. fighter.Get<PlayerMailbox>().PlayerMails]);
            return mails.Exists(mail => mail.Subject == "mail_guild_war");
        }, TimeSpan.FromSeconds(30)));
        // The wait was for the reward letter, so the chest mail must have arrived by then too.
        // Single also fails if both BeginDay and Look mailed the chest.
        Assert.Equal([15000], mails.Single(mail => mail.Subject == "guild_war").ResourcesRewards.Select(gift => gift.Value));
    }

    /// <summary>Updates the guild war, as when a player joins a guild.</summary>
    private static void Look(GameServer server) =>
        server.Accounts.Change(() => server.Feature<GuildWarFeature>().Join(server.Feature<GuildFeature>().All.First(), server.CreateAccount()));
}
