/*
 * Opens the reward popup for one ticket and gives it two callbacks into ArenaHandler, which books
 * the ticket and its price only once the server has agreed.
 */
namespace Eightfold;

/// <summary>Offers an arena ticket for gems or, a few times a day, for an ad.</summary>
public static class ArenaTickets
{
    private static ArenaConfigData Config => DataAccountPlayer.Rules.Get(AssetPaths.ArenaConfig);

    public static void Offer()
    {
        // Without arena data there is no count of today's ad tickets to show, so nothing opens.
        if (DataAccountPlayer.PlayerArena is null) return;
        MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup)?.ShowOffer(popup => popup.Show(
            "ways_get_arena_ticket", canBuy: true, Config.BuyTicketCost, [new Resource(new Money(MoneyType.PVPTicket, 1))],
            onWatchAd: () => AdsManager.Instance.WatchForReward("ads_arena_", ArenaHandler.EarnTicketByAd),
            onBuy: () =>
            {
                // Checked at the click, so a player who can't pay gets the refusal without a
                // request.
                if (ResourcesUtil.Instance.CanAfford(Config.BuyTicketCost)) ArenaHandler.BuyTicket();
                else ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
            },
            DataAccountPlayer.PlayerArena.AdTicketsToday, Config.MaxDailyAds));
    }
}
