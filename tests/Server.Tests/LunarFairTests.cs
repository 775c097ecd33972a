/*
 * Plays the costume exchange of the lunar fair through the client's handlers against a running
 * server, then compares both accounts. The steps depend on each other: charms are put into the
 * server's account and fetched, the event data is requested, a costume is selected, and only then
 * can the exchange succeed.
 */
namespace Eightfold.Server.Tests;

public sealed class LunarFairTests : RealClient
{
    private static PlayerEventLunarNewYearGacha Standing => LiveEvents.LunarNewYearGacha.Player!;

    /// <summary>What isn't chosen can't be had; what was chosen comes once, for its price.</summary>
    [Fact]
    public void ACostumeIsChosenThenExchangedOnce()
    {
        using var server = Serve(clock: new SetClock("2026-02-17"));
        Begin();
        OpenCanvas();
        var player = NetworkController.ConnectionHandler!.PlayerId;
        // Nine charms must end as five on both sides, so the exchange costs four and is paid
        // exactly once.
        server.Accounts.Change(() => server.Accounts.Open(player)!.Info.Money[MoneyType.LunarLuckyCharm] = 9);
        Fetch();
        GameEventHandler.GetPlayerEventData(GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA);
        Game.StepUntil(() => LiveEvents.LunarNewYearGacha.Player is not null);
        var costumes = LunarFairHandler.Fair!.Exchanges.Find(exchange => exchange.Reward is null)!;
        Assert.False(Standing.Exchange(costumes).IsPossible);

        LunarFairHandler.Select(costumes, 2, () => Assert.Fail("refused"));
        Game.StepUntil(() => Standing.RewardOf(costumes) is not null);
        LunarFairHandler.Exchange(costumes);
        Game.StepUntil(() => Standing.IsExchanged(costumes));
        Assert.False(Standing.Exchange(costumes).IsPossible);
        // The selection counts from one and the list from zero, so choice 2 is the entry at index
        // 1.
        var chosen = costumes.RewardSelects[1].Id;
        Assert.Contains(chosen, DataAccountPlayer.PlayerInventory!.ListCostume);
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(player)!;
            Assert.Contains(chosen, account.Bag.ListCostume);
            Assert.Equal((5, 5), (account.Info.GetMoney(MoneyType.LunarLuckyCharm), DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.LunarLuckyCharm)));
        });
    }
}
