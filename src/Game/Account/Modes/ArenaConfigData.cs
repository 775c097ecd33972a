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

    /// <summary>Up to how many tickets come back by themselves.</summary>
    public int GetMaxTicket(VipData? ladder, int vipLevel) => MaxTicket + (ladder?.GetVipConfigData(vipLevel)?.BonusArenaTicketLimit ?? 0);

    protected override void LoadData(List<SheetRow> rows) =>
        (MaxTicket, TicketRegenInterval, StartElo) = (rows[0].Int("max_ticket"), rows[0].Int("ticket_regen_interval"), rows[0].Int("start_elo"));
}
