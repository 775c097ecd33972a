namespace Eightfold;

/// <summary>Asks the server to turn things of the bag into others. What was used up is taken here: the answer doesn't name it.</summary>
public sealed class ItemInteractsHandler : AbstractHandler
{
    private Action<FullRewardInbound>? _combined;
    private Action<ItemChestOpenInbound>? _opened;
    private Action<FullRewardInbound>? _selected;

    public ItemInteractsHandler(Connector connector) : base(connector)
    {
        RegisterReceiver(OpCode.ITEM_COMBINE_FRAGMENT, new FullRewardInbound(), answer => _combined?.Invoke(answer));
        RegisterReceiver(OpCode.SELECT_ITEM, new FullRewardInbound(), answer => _selected?.Invoke(answer));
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

    /// <summary>Takes these out of a gift of choice and shows them; <see cref="EventID.ChangeConsumableItem"/> tells when that is done.</summary>
    public void ItemSelectReward(int itemSelectId, List<Resource> rewards, Action? refused = null)
    {
        _selected = answer =>
        {
            if (!answer.IsSuccess)
            {
                PopupManager_uGUI.Instance.ShowLogicCode(answer.LogicCode);
                refused?.Invoke();
                return;
            }
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            ResourcesUtil.Instance.SubResource(TypeResources.ItemSelect, itemSelectId, 1);
            EventDispatcher.Instance.PostEvent(EventID.ChangeConsumableItem, null);
            PopupManager_uGUI.Instance.ShowRewardPopup(answer.FullReward.Items, answer.FullReward.Rewards);
        };
        TryResend(OpCode.SELECT_ITEM, new UnknownOutbound().PutInt(itemSelectId).PutLongString(Json.Write(rewards)));
    }
}
