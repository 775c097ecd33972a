namespace Eightfold;

/// <summary>Checkpoints and tickets of survival.</summary>
public sealed class SurvivalConfigData : SheetAsset<SurvivalConfigData>
{
    /// <summary>Number of waves between two checkpoints at which a run can begin; 0 for no checkpoints.</summary>
    public int CheckpointInterval { get; private set; }

    /// <summary>Initial number of tickets in a season.</summary>
    public int InitialTickets { get; private set; }

    /// <summary>Maximum number of tickets for ads a day; -1 for no limit.</summary>
    public int MaxAdTickets { get; private set; }

    /// <summary>Maximum number of tickets that can be bought a day.</summary>
    public int MaxBoughtTickets { get; private set; }

    public Money BuyTicketCost { get; private set; } = new();

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (CheckpointInterval, InitialTickets) = (row.Int("loop_check_point"), row.Int("season_ticket"));
        (MaxAdTickets, MaxBoughtTickets, BuyTicketCost) = (row.Int("limit_ads_ticket"), row.Int("limit_buy_ticket"), row.Cost("ticket_cost_"));
    }
}
