namespace Eightfold;

/// <summary>
/// Requests for the minigames of live events. The server plays each move. The rewards are added to the account with its
/// response; the caller shows them.
/// </summary>
public static class EventGames
{
    /// <param name="moved">Called with the number rolled and the new position.</param>
    public static void RollDice(Action<DiceInbound> moved)
    {
        if (LiveEvents.Dice is not { Now: { } now, Player: { } journey } || now.Get(Loaders.EventNewServerDiceRollCostData) is not { } price) return;
        if (!ResourcesUtil.Instance.IsEnough(price.Content.Cost)) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask<DiceInbound>(OpCode.EVENT_NEW_SERVER_DICE_ROLL, succeeded: answer =>
        {
            ResourcesUtil.Instance.SubCost(price.Content.Cost);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            (LiveEvents.Dice.Player ?? journey).Move(answer.DiceValue, answer.NewPosition);
            moved(answer);
        });
    }

    /// <summary>Turns over a card of the maze of love, for one key.</summary>
    /// <param name="opened">Called with the reward under the card.</param>
    public static void OpenCard(int cell, Action<EventMazeOfLoveInbound> opened)
    {
        if (LiveEvents.MazeOfLove is not { Now: { } now, Player: { } maze } || !maze.OpenCard(cell, now).IsPossible) return;
        if (!ResourcesUtil.Instance.IsEnough(PlayerEventValentineMazeOfLove.CardCost)) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else Requests.Ask<EventMazeOfLoveInbound>(OpCode.EVENT_VALENTINE_OPEN_CARD, new UnknownOutbound().PutInt(cell), answer =>
        {
            maze = LiveEvents.MazeOfLove.Player ?? maze;
            ResourcesUtil.Instance.SubCost(PlayerEventValentineMazeOfLove.CardCost);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            maze.ValentineCardOpenData.RewardOpened[answer.Position] = answer.Id;
            opened(answer);
            LiveEventSignals.OpenCardMazeLove.Post();
        });
    }

    /// <summary>Buys keys for the maze of love.</summary>
    public static void BuyKeys(int count)
    {
        if (LiveEvents.MazeOfLove is not { Now: { } now, Player: { } maze }) return;
        var deal = maze.BuyKeys(count, now);
        if (!deal.IsPossible || !ResourcesUtil.Instance.IsEnough([.. deal.Costs]))
            ShopHandler.Refuse(deal.IsPossible ? LogicCode.NOT_ENOUGH_RESOURCES : deal.Refusal);
        else GameEventHandler.AskFirst(LiveEvents.MazeOfLove, deal.Costs, () => Requests.Ask<FullRewardInbound>(
            OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, new UnknownOutbound().PutByte(count), answer =>
            {
                ResourcesUtil.Instance.Settle((LiveEvents.MazeOfLove.Player ?? maze).BuyKeys(count, now));
                ShopHandler.Receive(answer.FullReward);
                ShopSignals.Changed.Post();
            }));
    }

    /// <summary>Selects the big reward that the player can win in the maze of love.</summary>
    public static void Wish(int id) => Requests.Ask(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, new UnknownOutbound().PutInt(id), () =>
    {
        if (LiveEvents.MazeOfLove.Player is { } maze) maze.ValentineCardOpenData.WishCardSelected = id;
        AndroidUtils.ShowToast("change_success".Localize());
        ShopSignals.Changed.Post();
    });

    /// <summary>Opens the secret box after an ad. Possible once a day.</summary>
    public static void OpenSecretBox(Action<FullReward> opened) => AdsManager.Instance.Earn("secret_box", isSkipped => Requests.Ask<FullRewardInbound>(
        OpCode.EVENT_SECRET_BOX_OPEN, new UnknownOutbound().PutBool(isSkipped), answer =>
        {
            LiveEvents.SecretBox.Player?.UpdateStatusClaim();
            ResourcesUtil.Instance.CountAdvert();
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            opened(answer.FullReward);
            LiveEventSignals.EventSecretBoxOpen.Post();
        }));

    /// <summary>Exchanges gear or runes for rewards at the hungry chest.</summary>
    /// <param name="pieces">Unique ids of the gear.</param>
    /// <param name="eaten">Called with the rewards.</param>
    public static void Feed(ScrapOffer offer, IReadOnlyList<int> pieces, IReadOnlyList<int> runes, Action<FullReward> eaten)
    {
        if (LiveEvents.HungryChest.Player is not { } chest) return;
        var isVideo = offer.PaymentMethodOf(chest) == PaymentMethod.Video;
        var deal = Deal();
        if (!deal.IsPossible || !ResourcesUtil.Instance.IsEnough([.. deal.Costs]))
            ShopHandler.Refuse(deal.IsPossible ? LogicCode.NOT_ENOUGH_RESOURCES : deal.Refusal);
        else if (isVideo) AdsManager.Instance.Earn("event_enhance_scrap", _ => Ask());
        else Ask();

        AccountChange Deal() => offer.Feed(PlayerContext.Local, LiveEvents.HungryChest.Player ?? chest, SmithPoints, isVideo, pieces, runes);

        void Ask() => Requests.Ask<FullRewardInbound>(OpCode.EVENT_ENHANCE_SCRAP_CLAIM,
            new UnknownOutbound().PutByte(offer.Id).PutBool(isVideo).PutIntList(pieces).PutIntList(runes), answer =>
            {
                ResourcesUtil.Instance.Settle(Deal());
                if (isVideo) ResourcesUtil.Instance.CountAdvert();
                ResourcesUtil.Instance.AddFullReward(answer.FullReward);
                eaten(answer.FullReward);
            });
    }

    /// <summary>Progress in the gear enhancement event. Some offers of the hungry chest require it.</summary>
    public static long SmithPoints => LiveEvents.EnhanceGear is { Now: { } now, Player: { } smith } ? smith.Reached(now) : 0;
}
