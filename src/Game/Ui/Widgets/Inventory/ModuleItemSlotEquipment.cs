namespace Eightfold;

/// <summary>A place for equipment on a hero: what he wears there, or a shadow of what belongs there.</summary>
public sealed class ModuleItemSlotEquipment : SceneComponent
{
    private Action<ModuleItemAccessory>? _onClickEquipmentAction;

    public EquipmentType SlotItemType { get; set; } = EquipmentType.Weapon;

    /// <summary>What is worn; the same cell whatever comes and goes.</summary>
    [FromTemplate] public ModuleItemAccessory ItemAccessory { get; private set; } = null!;

    [FromTemplate] private Image IconImg { get; set; } = null!;
    [FromTemplate] private SceneObject NotificationObject { get; set; } = null!;

    /// <summary>Pressed while nothing is worn there.</summary>
    [FromTemplate] public Button EmptyPlace { get; private set; } = null!;

    public void SetOnClick(Action<ModuleItemAccessory>? onClickEquipmentAction) => _onClickEquipmentAction = onClickEquipmentAction;

    /// <summary>Shows what is worn; it is no news any more.</summary>
    /// <param name="isPreview">It belongs to somebody else.</param>
    public void UpdateData(ICellViewInventoryData equipment, bool isPreview = false)
    {
        Show(isWorn: true);
        ItemAccessory.LoadItem(equipment);
        if (!isPreview) ItemAccessory.SaveItemIsViewed();
        NotificationObject.ActiveSelf = false;
    }

    /// <summary>Shows the empty place, and whether something in the bag fits it.</summary>
    /// <param name="isPreview">It says nothing of the bag.</param>
    public void LoadDefaultSlot(int heroId, bool isPreview)
    {
        Show(isWorn: false);
        var kind = SlotItemType == EquipmentType.Skin ? TypeResources.Costume : TypeResources.Equipment;
        IconImg.Sprite = IconHelper.GetSpriteResource(kind, ItemRecords.Of(kind)!.All.First(item => item.CanBeWornBy(heroId, SlotItemType)).Id);
        NotificationObject.ActiveSelf = !isPreview && ItemHelper.HasEquipableItem(heroId, SlotItemType);
    }

    protected override void OnCreated() => ItemAccessory.SetOnClick(cell => _onClickEquipmentAction?.Invoke(cell));

    private void Show(bool isWorn)
    {
        ItemAccessory.Object.ActiveSelf = isWorn;
        IconImg.Object.ActiveSelf = EmptyPlace.Interactable = !isWorn;
    }
}
