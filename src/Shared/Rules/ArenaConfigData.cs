namespace Eightfold;

/// <summary>The rules of the arena.</summary>
public sealed class ArenaConfigData : SheetAsset<ArenaConfigData>
{
    /// <summary>Maximum number of tickets that regenerate, without the VIP bonus.</summary>
    public int MaxTickets { get; private set; }

    /// <summary>Seconds until one ticket regenerates.</summary>
    public int TicketRegenInterval { get; private set; }

    /// <summary>Rating of a player who hasn't fought yet.</summary>
    public int StartElo { get; private set; }

    public Money ChangeOpponentCost { get; private set; } = new();

    public Money BuyTicketCost { get; private set; } = new();

    /// <summary>Maximum number of tickets per day for watching ads.</summary>
    public int MaxDailyAds { get; private set; }

    /// <summary>
    /// Number of placement matches of a new player. Also the maximum number of times that opponents can be replaced
    /// after a search.
    /// </summary>
    public int PlacementMatchCount { get; private set; }

    /// <summary>Factor for the rating change in a placement match.</summary>
    public int PlacementMatchEloMultiplier { get; private set; }

    /// <summary>In seconds.</summary>
    public int ArenaBattleDuration { get; private set; }

    /// <summary>Coins for a victory.</summary>
    public int VictoryCoins { get; private set; }

    /// <summary>Coins for a defeat.</summary>
    public int DefeatCoins { get; private set; }

    /// <summary>Stat bonuses of all heroes in the arena, on both sides.</summary>
    public ModifierDefinition HeroBonuses { get; private set; } = new();

    /// <summary>Maximum number of tickets that regenerate, including the VIP bonus.</summary>
    public int GetMaxTickets(VipData? vipData, int vipLevel) => MaxTickets + (vipData?.GetLevelConfig(vipLevel)?.BonusArenaTicketLimit ?? 0);

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (MaxTickets, TicketRegenInterval, StartElo) = (row.Int("max_ticket"), row.Int("ticket_regen_interval"), row.Int("start_elo"));
        (ChangeOpponentCost, BuyTicketCost) = (new Money(MoneyType.Gem, row.Int("change_opponent_gem")), new Money(MoneyType.Gem, row.Int("gem_price")));
        (MaxDailyAds, ArenaBattleDuration) = (row.Int("daily_ads"), row.Int("arena_battle_duration"));
        (PlacementMatchCount, PlacementMatchEloMultiplier) = (row.Int("number_placement_match"), row.Int("placement_match_elo_multiplier"));
        (VictoryCoins, DefeatCoins) = (row.Int("win_coin"), row.Int("lose_coin"));
        HeroBonuses = new ModifierDefinition(rows);
    }
}
