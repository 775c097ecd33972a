namespace Eightfold;

/// <summary>Asks how the player stands in live events, and claims what they have to give.</summary>
public static class GameEventHandler
{
    /// <summary>Asks how the player stands in these events; <see cref="LiveEventSignals.GetDataEvent"/> tells when it is there.</summary>
    public static void GetPlayerEventData(params IEnumerable<GameEventType> types) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With(type.Bit())), OnEventData);

    /// <summary>The same for the screen that shows it.</summary>
    /// <param name="answered">Learns how it went.</param>
    public static void GetPlayerEventData(LiveEvent live, Action<AbstractLogicCode> answered) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, new PlayerDataMask().With(live.Type.Bit()), answer =>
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

    /// <summary>
    /// The one way to claim, whatever that takes. <see cref="LiveEventSignals.Claimed"/> tells
    /// when it is the player's; who is refused sees what the server knows.
    /// </summary>
    public static void Claim(LiveEvent live, EventClaim claim, IEventStep step)
    {
        if (live.Now is not { } now || live.Standing is not { } standing) return;
        if (!ResourcesUtil.Instance.IsEnough([.. claim.Costs(now)])) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else if (claim.PaymentMethod == PaymentMethod.Video) AdsManager.Instance.Earn("ads_event_check_in_", _ => Ask());
        else Ask();

        void Ask() => Requests.Ask<FullRewardInbound>(claim.OpCode, claim.CreateRequest(step), answer =>
        {
            ResourcesUtil.Instance.Settle(claim.Take(live.Standing ?? standing, step, now));
            if (claim.PaymentMethod == PaymentMethod.Video) ResourcesUtil.Instance.CountAdvert();
            ShopHandler.Receive(answer.FullReward);
            live.Claimed.Post(step.Id);
        }, refused: () => GetPlayerEventData(live.Type));
    }

    /// <summary>The same for all that waits on some of them.</summary>
    public static void ClaimAll(LiveEvent live, BulkClaim all)
    {
        if (live is not { Now: { } now, Standing: { } asked }) return;
        Requests.Ask<FullRewardInbound>(all.OpCode, succeeded: answer =>
        {
            var standing = live.Standing ?? asked;
            foreach (var (claim, step) in all.ReadySteps(standing, now)) ResourcesUtil.Instance.Settle(claim.Take(standing, step, now));
            ShopHandler.Receive(answer.FullReward);
            live.Claimed.Post(0);
        }, refused: () => GetPlayerEventData(live.Type));
    }

    /// <summary>Buys the levels of a pass up to one.</summary>
    public static void BuyLevels(LiveEvent live, int level)
    {
        if (live is not { Now: { } now, Standing: IPass pass, Leveling: { BuyRequest: { } request } ladder }) return;
        var deal = ladder.BuyTo(level, pass, now);
        if (!deal.IsPossible || !ResourcesUtil.Instance.IsEnough([.. deal.Costs]))
            ShopHandler.Refuse(deal.IsPossible ? LogicCode.NOT_ENOUGH_RESOURCES : deal.Refusal);
        else AskFirst(live, deal.Costs, () => Requests.Ask(request, new UnknownOutbound().PutInt(level), () =>
        {
            ResourcesUtil.Instance.Settle(ladder.BuyTo(level, live.Standing as IPass ?? pass, now));
            ShopSignals.Changed.Post();
        }));
    }

    /// <summary>Turns the wheel of an event. What it brings is the player's at once; he is told when the wheel stands.</summary>
    /// <param name="hasAgreed">He has just paid this for the same, and isn't asked about it again.</param>
    public static void Spin(LiveEvent live, bool isMultiple, Action<CelestialWheelInboundResult> drawn, bool hasAgreed = false)
    {
        if (live is not { Now: { } now, Standing: { } standing, Draw: { } draw }) return;
        var road = isMultiple ? PaymentMethod.Money : draw.PaymentMethodOf(standing, now);
        var price = draw.Spin(standing, road, isMultiple, now).Costs;
        if (!ResourcesUtil.Instance.IsEnough([.. price])) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else if (road == PaymentMethod.Video) AdsManager.Instance.Earn("watch_ads_gem_gacha", _ => Ask());
        else if (hasAgreed) Ask();
        else AskFirst(live, price, Ask);

        void Ask() => Requests.Ask<CelestialWheelInboundResult>(draw.OpCode, draw.CreateRequest(road, isMultiple), answer =>
        {
            ResourcesUtil.Instance.Settle(draw.Spin(live.Standing ?? standing, road, isMultiple, now));
            if (road == PaymentMethod.Video) ResourcesUtil.Instance.CountAdvert();
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            drawn(answer);
        });
    }

    /// <summary>While the player thinks about it, the event may end.</summary>
    internal static void AskFirst(LiveEvent live, IReadOnlyList<Money> price, Action pay) => Parting.AskIfMuch(price, () =>
    {
        if (live.Now is null) ShopHandler.Refuse(LogicCode.EVENT_OVER);
        else pay();
    });

    internal static void OnEventData(EventDataInbound answer)
    {
        foreach (var (type, record) in answer.Data) DataAccountPlayer.PlayerEvents[type] = record;
        LiveEventSignals.GetDataEvent.Post(answer);
    }
}
