namespace Eightfold;

/// <summary>Additional tickets for gems or for watching an ad, limited per day.</summary>
public static class SurvivalTickets
{
    /// <summary>
    /// Returns the price of a ticket, and the change that counts it towards the daily limit of bought tickets. The
    /// caller grants the ticket.
    /// </summary>
    public static AccountChange CreatePurchase(PlayerContext player)
    {
        var (record, rules) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(AssetPaths.SurvivalConfig));
        return record.BoughtTicketsToday < rules.MaxBoughtTickets
            ? new AccountChange([rules.BuyTicketCost], () => record.CountTicket(isForAd: false))
            : LogicCode.PURCHASE_PACK_SOLD_OUT;
    }

    /// <summary>
    /// Returns the change that counts a ticket for watching an ad towards the daily limit of such tickets. The caller
    /// grants the ticket.
    /// </summary>
    public static AccountChange CreateAdClaim(PlayerContext player)
    {
        var (record, rules) = (player.Account.Get<PlayerSurvival>(), player.Rules.Get(AssetPaths.SurvivalConfig));
        return rules.MaxAdTickets < 0 || record.AdTicketsToday < rules.MaxAdTickets
            ? new AccountChange([], () => record.CountTicket(isForAd: true))
            : LogicCode.PURCHASE_PACK_SOLD_OUT;
    }
}
