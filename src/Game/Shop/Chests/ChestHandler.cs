namespace Eightfold;

/// <summary>Has the server draw from chests, and hand out what that earns.</summary>
public static class ChestHandler
{
    /// <summary>Good things come more often for a while.</summary>
    public static bool IsLuckBetter => DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_GACHA_RATE_UP);

    private static PlayerShop Shop => DataAccountPlayer.PlayerShop!;

    /// <summary>Draws as cheaply as it can be done now. Who can't is told why, and who has wished for nobody yet is asked first.</summary>
    /// <param name="opened">Gets what came out, once it is the player's, and what he has paid for it.</param>
    /// <param name="agreed">He has just paid this for the same, and isn't asked about it again.</param>
    public static void Open(ShopGachaPack chest, bool isSingle, Action<FullReward, Money?> opened, Money? agreed = null)
    {
        var player = PlayerContext.Local;
        if (chest.IsEffectByWishList && Shop.WishListWeaponHeroes.Count == 0)
            MainMenuCanvas.Open(MainMenuPanelType.WishListScreen);
        else if (player.IsBagFull) ShopHandler.Refuse(LogicCode.ITEM_FULL_SLOT);
        else if (isSingle && chest.IsForVideo(player))
            AdsManager.Instance.Earn($"gacha_reward_{chest.Id}", isSkipped => Ask(chest, isSingle, isForVideo: true, isSkipped, opened));
        else if (isSingle && chest.IsFree(player)) Draw();
        else if (!GachaHelper.CanGacha(isSingle, chest)) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        // Once the keys are gone, the same button takes gems.
        else if (GachaHelper.GetMoneyCurrent(isSingle, chest) is var price && price != agreed) Parting.AskIfMuch([price], Draw);
        else Draw();

        void Draw()
        {
            // While the player thinks about it, an event's chest may be taken away.
            if (chest.SecondsLeft(PlayerContext.Local) == 0) ShopHandler.Refuse(LogicCode.EVENT_OVER);
            else Ask(chest, isSingle, isForVideo: false, isSkipped: false, opened);
        }
    }

    /// <summary>What many draws have earned.</summary>
    public static void ClaimProgress(int chest) => Requests.Ask<FullRewardInbound>(
        OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, new UnknownOutbound().PutInt(chest), answer =>
        {
            Shop.OnClaimGachaProgressReward(chest, Loaders.GachaProgressData.Get()!.GetGachaProgressDetail(chest)!.MaxMilestone);
            ShopHandler.Receive(answer.FullReward);
        });

    public static void Wish(IReadOnlyList<int> heroes) => Requests.Ask(OpCode.WISH_LIST_WEAPON_GACHA, new UnknownOutbound().PutIntList(heroes), () =>
    {
        Shop.WishListWeaponHeroes = [.. heroes];
        AndroidUtils.ShowToast("change_success".Localize());
        ShopSignals.WishListSuccess.Post();
    });

    private static void Ask(ShopGachaPack chest, bool isSingle, bool isForVideo, bool isSkipped, Action<FullReward, Money?> opened)
    {
        // The new year's fair has a request of its own.
        if (chest.Event == GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA)
            Requests.Ask<FullRewardInbound>(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_OPEN, new UnknownOutbound().PutBool(isSingle).PutByte(chest.Id),
                answer => Settle(answer.FullReward, wasForVideo: false));
        else Requests.Ask<GachaInBound>(
            OpCode.CHEST_GACHA_OPEN, new UnknownOutbound().PutByte(chest.Id).PutBool(isSingle).PutBool(isForVideo).PutBool(isSkipped),
            answer => Settle(answer.FullReward, answer.IsViewAds));

        void Settle(FullReward brought, bool wasForVideo)
        {
            var player = PlayerContext.Local;
            if (wasForVideo) ResourcesUtil.Instance.CountAdvert();
            Money? price = wasForVideo || (isSingle && chest.IsFree(player)) ? null : GachaHelper.GetMoneyCurrent(isSingle, chest);
            if (price is { } paid) ResourcesUtil.Instance.SubCost(paid);
            else chest.RecordFreeDraw(player);
            if (chest.IsPremium)
                Shop.OnOpenPremiumGacha(chest.Id, isSingle ? 1 : ShopGachaPack.MultiDrawCount,
                    Loaders.GachaProgressData.Get()!.GetGachaProgressDetail(chest.Id));
            ResourcesUtil.Instance.AddFullReward(brought);
            QuestSignals.Done.Post(new QuestEvent(
                chest.IsPremium ? QuestType.OPEN_GACHA_PREMIUM : QuestType.OPEN_GACHA_BASIC,
                isSingle ? 1 : ShopGachaPack.MultiDrawCount));
            ShopSignals.Changed.Post();
            opened(brought, price);
        }
    }
}

/// <summary>What came out of a chest.</summary>
public sealed class GachaInBound : FullRewardInbound
{
    /// <summary>It was paid with a video.</summary>
    public bool IsViewAds { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        IsViewAds = buffer.GetBool();
    }
}
