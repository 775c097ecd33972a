namespace Eightfold;

/// <summary>Popup for an item that the player exchanges for rewards of their choice.</summary>
public sealed class ModuleUIConsumableItemSelect : RewardChoice
{
    private ItemRecord? _item;

    public void InitData(int itemSelectId)
    {
        var item = _item = ItemRecords.Find(ResourceType.ItemSelect, itemSelectId)!;
        Show(item.Name, item.Rewards, item.MaxChoices);
    }

    protected override void RequestRewards(List<int> indices, Action refused) =>
        BagItemRequests.ClaimChosenRewards(_item!.Id, indices.ConvertAll(index => _item.Rewards[index]), refused);

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.RewardsChosen.Listen(this, itemId =>
        {
            // In the meantime, the popup may have been opened for another item.
            if (itemId == _item?.Id) CloseThis();
        });
    }
}
