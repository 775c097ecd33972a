/*
 * Lets players choose a reward at the fair and exchange for it. Select stores the choice in the
 * player's record, and Exchange settles the price and grants what RewardOf reads from that record,
 * so a choice has to be stored before its exchange. Both use Find, which returns null while no run
 * is on.
 */
namespace Eightfold.Server;

/// <summary>Exchanges at the new year's fair, for what the player chose before where there is a choice.</summary>
public sealed class LunarFairFeature : Feature
{
    public LunarFairFeature()
    {
        On(OpCode.EVENT_LUNAR_GACHA_ITEM_SELECT, Select);
        On(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_EXCHANGE, Exchange);
    }

    private static PlayerEventLunarNewYearGacha StandingOf(Account account) =>
        (PlayerEventLunarNewYearGacha)account.Get(GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA, LiveEvents.LunarNewYearGacha.Begin);

    private EventLunarNewYearGachaExchange? Find(int id) =>
        EventCalendar.Of(Server).Running(GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA, Server.Now) is { } run
            ? Server.Rules(Loaders.EventLunarNewYearGachaData).GetEventCollection(run.DataId)?.Content.Exchanges.Find(exchange => exchange.Id == id) : null;

    private LogicCode Select(Request request)
    {
        // The fields are read in the order in which they arrive, so these calls can't be
        // reordered.
        var (id, count, number) = (request.Body.GetInt(), request.Body.GetByte(), request.Body.GetInt());
        var standing = StandingOf(request.Account);
        // The number counts from 1: with 3 rewards, 1 to 3 pass, and 3 picks index 2. The range
        // has to be tested before the list is indexed. A reward that the player already has is
        // refused.
        if (count != 1 || Find(id) is not { } exchange || standing.IsExchanged(exchange) || number < 1 || number > exchange.RewardSelects.Count
            || Server.BuyerOf(request.Account).Has(exchange.RewardSelects[number - 1]))
            return LogicCode.INVALID_INPUT_DATA;
        // Keeps the number as sent, counted from 1, and replaces an earlier choice.
        standing.SelectedItem[id] = [number];
        return LogicCode.SUCCESS;
    }

    private LogicCode Exchange(Request request)
    {
        var (id, standing) = (request.Body.GetByte(), StandingOf(request.Account));
        if (Find(id) is not { } exchange) return LogicCode.INVALID_INPUT_DATA;
        // Settling comes first, so a refusal returns before anything is granted.
        if (Server.Treasury.Settle(request.Account, standing.Exchange(exchange)) is var refusal and not LogicCode.SUCCESS) return refusal;
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, [standing.RewardOf(exchange)!]));
        request.Answer.PutByte(id);
        return LogicCode.SUCCESS;
    }
}
