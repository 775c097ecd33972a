namespace Eightfold;

/// <summary>Exchanges the quests of the tavern's board.</summary>
public static class TavernHandler
{
    public static void Refresh()
    {
        if (LiveEvents.Tavern is not { Now: { } now, Player: { } board }) return;
        var deal = Exchange(board, now);
        if (!ResourcesUtil.Instance.IsEnough([.. deal.Costs])) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask(OpCode.EVENT_TAVERN_REFRESH, null, () =>
        {
            ResourcesUtil.Instance.Settle(deal);
            ShopSignals.Changed.Post();
        });
    }

    /// <summary>The server settles it, and then the client.</summary>
    public static Deal Exchange(PlayerEventTavern board, EventMoment now)
    {
        var claim = (QuestClaim)LiveEvents.Tavern.Claims[0];
        return !board.IsAnyLeft ? LogicCode.INVALID_INPUT_DATA : new Deal(board.IsCanRefreshFree ? [] : [now.Get(Loaders.EventTavern)!.Cost], () =>
        {
            board.Exchange(claim.Quests(now));
            board.IsCanRefreshFree = false;
        });
    }
}
