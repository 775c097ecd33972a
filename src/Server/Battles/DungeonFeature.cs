namespace Eightfold.Server;

/// <summary>Tickets of the daily dungeons: the daily supply, additional ones for ads, and skip tickets, which replace a fight.</summary>
public sealed class DungeonFeature : Feature
{
    public DungeonFeature()
    {
        RegisterPart<PlayerDailyDungeon>(PlayerDataType.DAILY_DUNGEON);
        On(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, ClaimAdTicket);
        On(OpCode.SKIP_DUNGEON, Skip);
    }

    /// <summary>Tops up the tickets to the daily number. A player who has more keeps them.</summary>
    protected internal override void BeginDay(Account account)
    {
        account.Get<PlayerDailyDungeon>().AdTicketsToday.Clear();
        foreach (var dungeon in Server.GetTable(AssetPaths.DailyDungeonTable).DailyDungeons)
            TopUpTickets(account, dungeon.Cost.MoneyType, dungeon.MinDailyTickets);
        // Skip tickets are also sold, so the daily ones are added to any that are left.
        if (GetVipBonus(account, MoneyType.SkipTicket) is > 0 and var bonus)
            Server.Treasury.Give(account, new Resource(new Money(MoneyType.SkipTicket, bonus)));
    }

    /// <summary>Additional tickets for the player's VIP level.</summary>
    private int GetVipBonus(Account account, MoneyType ticket) =>
        Server.GetTable(AssetPaths.VipData).GetLevelConfig(account.Info.VipLevel)?.BonusTickets[ticket] ?? 0;

    /// <param name="count">Daily number, without the VIP bonus.</param>
    private void TopUpTickets(Account account, MoneyType ticket, int count)
    {
        count += GetVipBonus(account, ticket);
        if (count - account.Info.GetMoney(ticket) is > 0 and var missing) Server.Treasury.Give(account, new Resource(new Money(ticket, missing)));
    }

    private LogicCode ClaimAdTicket(Request request)
    {
        var (account, dungeonId) = (request.Account, request.Body.GetByte());
        var code = Server.Treasury.Execute(account, DungeonBattles.ClaimAdTicket(Server.ContextOf(account), dungeonId));
        if (code != LogicCode.SUCCESS) return code;
        Server.Treasury.CountAd(account);
        Server.Rewards.Grant(account, [new Resource(DungeonBattles.Find(dungeonId, Server.ContextOf(account))!.Cost)]);
        return code;
    }

    /// <summary>Skips a fight: grants the rewards of a victory, but counts no kills.</summary>
    private LogicCode Skip(Request request)
    {
        var (account, dungeonId, difficulty) = (request.Account, request.Body.GetInt(), (DifficultyLevel)request.Body.GetInt());
        var (player, heroIds) = (Server.ContextOf(account), request.Body.GetIntList());
        if (heroIds.Count == 0 || !account.Heroes.IsValidTeam(heroIds)) return LogicCode.INVALID_INPUT_DATA;
        var code = Server.Treasury.Execute(account, DungeonBattles.Skip(player, dungeonId, difficulty));
        if (code != LogicCode.SUCCESS) return code;
        foreach (var (action, amount, target) in DungeonBattles.QuestEventsOf(dungeonId, heroIds)) Server.CountAction(account, action, amount, target);
        Server.Rewards.Grant(account,
            VictoryRewards.AddVipBonus(DungeonBattles.RewardsOf(player, DungeonBattles.PlaceOf(dungeonId, difficulty)), account.Info, Server.RuleBook));
        return code;
    }
}
