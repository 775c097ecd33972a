namespace Eightfold;

/// <summary>Exchanges at the new year's fair.</summary>
public static class LunarFairHandler
{
    /// <summary>Something was chosen or exchanged.</summary>
    public static readonly Signal Changed = new();

    /// <summary>Null while there is no fair.</summary>
    public static EventLunarNewYearGachaData? Fair =>
        DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA) is { } run && run.IsInTime()
            ? Loaders.EventLunarNewYearGachaData.Get()!.GetEventCollection(run.DataId)?.Content : null;

    /// <summary>It can be chosen anew until it is exchanged.</summary>
    /// <param name="number">Of what he chose, from 1 on.</param>
    public static void Select(EventLunarNewYearGachaExchange exchange, int number, Action refused) => Requests.Ask(
        OpCode.EVENT_LUNAR_GACHA_ITEM_SELECT, new UnknownOutbound().PutInt(exchange.Id).PutByte(1).PutInt(number), () =>
        {
            LiveEvents.LunarNewYearGacha.Player?.SelectedItem[exchange.Id] = [number];
            AndroidUtils.ShowToast("change_success".Localize());
            Changed.Post();
        }, refused);

    public static void Exchange(EventLunarNewYearGachaExchange exchange) => Requests.Ask<FullRewardInbound>(
        OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_EXCHANGE, new UnknownOutbound().PutByte(exchange.Id), answer =>
        {
            foreach (var cost in exchange.Costs) ResourcesUtil.Instance.SubCost(cost);
            LiveEvents.LunarNewYearGacha.Player?.RewardExchanged.Change(exchange.Id, 1);
            ShopHandler.Receive(answer.FullReward);
            Changed.Post();
        });
}
