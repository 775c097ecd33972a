/*
 * Checks that client and server agree on a hero account after sixty random rounds with broken
 * connections. The test fills a sample account, then repeats three steps: PerformRandomAction
 * changes the client, RunDeferred sends the queued requests, and WaitForServer now and then lets
 * both sides catch up. The fixed seed repeats the same choices on each run, so a failure can be
 * replayed.
 */
namespace Eightfold.Server.Tests;

/// <summary>Hero upgrades apply on the client at once, and are sent to the server later.</summary>
public sealed class HeroUpgradeSyncTests : ClientServerTestBase
{
    /// <summary>Performs random actions while the connection breaks repeatedly.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void RandomHeroActionsStayInSync(int seed)
    {
        using var server = StartServer(clock: new ManualClock("2026-01-09"));
        using var connection = new ConnectionProxy(server.GamePort);
        LogIn();
        CreateMenuCanvas();
        server.Accounts.RunAndSave(() => new SampleProgress(server, server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!).Fill());
        FetchAccount();
        var random = new Random(seed);
        for (var i = 0; i < 60; i++)
        {
            // Rounds 5, 15 and so on to 55 break at the response, when the server may already have
            // applied the upgrade; rounds 9 to 59 break at the request. Resending must suit both
            // cases.
            if (i % 10 == 5 && HeroRequests.UpgradeSkillHero(0, 1)) connection.BreakAtResponse = OpCode.HERO_UPGRADE_SKILL;
            if (i % 10 == 9 && HeroRequests.UpgradeStatHero(0, StatType.Health)) connection.BreakAtRequest = OpCode.HERO_UPGRADE_STAT;
            PerformRandomAction(random);
            NetworkController.Instance.Requests.RunDeferred();
            if (random.Next(4) == 0) WaitForServer(connection);
        }
        WaitForServer(connection);
        // The snapshot has to precede FetchAccount, which replaces the client's data with the
        // server's.
        var clientAccount = DataAccountPlayer.Snapshot;
        FetchAccount();
        Assert.Empty(AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules));
    }

    private static void PerformRandomAction(Random random)
    {
        var heroes = DataAccountPlayer.PlayerHeroes!.Heroes;
        var hero = heroes[random.Next(heroes.Count)].HeroId;
        switch (random.Next(12))
        {
            case 0: HeroRequests.ResetSkillHero(hero, () => { }); break;
            case 1: HeroRequests.ResetStatHero(hero, () => { }); break;
            case 2: TrainingHandler.StartTraining(hero, DataAccountPlayer.PlayerCampaign!.NewestClearedStage); break;
            case 3: HeroRequests.EquipHeroItem(hero, EquipmentType.Helm, Equipping.NoItem); break;
            case 4 when hero > 2: HeroRequests.SellHero(hero); break;
            // Takes rolls 5 to 7, and 4 for an unsellable hero; the upper bound of Next is
            // exclusive, so 1 to 3 levels are requested.
            case < 8: HeroRequests.UpgradeStatHero(hero, PlayerHero.UpgradableStats[random.Next(5)], random.Next(1, 4)); break;
            default: HeroRequests.UpgradeSkillHero(hero, random.Next(13), random.Next(1, 4)); break;
        }
    }

    /// <summary>
    /// Idle requests alone aren't enough: a break that is still pending could hit later, so both
    /// conditions must hold in the same step.
    /// </summary>
    private void WaitForServer(ConnectionProxy connection) => Game.StepUntil(() =>
    {
        if (connection.IsBreakDone) NetworkController.Instance.Connect();
        return connection.IsBreakDone && NetworkController.Instance.Requests.IsIdle;
    });
}
