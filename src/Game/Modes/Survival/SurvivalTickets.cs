/*
 * Holds the terms for extra survival tickets and the popup that offers them. Buy and Watch each
 * return either a Deal, whose action raises the matching counter, or a sold-out code. Offer uses
 * Buy only to see whether a purchase is possible; its buttons go through SurvivalHandler.
 */
namespace Eightfold;

/// <summary>More runs than a season brings: for gems, or for a video, so often in a day.</summary>
public static class SurvivalTickets
{
    private static readonly Resource Ticket = new(SurvivalBattles.Ticket);

    /// <summary>The ticket itself is given where this is settled.</summary>
    public static Deal Buy(Buyer player)
    {
        var (own, rules) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(Loaders.SurvivalConfig));
        // With a limit of 3, counts 0 to 2 give a deal and 3 is sold out. The counter rises only
        // when the deal's action runs.
        return own.BoughtTicket < rules.LimitBuyTicket ? new Deal([rules.BuyTicketCost], () => own.AddTicketClaimed(isAdsTicket: false)) : LogicCode.PURCHASE_PACK_SOLD_OUT;
    }

    /// <inheritdoc cref="Buy"/>
    public static Deal Watch(Buyer player)
    {
        var (own, rules) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(Loaders.SurvivalConfig));
        // A negative limit means no cap, whereas 0 refuses at once. The price list is empty
        // because the ad is the payment.
        return rules.LimitAdsTicket < 0 || own.AdsTicketClaimed < rules.LimitAdsTicket ? new Deal([], () => own.AddTicketClaimed(isAdsTicket: true)) : LogicCode.PURCHASE_PACK_SOLD_OUT;
    }

    public static void Offer()
    {
        if (DataAccountPlayer.PlayerSurvival is not { } own) return;
        Happenings.ButtonClick.Note("survival", "add_ticket", 5);
        var rules = Loaders.SurvivalConfig.Get()!;
        MainMenuCanvas.Open<ModuleUIBigReward>(MainMenuPanelType.BigReward)?.Show(
            "ways_get_survival_ticket", Buy(Buyer.Player).IsPossible, rules.BuyTicketCost, [Ticket.Clone()],
            clickAds: () => AdsManager.Instance.Earn($"ads_survival_{own.AdsTicketClaimed + 1}", _ => SurvivalHandler.BuyTicketByWatchAds()),
            clickBuy: () =>
            {
                // Affordability is tested at the click, not when the popup opens.
                if (ResourcesUtil.Instance.IsEnough(rules.BuyTicketCost)) SurvivalHandler.BuyTicketByMoney();
                else ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
            },
            own.AdsTicketClaimed, rules.LimitAdsTicket);
    }
}
