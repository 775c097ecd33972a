namespace Eightfold;

/// <summary>Requests the player's progress in live events, and claims their rewards.</summary>
public static class GameEventHandler
{
    /// <summary>Requests the progress in these events. <see cref="LiveEventSignals.GetDataEvent"/> is posted when it has arrived.</summary>
    public static void GetPlayerEventData(params IEnumerable<GameEventType> types) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With(type.Bit())), OnEventData);

    /// <summary>Requests the progress in one event, for the screen that shows it.</summary>
    /// <param name="answered">Called with the response, also if the request failed.</param>
    public static void GetPlayerEventData(LiveEvent live, Action<AbstractLogicCode> answered) => Requests.AskQuietly<EventDataInbound>(
        OpCode.EVENT_DATA_GET, new PlayerDataMask().With(live.Type.Bit()), answer =>
        {
            OnEventData(answer);
            answered(answer);
        });

    /// <summary>Requests the progress in all events that are running now.</summary>
    public static void RefreshAllActiveDataEvent()
    {
        var running = DataAccountPlayer.PlayerEventTimes.EventTimes.Where(entry => entry.Value.IsInTime()).Select(entry => entry.Key).ToList();
        if (running.Count > 0) GetPlayerEventData(running);
    }

    /// <summary>
    /// Claims a reward. If it requires an ad, shows that first. <see cref="LiveEventSignals.Claimed"/> is posted when
    /// the account has the reward. If the server refuses, the progress is requested again.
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

    /// <summary>Claims all rewards that are ready, in one request.</summary>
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

    /// <summary>Buys the missing levels of a pass, up to and including this one.</summary>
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

    /// <summary>Spins the wheel of an event. The prize is added to the account at once, but shown only when the wheel has stopped.</summary>
    /// <param name="hasAgreed">Whether the player has just confirmed the same price, and isn't asked again.</param>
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

    /// <summary>Asks for confirmation if the price is high, then pays. The event may have ended in the meantime; then nothing is paid.</summary>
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
