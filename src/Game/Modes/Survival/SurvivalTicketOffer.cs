namespace Eightfold;

/// <summary>Offers a survival ticket for gems or for watching an ad.</summary>
public static class SurvivalTicketOffer
{
    private static readonly Resource Ticket = new(SurvivalBattles.Ticket);

    public static void Show()
    {
        if (DataAccountPlayer.PlayerSurvival is not { } own) return;
        AnalyticsEvents.ButtonClick.LogEvent("survival", "add_ticket", 5);
        var rules = Loaders.SurvivalConfig.Get()!;
        MainMenuCanvas.Open<ModuleUIBigReward>(MainMenuPanelType.BigReward)?.Show(
            "ways_get_survival_ticket", SurvivalTickets.Buy(PlayerContext.Local).IsPossible, rules.BuyTicketCost, [Ticket.Clone()],
            onWatchAd: () => AdsManager.Instance.WatchForReward($"ads_survival_{own.AdsTicketClaimed + 1}", _ => SurvivalHandler.BuyTicketByWatchAds()),
            onBuy: () =>
            {
                if (ResourcesUtil.Instance.IsEnough(rules.BuyTicketCost)) SurvivalHandler.BuyTicketByMoney();
                else ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
            },
            own.AdsTicketClaimed, rules.MaxAdTickets);
    }
}
