namespace Eightfold;

/// <summary>Requests the player's progress in live events, and claims their rewards.</summary>
public static class LiveEventRequests
{
    /// <summary>Requests the progress in these events. <see cref="LiveEventSignals.ProgressReceived"/> is posted when it has arrived.</summary>
    public static void RequestProgress(params IEnumerable<GameEventType> types) => Requests.AskInBackground<EventDataInbound>(
        OpCode.EVENT_DATA_GET, types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With(type.GetBit())), StoreProgress);

    /// <summary>Requests the progress in one event, for the screen that shows it.</summary>
    /// <param name="onResponse">Called with the response, also if the request failed.</param>
    public static void RequestProgress(LiveEvent liveEvent, Action<ResultInbound> onResponse) => Requests.AskInBackground<EventDataInbound>(
        OpCode.EVENT_DATA_GET, new PlayerDataMask().With(liveEvent.Type.GetBit()), answer =>
        {
            StoreProgress(answer);
            onResponse(answer);
        });

    /// <summary>Requests the progress in all events that are running now.</summary>
    public static void RequestProgressOfRunningEvents()
    {
        var running = DataAccountPlayer.PlayerEventTimes.Runs.Where(entry => entry.Value.IsRunning()).Select(entry => entry.Key).ToList();
        if (running.Count > 0) RequestProgress(running);
    }

    /// <summary>
    /// Claims a reward. If it requires an ad, shows that first. <see cref="LiveEventSignals.Claimed"/> is posted when
    /// the account has the reward. If the server refuses, the progress is requested again.
    /// </summary>
    public static void Claim(LiveEvent liveEvent, EventClaim claim, IEventStep step)
    {
        if (liveEvent.ActiveContext is not { } context || liveEvent.Progress is not { } progress) return;
        if (!ResourcesUtil.Instance.CanAfford([.. claim.Costs(context)])) ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        else if (claim.PaymentMethod == PaymentMethod.Ad) AdsManager.Instance.WatchForReward("ads_event_check_in_", _ => Ask());
        else Ask();

        void Ask() => Requests.Ask<FullRewardInbound>(claim.OpCode, claim.CreateRequest(step), answer =>
        {
            ResourcesUtil.Instance.ApplyChange(claim.ClaimStep(liveEvent.Progress ?? progress, step, context));
            if (claim.PaymentMethod == PaymentMethod.Ad) ResourcesUtil.Instance.HandleWatchedAd();
            ShopHandler.ReceiveReward(answer.FullReward);
            liveEvent.Claimed.Post(step.Id);
        }, onRefused: () => RequestProgress(liveEvent.Type));
    }

    /// <summary>Claims all rewards that are ready, in one request.</summary>
    public static void ClaimAll(LiveEvent liveEvent, BulkClaim bulkClaim)
    {
        if (liveEvent is not { ActiveContext: { } context, Progress: { } initialProgress }) return;
        Requests.Ask<FullRewardInbound>(bulkClaim.OpCode, onSuccess: answer =>
        {
            var progress = liveEvent.Progress ?? initialProgress;
            foreach (var (claim, step) in bulkClaim.ReadySteps(progress, context)) ResourcesUtil.Instance.ApplyChange(claim.ClaimStep(progress, step, context));
            ShopHandler.ReceiveReward(answer.FullReward);
            liveEvent.Claimed.Post(0);
        }, onRefused: () => RequestProgress(liveEvent.Type));
    }

    /// <summary>Buys the missing levels of a pass, up to and including this one.</summary>
    public static void BuyLevels(LiveEvent liveEvent, int level)
    {
        if (liveEvent is not { ActiveContext: { } context, Progress: IPass pass, Leveling: { BuyRequest: { } opCode } leveling }) return;
        var change = leveling.BuyLevelsUpTo(level, pass, context);
        if (!change.IsPossible || !ResourcesUtil.Instance.CanAfford([.. change.Costs]))
            ShopHandler.ShowRefusal(change.IsPossible ? LogicCode.NOT_ENOUGH_RESOURCES : change.Result);
        else ConfirmAndPay(liveEvent, change.Costs, () => Requests.Ask(opCode, new OutboundBuilder().PutInt(level), () =>
        {
            ResourcesUtil.Instance.ApplyChange(leveling.BuyLevelsUpTo(level, liveEvent.Progress as IPass ?? pass, context));
            ShopSignals.Changed.Post();
        }));
    }

    /// <summary>Spins the wheel of an event. The prize is added to the account immediately, but shown only when the wheel has stopped.</summary>
    /// <param name="isConfirmed">Whether the player has just confirmed the same price, and isn't asked again.</param>
    public static void Spin(LiveEvent liveEvent, bool isMultiple, Action<WheelSpinResponse> onDrawn, bool isConfirmed = false)
    {
        if (liveEvent is not { ActiveContext: { } context, Progress: { } progress, PrizeWheel: { } wheel }) return;
        var paymentMethod = isMultiple ? PaymentMethod.GameCurrency : wheel.PaymentMethodOf(progress, context);
        var price = wheel.Spin(progress, paymentMethod, isMultiple, context).Costs;
        if (!ResourcesUtil.Instance.CanAfford([.. price])) ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        else if (paymentMethod == PaymentMethod.Ad) AdsManager.Instance.WatchForReward("watch_ads_gem_gacha", _ => Ask());
        else if (isConfirmed) Ask();
        else ConfirmAndPay(liveEvent, price, Ask);

        void Ask() => Requests.Ask<WheelSpinResponse>(wheel.OpCode, wheel.CreateRequest(paymentMethod, isMultiple), answer =>
        {
            ResourcesUtil.Instance.ApplyChange(wheel.Spin(liveEvent.Progress ?? progress, paymentMethod, isMultiple, context));
            if (paymentMethod == PaymentMethod.Ad) ResourcesUtil.Instance.HandleWatchedAd();
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            onDrawn(answer);
        });
    }

    /// <summary>Asks for confirmation if the price is high, then pays. Pays nothing if the event has ended in the meantime.</summary>
    internal static void ConfirmAndPay(LiveEvent liveEvent, IReadOnlyList<Money> price, Action pay) => SpendingPrompt.ConfirmIfExpensive(price, () =>
    {
        if (liveEvent.ActiveContext is null) ShopHandler.ShowRefusal(LogicCode.EVENT_OVER);
        else pay();
    });

    internal static void StoreProgress(EventDataInbound answer)
    {
        foreach (var (type, record) in answer.ProgressByEvent) DataAccountPlayer.PlayerEvents[type] = record;
        LiveEventSignals.ProgressReceived.Post(answer);
    }
}
