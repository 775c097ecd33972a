namespace Eightfold;

/// <summary>Requests draws from chests, and the rewards for the number of draws.</summary>
public static class ChestHandler
{
    /// <summary>Whether an event currently raises the chances of rare items.</summary>
    public static bool HasRaisedChances => DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_GACHA_RATE_UP);

    private static PlayerShop Shop => DataAccountPlayer.PlayerShop!;

    /// <summary>
    /// Draws with the cheapest payment method that is available: free, for an ad, for a key, or for gems. If the chest
    /// depends on the wish list and that is still empty, the wish list opens instead.
    /// </summary>
    /// <param name="opened">
    /// Called with the rewards, which are already in the account, and with the price that the player paid; null for a
    /// free draw.
    /// </param>
    /// <param name="confirmedPrice">Price that the player has just paid for the same draw. It doesn't have to be confirmed again.</param>
    public static void Open(ShopChest chest, bool isSingle, Action<FullReward, Money?> opened, Money? confirmedPrice = null)
    {
        var player = PlayerContext.Local;
        if (chest.IsAffectedByWishList && Shop.WishListHeroes.Count == 0)
            MainMenuCanvas.Open(PanelType.WishListScreen);
        else if (player.IsBagFull) ShopHandler.ShowRefusal(LogicCode.ITEM_FULL_SLOT);
        else if (isSingle && chest.IsForAd(player))
            AdsManager.Instance.WatchForReward($"gacha_reward_{chest.Id}", isAdSkipped => RequestDraw(chest, isSingle, isForAd: true, isAdSkipped, opened));
        else if (isSingle && chest.IsFree(player)) Draw();
        else if (!DrawPrice.IsAffordable(isSingle, chest)) ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        // When the player runs out of keys, the same button costs gems. The new price has to be confirmed.
        else if (DrawPrice.GetCurrent(isSingle, chest) is var price && price != confirmedPrice) SpendingPrompt.ConfirmIfExpensive([price], Draw);
        else Draw();

        void Draw()
        {
            // The event may have ended while the confirmation was open.
            if (chest.SecondsLeft(PlayerContext.Local) == 0) ShopHandler.ShowRefusal(LogicCode.EVENT_OVER);
            else RequestDraw(chest, isSingle, isForAd: false, isAdSkipped: false, opened);
        }
    }

    /// <summary>Claims the rewards for the number of draws from a chest.</summary>
    public static void ClaimDrawRewards(int chestId) => Requests.Ask<FullRewardInbound>(
        OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, new OutboundBuilder().PutInt(chestId), answer =>
        {
            Shop.MarkDrawRewardsClaimed(chestId, AssetPaths.ChestDrawRewards.Get()!.FindTrack(chestId)!.MaxMilestone);
            ShopHandler.ReceiveReward(answer.FullReward);
        });

    public static void SaveWishList(IReadOnlyList<int> heroIds) => Requests.Ask(OpCode.WISH_LIST_WEAPON_GACHA, new OutboundBuilder().PutIntList(heroIds), () =>
    {
        Shop.WishListHeroes = [.. heroIds];
        Toasts.Show("change_success".Localize());
        ShopSignals.WishListSaved.Post();
    });

    private static void RequestDraw(ShopChest chest, bool isSingle, bool isForAd, bool isAdSkipped, Action<FullReward, Money?> opened)
    {
        // The chest of the lunar new year fair has its own request.
        if (chest.Event == GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA)
            Requests.Ask<FullRewardInbound>(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_OPEN, new OutboundBuilder().PutBool(isSingle).PutByte(chest.Id),
                answer => ApplyDraw(answer.FullReward, wasForAd: false));
        else Requests.Ask<GachaInBound>(
            OpCode.CHEST_GACHA_OPEN, new OutboundBuilder().PutByte(chest.Id).PutBool(isSingle).PutBool(isForAd).PutBool(isAdSkipped),
            answer => ApplyDraw(answer.FullReward, answer.IsPaidByAd));

        void ApplyDraw(FullReward reward, bool wasForAd)
        {
            var player = PlayerContext.Local;
            if (wasForAd) ResourcesUtil.Instance.HandleWatchedAd();
            Money? price = wasForAd || (isSingle && chest.IsFree(player)) ? null : DrawPrice.GetCurrent(isSingle, chest);
            if (price is { } paid) ResourcesUtil.Instance.TryPay(paid);
            else chest.RecordFreeDraw(player);
            if (chest.IsPremium)
                Shop.AddDraws(chest.Id, isSingle ? 1 : ShopChest.MultiDrawCount,
                    AssetPaths.ChestDrawRewards.Get()!.FindTrack(chest.Id));
            ResourcesUtil.Instance.AddFullReward(reward);
            if (chest.CountsAsChest)
                QuestSignals.QuestActionDone.Post(new QuestEvent(
                    chest.IsPremium ? QuestType.OPEN_GACHA_PREMIUM : QuestType.OPEN_GACHA_BASIC,
                    isSingle ? 1 : ShopChest.MultiDrawCount));
            ShopSignals.Changed.Post();
            opened(reward, price);
        }
    }
}

/// <summary>Response with the rewards from a chest.</summary>
public sealed class GachaInBound : FullRewardInbound
{
    /// <summary>Whether the draw was paid by watching an ad.</summary>
    public bool IsPaidByAd { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        IsPaidByAd = buffer.GetBool();
    }
}
