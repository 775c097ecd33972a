namespace Eightfold;

/// <summary>Who may fight in survival, and how often.</summary>
public sealed class SurvivalConfigData : SheetAsset<SurvivalConfigData>
{
    /// <summary>Waves between two at which a run can begin.</summary>
    public int LoopCheckPoint { get; private set; }

    /// <summary>Tickets that everybody begins a season with.</summary>
    public int SeasonTicket { get; private set; }

    /// <summary>Tickets that videos give in a day; -1 for as many as one likes.</summary>
    public int LimitAdsTicket { get; private set; }

    /// <summary>Tickets that can be bought in a day.</summary>
    public int LimitBuyTicket { get; private set; }

    public Money BuyTicketCost { get; private set; } = new();

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (LoopCheckPoint, SeasonTicket) = (row.Int("loop_check_point"), row.Int("season_ticket"));
        (LimitAdsTicket, LimitBuyTicket, BuyTicketCost) = (row.Int("limit_ads_ticket"), row.Int("limit_buy_ticket"), row.Cost("ticket_cost_"));
    }
}
