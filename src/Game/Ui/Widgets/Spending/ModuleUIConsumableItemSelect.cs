namespace Eightfold;

/// <summary>A gift out of which the player takes what he likes best.</summary>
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
            // It may show another gift by now.
            if (taken == _itemSelectData?.Id) Withdraw();
        });
    }
}
