namespace Eightfold;

/// <summary>The rules of the arena.</summary>
public sealed class ArenaConfigData : SheetAsset<ArenaConfigData>
{
    /// <summary>Before what VIP levels add.</summary>
    public int MaxTicket { get; private set; }

    /// <summary>Seconds until a ticket comes back.</summary>
    public int TicketRegenInterval { get; private set; }

    /// <summary>The points of who has never fought there.</summary>
    public int StartElo { get; private set; }

    public Money ChangeOpponentCost { get; private set; } = new();

    public Money BuyTicketCost { get; private set; } = new();

    /// <summary>Tickets that videos give in a day.</summary>
    public int DailyAds { get; private set; }

    /// <summary>How often another opponent can be had after a search, and how many fights show where somebody belongs.</summary>
    public int NumberPlacementMatch { get; private set; }

    /// <summary>So many times more such a fight moves.</summary>
    public int PlacementMatchEloMultiplier { get; private set; }

    /// <summary>In seconds.</summary>
    public int ArenaBattleDuration { get; private set; }

    /// <summary>Coins for a victory.</summary>
    public int WinCoin { get; private set; }

    /// <summary>Coins for a defeat.</summary>
    public int LoseCoin { get; private set; }

    /// <summary>What all heroes have there, on both sides.</summary>
    public StaticOpt BuffOpt { get; private set; } = new();

    /// <summary>Up to how many tickets come back by themselves.</summary>
    public int GetMaxTicket(VipData? ladder, int vipLevel) => MaxTicket + (ladder?.GetVipConfigData(vipLevel)?.BonusArenaTicketLimit ?? 0);

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (MaxTicket, TicketRegenInterval, StartElo) = (row.Int("max_ticket"), row.Int("ticket_regen_interval"), row.Int("start_elo"));
        (ChangeOpponentCost, BuyTicketCost) = (new Money(MoneyType.Gem, row.Int("change_opponent_gem")), new Money(MoneyType.Gem, row.Int("gem_price")));
        (DailyAds, ArenaBattleDuration) = (row.Int("daily_ads"), row.Int("arena_battle_duration"));
        (NumberPlacementMatch, PlacementMatchEloMultiplier) = (row.Int("number_placement_match"), row.Int("placement_match_elo_multiplier"));
        (WinCoin, LoseCoin) = (row.Int("win_coin"), row.Int("lose_coin"));
        BuffOpt = new StaticOpt(rows);
    }
}
