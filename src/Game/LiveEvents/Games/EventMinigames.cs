namespace Eightfold;

/// <summary>
/// Requests for the minigames of live events. The server plays each move. Its response adds the rewards to the account.
/// The caller shows them.
/// </summary>
public static class EventMinigames
{
    /// <param name="onMoved">Called with the number rolled and the new position.</param>
    public static void RollDice(Action<DiceRollResponse> onMoved)
    {
        if (LiveEvents.DiceBoard is not { ActiveContext: { } context, TypedProgress: { } progress }
            || context.Get(AssetPaths.NewServerDiceRollPrice) is not { } price)
            return;
        if (!ResourcesUtil.Instance.CanAfford(price.Content.Cost)) Toasts.Show(UtilityGame.Format(
            "warning_not_enough_resource".Localize(), ItemTexts.GetName(ResourceType.Money, (int)price.Content.Cost.MoneyType)));
        else Requests.Ask<DiceRollResponse>(OpCode.EVENT_NEW_SERVER_DICE_ROLL, onSuccess: answer =>
        {
            ResourcesUtil.Instance.TryPay(price.Content.Cost);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            (LiveEvents.DiceBoard.TypedProgress ?? progress).Move(answer.DiceValue, answer.NewPosition);
            onMoved(answer);
        });
    }

    /// <summary>Turns over a card of the maze of love, for one key.</summary>
    /// <param name="onOpened">Called with the reward under the card.</param>
    public static void OpenCard(int cardPosition, Action<EventMazeOfLoveInbound> onOpened)
    {
        if (LiveEvents.MazeOfLove is not { ActiveContext: { } context, TypedProgress: { } maze } || !maze.OpenCard(cardPosition, context).IsPossible) return;
        if (!ResourcesUtil.Instance.CanAfford(PlayerEventValentineMazeOfLove.CardCost)) ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask<EventMazeOfLoveInbound>(OpCode.EVENT_VALENTINE_OPEN_CARD, new OutboundBuilder().PutInt(cardPosition), answer =>
        {
            maze = LiveEvents.MazeOfLove.TypedProgress ?? maze;
            ResourcesUtil.Instance.TryPay(PlayerEventValentineMazeOfLove.CardCost);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            maze.MazeProgress.OpenedRewardIds[answer.CardPosition] = answer.RewardId;
            onOpened(answer);
            LiveEventSignals.MazeCardOpened.Post();
        });
    }

    /// <summary>Buys keys for the maze of love.</summary>
    public static void BuyKeys(int count)
    {
        if (LiveEvents.MazeOfLove is not { ActiveContext: { } context, TypedProgress: { } maze }) return;
        var change = maze.BuyKeys(count, context);
        if (!change.IsPossible || !ResourcesUtil.Instance.CanAfford([.. change.Costs]))
            ShopHandler.ShowRefusal(change.IsPossible ? LogicCode.NOT_ENOUGH_RESOURCES : change.Result);
        else LiveEventRequests.ConfirmAndPay(LiveEvents.MazeOfLove, change.Costs, () => Requests.Ask<FullRewardInbound>(
            OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, new OutboundBuilder().PutByte(count), answer =>
            {
                ResourcesUtil.Instance.ApplyChange((LiveEvents.MazeOfLove.TypedProgress ?? maze).BuyKeys(count, context));
                ShopHandler.ReceiveReward(answer.FullReward);
                ShopSignals.Changed.Post();
            }));
    }

    /// <summary>Selects the main reward that the player can win in the maze of love.</summary>
    public static void SelectMainReward(int id) => Requests.Ask(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, new OutboundBuilder().PutInt(id), () =>
    {
        if (LiveEvents.MazeOfLove.TypedProgress is { } maze) maze.MazeProgress.SelectedMainRewardId = id;
        Toasts.Show("change_success".Localize());
        ShopSignals.Changed.Post();
    });

    /// <summary>Opens the secret box after an ad. Possible once a day.</summary>
    public static void OpenSecretBox(Action<FullReward> onOpened) =>
        AdsManager.Instance.WatchForReward("secret_box", isSkipped => Requests.Ask<FullRewardInbound>(
        OpCode.EVENT_SECRET_BOX_OPEN, new OutboundBuilder().PutBool(isSkipped), answer =>
        {
            LiveEvents.SecretBox.TypedProgress?.MarkClaimed();
            ResourcesUtil.Instance.HandleWatchedAd();
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            onOpened(answer.FullReward);
            LiveEventSignals.SecretBoxOpened.Post();
        }));

    /// <summary>Exchanges gear or runes for rewards at the hungry chest.</summary>
    /// <param name="gearIds">Unique ids of the gear.</param>
    /// <param name="onFed">Called with the rewards.</param>
    public static void FeedHungryChest(ScrapOffer offer, IReadOnlyList<int> gearIds, IReadOnlyList<int> runeIds, Action<FullReward> onFed)
    {
        if (LiveEvents.HungryChest.TypedProgress is not { } chest) return;
        var isAd = offer.PaymentMethodOf(chest) == PaymentMethod.Ad;
        var change = Exchange();
        if (!change.IsPossible || !ResourcesUtil.Instance.CanAfford([.. change.Costs]))
            ShopHandler.ShowRefusal(change.IsPossible ? LogicCode.NOT_ENOUGH_RESOURCES : change.Result);
        else if (isAd) AdsManager.Instance.WatchForReward("event_enhance_scrap", _ => Ask());
        else Ask();

        AccountChange Exchange() =>
            offer.Exchange(PlayerContext.Local, LiveEvents.HungryChest.TypedProgress ?? chest, GearEnhancementProgress, isAd, gearIds, runeIds);

        void Ask() => Requests.Ask<FullRewardInbound>(OpCode.EVENT_ENHANCE_SCRAP_CLAIM,
            new OutboundBuilder().PutByte(offer.Id).PutBool(isAd).PutIntList(gearIds).PutIntList(runeIds), answer =>
            {
                ResourcesUtil.Instance.ApplyChange(Exchange());
                if (isAd) ResourcesUtil.Instance.HandleWatchedAd();
                ResourcesUtil.Instance.AddFullReward(answer.FullReward);
                onFed(answer.FullReward);
            });
    }

    /// <summary>Progress in the gear enhancement event. Some offers of the hungry chest require it.</summary>
    public static long GearEnhancementProgress =>
        LiveEvents.EnhanceGear is { ActiveContext: { } context, TypedProgress: { } progress } ? progress.GetProgress(context) : 0;
}
