namespace Eightfold;

/// <summary>Asks how the player stands in live events, and claims what they have to give.</summary>
public static class GameEventHandler
{
    /// <summary>Asks how the player stands in these events; <see cref="LiveEventSignals.GetDataEvent"/> tells when it is there.</summary>
    public static void GetPlayerEventData(params IEnumerable<GameEventType> types) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With((int)type)), OnEventData);

    /// <summary>The same for the screen that shows it.</summary>
    /// <param name="answered">Learns how it went.</param>
    public static void GetPlayerEventData(LiveEvent live, Action<AbstractLogicCode> answered) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, new PlayerDataMask().With((int)live.Type), answer =>
        {
            OnEventData(answer);
            answered(answer);
        });

    /// <summary>The same for all that run by the calendar.</summary>
    public static void RefreshAllActiveDataEvent()
    {
        var running = DataAccountPlayer.PlayerEventTimes.EventTimes.Where(entry => entry.Value.IsInTime()).Select(entry => entry.Key).ToList();
        if (running.Count > 0) GetPlayerEventData(running);
    }

    /// <summary>The one way to claim, whatever that takes. <see cref="LiveEvent.Claimed"/> tells when it is the player's.</summary>
    public static void Claim(LiveEvent live, EventClaim claim, IEventStep step)
    {
        if (live.Now is not { } now || live.Standing is not { } standing) return;
        if (!ResourcesUtil.Instance.IsEnough([.. claim.Costs(now)])) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else if (claim.Road == PurchaseRoad.Video) AdsManager.Instance.Earn($"{live.Name}_reward", _ => Ask());
        else Ask();

        void Ask() => Requests.Ask<FullRewardInbound>(claim.OpCode, claim.Wire.Ask(step.Id), answer =>
        {
            ResourcesUtil.Instance.Settle(claim.Take(live.Standing ?? standing, step, now));
            if (claim.Road == PurchaseRoad.Video) ResourcesUtil.Instance.CountAdvert();
            ShopHandler.Receive(answer.FullReward);
            live.Claimed.Post(step.Id);
        });
    }

    /// <summary>Turns the wheel of an event. What it brings is the player's at once; he is told when the wheel stands.</summary>
    public static void Spin(LiveEvent live, bool isMultiple, Action<CelestialWheelInboundResult> drawn)
    {
        if (live.Now is not { } now) return;
        var cost = live.Draw!.CostOf(isMultiple, now);
        if (!ResourcesUtil.Instance.IsEnough(cost)) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask<CelestialWheelInboundResult>(live.Draw.OpCode, new UnknownOutbound().PutBool(isMultiple), answer =>
        {
            ResourcesUtil.Instance.SubCost(cost);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            drawn(answer);
        });
    }

    /// <summary>The key that it takes isn't part of the answer.</summary>
    public static void EventMazeOfLoveCellOpen(int cellId) => Requests.Ask<EventMazeOfLoveInbound>(
        OpCode.EVENT_VALENTINE_OPEN_CARD, new UnknownOutbound().PutInt(cellId), answer =>
        {
            ResourcesUtil.Instance.ReceiveAndShow(answer.FullReward);
            ResourcesUtil.Instance.SubResource(TypeResources.Money, (int)MoneyType.ValentineKeyOfLove, 1);
            if (LiveEvents.MazeOfLove.Player is { } maze) maze.ValentineCardOpenData.RewardOpened[answer.Position] = answer.Id;
            LiveEventSignals.OpenCardMazeLove.Post();
        });

    internal static void OnEventData(EventDataInbound answer)
    {
        foreach (var (type, record) in answer.Data) DataAccountPlayer.PlayerEvents[type] = record;
        LiveEventSignals.GetDataEvent.Post(answer);
    }
}
