/*
 * Opens the popup that offers a survival ticket for an ad or for gems. Nothing is granted here:
 * both callbacks hand over to SurvivalHandler, and without survival data no popup opens.
 */
namespace Eightfold;

/// <summary>Offers a survival ticket for gems or for watching an ad.</summary>
public static class SurvivalTicketOffer
{
    private static readonly Resource Ticket = new(SurvivalBattles.Ticket);

    public static void Show()
    {
        if (DataAccountPlayer.PlayerSurvival is null) return;
        AnalyticsEvents.ButtonClick.LogEvent("survival", "add_ticket", 5);
        var rules = AssetPaths.SurvivalConfig.Get()!;
        // The ad key is built at the click and counts from one: after 2 ad tickets today it ends
        // in 3.
        MainMenuCanvas.Open<RewardsPopup>(PanelType.RewardListPopup)?.ShowOffer(popup => popup.Show(
            "ways_get_survival_ticket", SurvivalTickets.CreatePurchase(PlayerContext.Local).IsPossible, rules.BuyTicketCost, [Ticket.Clone()],
            onWatchAd: () => AdsManager.Instance.WatchForReward($"ads_survival_{DataAccountPlayer.PlayerSurvival.AdTicketsToday + 1}", _ => SurvivalHandler.EarnTicketByAd()),
            onBuy: () =>
            {
                // Checked at the click, because the balance can change while the popup is open.
                if (ResourcesUtil.Instance.CanAfford(rules.BuyTicketCost)) SurvivalHandler.BuyTicket();
                else ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
            },
            DataAccountPlayer.PlayerSurvival.AdTicketsToday, rules.MaxAdTickets));
    }
}
