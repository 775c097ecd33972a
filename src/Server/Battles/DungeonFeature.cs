namespace Eightfold.Server;

/// <summary>The tickets of the dungeons of the day: new ones each morning, more for videos, and those that spare a fight.</summary>
public sealed class DungeonFeature : Feature
{
    public DungeonFeature()
    {
        Sends<PlayerDailyDungeon>(PlayerDataType.DAILY_DUNGEON);
        On(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, WatchAdvert);
        On(OpCode.SKIP_DUNGEON, Skip);
    }

    /// <summary>Who has saved some keeps them.</summary>
    protected internal override void BeginDay(Account account)
    {
        account.Get<PlayerDailyDungeon>().AdsTicketToday.Clear();
        foreach (var dungeon in Server.Rules(Loaders.DataDailyDungeon).DailyDungeons) TopUp(account, dungeon.Cost.MoneyType, dungeon.NumberDailyTicket);
        // They are bought, too: whoever has some left gets his all the same.
        if (BonusOf(account, MoneyType.SkipTicket) is > 0 and var more) Server.Treasury.Give(account, new Resource(new Money(MoneyType.SkipTicket, more)));
    }

    /// <summary>What his VIP level adds.</summary>
    private int BonusOf(Account account, MoneyType ticket) => Server.Rules(Loaders.VipData).GetVipConfigData(account.Info.VipLevel)?.BonusTickets[ticket] ?? 0;

    /// <param name="number">For everybody.</param>
    private void TopUp(Account account, MoneyType ticket, int number)
    {
        number += BonusOf(account, ticket);
        if (number - account.Info.GetMoney(ticket) is > 0 and var missing) Server.Treasury.Give(account, new Resource(new Money(ticket, missing)));
    }

    private LogicCode WatchAdvert(Request request)
    {
        var (account, dungeon) = (request.Account, request.Body.GetByte());
        var code = Server.Treasury.Settle(account, DungeonBattles.WatchAdvert(Server.BuyerOf(account), dungeon));
        if (code != LogicCode.SUCCESS) return code;
        Server.Treasury.CountAdvert(account);
        Server.Rewards.Grant(account, [new Resource(DungeonBattles.Find(dungeon, Server.BuyerOf(account))!.Cost)]);
        return code;
    }

    /// <summary>Pays like a victory, without the deeds of a fight.</summary>
    private LogicCode Skip(Request request)
    {
        var (account, dungeon, difficulty) = (request.Account, request.Body.GetInt(), (DifficultLevel)request.Body.GetInt());
        var (player, heroes) = (Server.BuyerOf(account), request.Body.GetIntList());
        if (heroes.Count == 0 || !account.Heroes.IsTeam(heroes)) return LogicCode.INVALID_INPUT_DATA;
        var code = Server.Treasury.Settle(account, DungeonBattles.Skip(player, dungeon, difficulty));
        if (code != LogicCode.SUCCESS) return code;
        foreach (var (done, amount, target) in DungeonBattles.DeedsIn(dungeon, heroes)) Server.Count(account, done, amount, target);
        Server.Rewards.Grant(account, Spoils.Raise(DungeonBattles.PayOf(player, DungeonBattles.PlaceOf(dungeon, difficulty)), account.Info, Server.Book));
        return code;
    }
}
