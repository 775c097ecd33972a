namespace Eightfold;

/// <summary>More runs than a season brings: for gems, or for a video, so often in a day.</summary>
public static class SurvivalTickets
{
    /// <summary>The ticket itself is given where this is settled.</summary>
    public static Deal Buy(Buyer player)
    {
        var (own, rules) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(Loaders.SurvivalConfig));
        return own.BoughtTicket < rules.LimitBuyTicket
            ? new Deal([rules.BuyTicketCost], () => own.AddTicketClaimed(isAdsTicket: false))
            : LogicCode.PURCHASE_PACK_SOLD_OUT;
    }

    /// <inheritdoc cref="Buy"/>
    public static Deal Watch(Buyer player)
    {
        var (own, rules) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(Loaders.SurvivalConfig));
        return rules.LimitAdsTicket < 0 || own.AdsTicketClaimed < rules.LimitAdsTicket
            ? new Deal([], () => own.AddTicketClaimed(isAdsTicket: true))
            : LogicCode.PURCHASE_PACK_SOLD_OUT;
    }
}
