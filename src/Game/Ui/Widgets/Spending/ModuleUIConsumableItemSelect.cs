namespace Eightfold;

/// <summary>Popup for an item that the player exchanges for rewards of his choice.</summary>
public sealed class ModuleUIConsumableItemSelect : RewardChoice
{
    private ItemRecord? _itemSelectData;

    public void InitData(int itemSelectId)
    {
        var gift = _itemSelectData = ItemRecords.Find(TypeResources.ItemSelect, itemSelectId)!;
        Show(gift.Name, gift.Rewards, gift.MaxChoices);
    }

    protected override void Take(List<int> places, Action refused) =>
        ItemInteractsHandler.ItemSelectReward(_itemSelectData!.Id, places.ConvertAll(place => _itemSelectData.Rewards[place]), refused);

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.ChangeConsumableItem.Listen(this, taken =>
        {
            // In the meantime, the popup may have been opened for another item.
            if (taken == _itemSelectData?.Id) Withdraw();
        });
    }
}
