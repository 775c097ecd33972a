namespace Eightfold;

/// <summary>
/// Requests that convert, sell or protect items of the bag. The responses don't contain the items that were used up, so
/// these are subtracted here.
/// </summary>
public static class BagItemRequests
{
    /// <param name="used">Fragments that are used up.</param>
    /// <param name="succeeded">Called with the rewards. If the request fails, <paramref name="refused"/> is called instead.</param>
    public static void CombineFragments(Resource used, int count, Action<FullReward> succeeded, Action refused) => Requests.Ask<FullRewardInbound>(
        OpCode.ITEM_COMBINE_FRAGMENT, new OutboundBuilder().PutByte((int)used.Type).PutInt(used.Id).PutInt(count),
        answer => Exchange(used, answer.FullReward, succeeded), refused);

    /// <summary>Opens chests of the bag.</summary>
    public static void OpenChests(Resource used, Action<FullReward> succeeded, Action refused) => Requests.Ask<ItemChestOpenInbound>(
        OpCode.OPEN_INVENTORY_CHEST_ITEM, new OutboundBuilder().PutInt(used.Id).PutInt((int)used.Value), answer =>
        {
            Exchange(used, answer.FullReward, succeeded);
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
        }, refused);

    /// <summary>
    /// Claims the rewards that the player has chosen for an item, and shows them.
    /// <see cref="BagSignals.RewardsChosen"/> is posted with the item's id.
    /// </summary>
    public static void ClaimChosenRewards(int itemSelectId, List<Resource> rewards, Action refused) => Requests.Ask<FullRewardInbound>(
        OpCode.SELECT_ITEM, new OutboundBuilder().PutInt(itemSelectId).PutLongString(Json.Write(rewards)),
        answer => Exchange(new Resource(ResourceType.ItemSelect, itemSelectId, 1), answer.FullReward, reward =>
        {
            BagSignals.RewardsChosen.Post(itemSelectId);
            PopupManager.Instance.ShowRewardPopup(
                reward.Equipment, reward.Resources, container: IconHelper.GetIcon(ResourceType.ItemSelect, itemSelectId));
        }), refused);

    /// <summary>Sells items of the bag.</summary>
    public static void SellItem(ItemSellMessage items, Action? sold = null) => Requests.Ask<FullRewardInbound>(OpCode.ITEM_DISMANTLE, items, answer =>
    {
        ResourcesUtil.Instance.ApplyChange(Selling.Sell(DataAccountPlayer.Account, items));
        ReceiveSalePrice(answer.FullReward);
        sold?.Invoke();
        BagSignals.ItemsSold.Post();
    });

    public static void SellCostume(int costumeId, Action? sold = null) => Requests.Ask<FullRewardAndShortIdInbound>(
        OpCode.COSTUME_SELL, new OutboundBuilder().PutShort(costumeId), answer =>
        {
            ResourcesUtil.Instance.RemoveResource(ResourceType.Costume, costumeId, 1);
            ReceiveSalePrice(answer.FullReward);
            BagSignals.CostumeSold.Post(costumeId);
            sold?.Invoke();
        });

    /// <summary>Protects a piece of gear from being sold, or removes the protection.</summary>
    /// <param name="done">Called whether the request succeeds or not.</param>
    public static void LockItem(int uid, bool isLocked, Action done) => Requests.Ask<ItemLockInbound>(
        OpCode.ITEM_LOCK, new OutboundBuilder().PutInt(uid).PutBool(isLocked), _ =>
        {
            DataAccountPlayer.Account.FindGear(uid)?.LockState = isLocked ? 1 : 0;
            done();
        }, done);

    private static void Exchange(Resource used, FullReward reward, Action<FullReward> done)
    {
        ResourcesUtil.Instance.RemoveResource(used);
        ResourcesUtil.Instance.AddFullReward(reward);
        done(reward);
    }

    private static void ReceiveSalePrice(FullReward price)
    {
        ResourcesUtil.Instance.AddFullReward(price);
        RewardHelper.ShowToastRewards(price);
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
    }
}
