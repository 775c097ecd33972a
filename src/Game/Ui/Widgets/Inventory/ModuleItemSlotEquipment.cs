namespace Eightfold;

/// <summary>Equipment slot of a hero. Shows the equipped item, or a silhouette of what fits into the slot.</summary>
public sealed class ModuleItemSlotEquipment : SceneComponent
{
    private Action<InventoryCell>? _onClickEquipmentAction;

    public EquipmentType SlotType { get; set; } = EquipmentType.Weapon;

    /// <summary>Cell of the equipped item. The slot keeps the same cell when the item changes.</summary>
    [FromTemplate] public InventoryCell ItemAccessory { get; private set; } = null!;

    [FromTemplate] private Image IconImg { get; set; } = null!;
    /// <summary>Red dot on an empty slot, if the bag contains an item for it.</summary>
    [FromTemplate] private SceneObject NotificationObject { get; set; } = null!;

    /// <summary>Button of the empty slot.</summary>
    [FromTemplate] public Button EmptySlotButton { get; private set; } = null!;

    public void SetOnClick(Action<InventoryCell>? onClickEquipmentAction) => _onClickEquipmentAction = onClickEquipmentAction;

    /// <summary>Shows the equipped item and marks it as seen.</summary>
    /// <param name="isPreview">Whether the item belongs to another player.</param>
    public void ShowItem(IInventoryEntry equipment, bool isPreview = false)
    {
        Show(isEquipped: true);
        ItemAccessory.LoadItem(equipment);
        if (!isPreview) ItemAccessory.MarkSeen();
        NotificationObject.ActiveSelf = false;
    }

    /// <summary>Shows the empty slot, with a red dot if the bag contains an item for it.</summary>
    /// <param name="isPreview">Whether the hero belongs to another player, so that there is no red dot.</param>
    public void ShowEmpty(int heroId, bool isPreview)
    {
        Show(isEquipped: false);
        var kind = SlotType == EquipmentType.Skin ? ResourceType.Costume : ResourceType.Equipment;
        IconImg.Sprite = IconHelper.GetIcon(kind, ItemRecords.Of(kind)!.All.First(item => item.CanBeWornBy(heroId, SlotType)).Id);
        NotificationObject.ActiveSelf = !isPreview && ItemHelper.HasEquipableItem(heroId, SlotType);
    }

    protected override void OnCreated() => ItemAccessory.SetOnClick(cell => _onClickEquipmentAction?.Invoke(cell));

    private void Show(bool isEquipped)
    {
        ItemAccessory.Object.ActiveSelf = isEquipped;
        IconImg.Object.ActiveSelf = EmptySlotButton.Interactable = !isEquipped;
    }
}
