namespace Eightfold.Server.Tests;

/// <summary>What a season of the war brings to those who fought in it.</summary>
public sealed class GuildWarPayTests
{
    /// <summary>The server ends while it still writes to them.</summary>
    [Fact]
    public void EachFighterHasOneLetterAlsoAfterARestart()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new SetClock("2026-07-06");
        var fighters = new List<long>();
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
                    guild.War.Give(fighter, stage: 1, share: 1, most: 1);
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
            next.Accounts.Change(() =>
                letters = fighters.ConvertAll(id => next.Accounts.Open(id)!.Get<PlayerMailbox>().PlayerMails.Count(mail => mail.Subject == "mail_guild_war")));
            return letters.TrueForAll(number => number > 0);
        });
        Assert.All(letters, number => Assert.Equal(1, number));
    }

    /// <summary>As somebody does who comes to a guild.</summary>
    private static void Look(GameServer server) =>
        server.Accounts.Change(() => server.Feature<GuildWarFeature>().Join(server.Feature<GuildFeature>().All.First(), server.CreateAccount()));
}
