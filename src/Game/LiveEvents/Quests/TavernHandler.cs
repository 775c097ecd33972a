namespace Eightfold;

/// <summary>Replaces the quests on the tavern's board.</summary>
public static class TavernHandler
{
    public static void Refresh()
    {
        if (LiveEvents.Tavern is not { Now: { } now, Player: { } board }) return;
        if (!ResourcesUtil.Instance.IsEnough([.. board.Refresh(now).Costs])) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask(OpCode.EVENT_TAVERN_REFRESH, null, () =>
        {
            ResourcesUtil.Instance.Settle((LiveEvents.Tavern.Player ?? board).Refresh(now));
            ShopSignals.Changed.Post();
        });
    }
}
