/*
 * Sends a request for each bag action and handles its answer through a callback kept in a field
 * for that kind of request. The constructor registers the receivers; each public method then
 * stores its callback before it sends, so that the receiver finds it when the answer comes.
 * Dismantling, selling costumes, gifts of choice and locks change the account here, and only after
 * a successful answer. Combining fragments and opening chests pass the answer on without looking
 * at its result, so their callers have to check and book it.
 */
namespace Eightfold;

/// <summary>Asks the server to turn things of the bag into others. What was used up is taken here: the answer doesn't name it.</summary>
public sealed class ItemInteractsHandler : AbstractHandler
{
    /// <summary>
    /// Each field holds the latest callback for its request, null until the first one is made, and
    /// it stays set after the answer.
    /// </summary>
    private Action<FullRewardInbound>? _combined;
    private Action<ItemChestOpenInbound>? _opened;
    private Action<FullRewardInbound>? _selected;
    private Action<FullRewardInbound>? _sold;
    private Action<FullRewardAndShortIdInbound>? _costumeSold;
    private Action<ItemLockInbound>? _locked;

    public ItemInteractsHandler(Connector connector) : base(connector)
    {
        // The lambdas read the field when an answer arrives, not at registration; passing the
        // field's value here would register null for good.
        RegisterReceiver(OpCode.ITEM_COMBINE_FRAGMENT, new FullRewardInbound(), answer => _combined?.Invoke(answer));
        RegisterReceiver(OpCode.SELECT_ITEM, new FullRewardInbound(), answer => _selected?.Invoke(answer));
        RegisterReceiver(OpCode.ITEM_DISMANTLE, new FullRewardInbound(), answer => _sold?.Invoke(answer));
        RegisterReceiver(OpCode.COSTUME_SELL, new FullRewardAndShortIdInbound(), answer => _costumeSold?.Invoke(answer));
        RegisterReceiver(OpCode.ITEM_LOCK, new ItemLockInbound(), answer => _locked?.Invoke(answer));
        RegisterReceiver(OpCode.OPEN_INVENTORY_CHEST_ITEM, new ItemChestOpenInbound(), answer =>
        {
            _opened?.Invoke(answer);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        });
    }

    public void CombineFragmentItem(TypeResources fragmentType, int fragmentId, int numbCombine, Action<FullRewardInbound> combineResponseAction)
    {
        _combined = combineResponseAction;
        TryResend(OpCode.ITEM_COMBINE_FRAGMENT, new UnknownOutbound().PutByte((int)fragmentType).PutInt(fragmentId).PutInt(numbCombine));
    }

    public void OpenChestItem(int chestId, int numbOpen, Action<ItemChestOpenInbound> openChestResponseAction)
    {
        _opened = openChestResponseAction;
        TryResend(OpCode.OPEN_INVENTORY_CHEST_ITEM, new UnknownOutbound().PutInt(chestId).PutInt(numbOpen));
    }

    /// <summary>Takes these out of a gift of choice and shows them; <see cref="BagSignals.ChangeConsumableItem"/> tells which gift that was.</summary>
    public void ItemSelectReward(int itemSelectId, List<Resource> rewards, Action? refused = null)
    {
        // The closure keeps the gift's id, since the code takes only rewards from the answer.
        _selected = answer =>
        {
            if (!answer.IsSuccess)
            {
                PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
                refused?.Invoke();
                return;
            }
            // Both changes to the account come before the signal, so its listeners already see the
            // new counts.
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            ResourcesUtil.Instance.SubResource(TypeResources.ItemSelect, itemSelectId, 1);
            BagSignals.ChangeConsumableItem.Post(itemSelectId);
            PopupManager_uGUI.Instance.ShowRewardPopup(
                answer.FullReward.Items, answer.FullReward.Rewards, wrapping: IconHelper.GetSpriteResource(TypeResources.ItemSelect, itemSelectId));
        };
        TryResend(OpCode.SELECT_ITEM, new UnknownOutbound().PutInt(itemSelectId).PutLongString(Json.Write(rewards)));
    }

    /// <summary>Takes things of the bag apart; <see cref="BagSignals.ItemSellActionFinish"/> tells everybody how that went.</summary>
    public void SellItem(ItemSellMessage items, Action? sold = null)
    {
        // The message is read again when the answer arrives, so it must not change after this
        // call.
        _sold = answer =>
        {
            if (answer.IsSuccess)
            {
                Remove(items);
                ResourcesUtil.Instance.AddFullReward(answer.FullReward);
                UtilityGame.ShowToastRewards(answer.FullReward);
                SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
                sold?.Invoke();
            }
            else PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
            // Posted after a refusal as well, with its code; on success the bag is already up to
            // date by then.
            BagSignals.ItemSellActionFinish.Post(answer.LogicCode);
        };
        TryResend(OpCode.ITEM_DISMANTLE, items);
    }

    /// <summary>Gives a costume away for its price.</summary>
    public void SellCostume(int costumeId, Action? sold = null)
    {
        _costumeSold = answer =>
        {
            if (!answer.IsSuccess)
            {
                PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
                return;
            }
            // The costume taken is the one the answer names, not the one asked for.
            ResourcesUtil.Instance.SubResource(TypeResources.Costume, answer.Id, 1);
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            UtilityGame.ShowToastRewards(answer.FullReward);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            BagSignals.SubCostume.Post(answer.Id);
            sold?.Invoke();
        };
        TryResend(OpCode.COSTUME_SELL, new UnknownOutbound().PutShort(costumeId));
    }

    /// <summary>Keeps a piece of equipment from being taken apart, or no longer does.</summary>
    /// <param name="done">Called whether it was accepted or not.</param>
    public void LockItem(PlayerEquipment piece, bool isLock, Action done)
    {
        _locked = answer =>
        {
            // The state comes from the answer, as 1 or 0; a refusal leaves the piece as it was.
            if (answer.IsSuccess) piece.LockState = answer.IsLock ? 1 : 0;
            done();
        };
        TryResend(OpCode.ITEM_LOCK, new UnknownOutbound().PutInt(piece.UId).PutBool(isLock));
    }

    private static void Remove(ItemSellMessage sold)
    {
        var inventory = DataAccountPlayer.PlayerInventory!;
        // Equipment is dropped whole by its UId, while crystals and runes are stacks that shrink
        // by a count: an entry (7, 3) changes id 7 by -3.
        inventory.Equipments.RemoveAll(piece => sold.ListItemsUIds.Contains(piece.UId));
        foreach (var (id, count) in sold.ListCrystalsIds) inventory.Change(TypeResources.EnhanceCrystal, id, -count);
        foreach (var (id, count) in sold.ListRunesIds) inventory.Change(TypeResources.Rune, id, -count);
    }
}
