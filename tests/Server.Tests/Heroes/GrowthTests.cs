/*
 * Plays sixty rounds of seeded hero actions against a real server while a Line between both sides
 * is told to cut at chosen requests. Do picks one action per round, RunDeferred releases what the
 * client has queued, and Settle reconnects and waits until no request is left. At the end the
 * client's own account is compared with the one fetched from the server, so a lost or doubly
 * applied upgrade shows up as a difference.
 */
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Hero upgrades apply on the client at once, and are sent to the server later.</summary>
public sealed class GrowthTests : RealClient
{
    /// <summary>Performs random actions while the connection breaks repeatedly.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AfterAMixedHourBothSidesKeepTheSame(int seed)
    {
        using var server = Serve(clock: new SetClock("2026-01-09"));
        using var connection = new Line(server.Port);
        Begin();
        OpenCanvas();
        server.Accounts.Change(() => new SampleProgress(server, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!).Fill());
        Fetch();
        var random = new Random(seed);
        for (var i = 0; i < 60; i++)
        {
            // The cut is set only if the upgrade was accepted on the client, because otherwise no
            // such request would reach the Line to trigger it.
            if (i % 10 == 5 && HeroInteractsHandler.UpgradeSkillHero(0, 1)) connection.CutAfter = OpCode.HERO_UPGRADE_SKILL;
            if (i % 10 == 9 && HeroInteractsHandler.UpgradeStatHero(0, StatType.Health)) connection.CutBefore = OpCode.HERO_UPGRADE_STAT;
            Do(random);
            NetworkController.Instance.Requests.RunDeferred();
            if (random.Next(4) == 0) Settle(connection);
        }
        Settle(connection);
        // Taken before Fetch, which loads the server's state; afterwards there would be nothing of
        // the client's own left to compare.
        var clientAccount = DataAccountPlayer.Snapshot;
        Fetch();
        Assert.Empty(AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules));
    }

    private static void Do(Random random)
    {
        var heroes = DataAccountPlayer.PlayerHeroes!.Heroes;
        var hero = heroes[random.Next(heroes.Count)].HeroId;
        switch (random.Next(12))
        {
            case 0: HeroInteractsHandler.ResetSkillHero(hero, () => { }); break;
            case 1: HeroInteractsHandler.ResetStatHero(hero, () => { }); break;
            case 2: TrainingHandler.StartTraining(hero, DataAccountPlayer.PlayerCampaign!.Stage); break;
            case 3: HeroInteractsHandler.EquipHeroItem(hero, EquipmentType.Helm, Equipping.NoItem); break;
            // Heroes 0 to 2 are kept, so hero 0 remains for the forced upgrades; for them a roll
            // of 4 falls through to the stat upgrade.
            case 4 when hero > 2: HeroInteractsHandler.SellHero(hero); break;
            case < 8: HeroInteractsHandler.UpgradeStatHero(hero, PlayerHero.UpgradableStats[random.Next(5)], random.Next(1, 4)); break;
            default: HeroInteractsHandler.UpgradeSkillHero(hero, random.Next(13), random.Next(1, 4)); break;
        }
    }

    private void Settle(Line connection) => Game.StepUntil(() =>
    {
        if (connection.IsWhole) NetworkController.Instance.Connect();
        return connection.IsWhole && NetworkController.Instance.Requests.IsIdle;
    });
}
