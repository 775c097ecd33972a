namespace Eightfold;

/// <summary>Button that selects a type of equipment.</summary>
public sealed class ItemEquipChar : SceneComponent
{
    public EquipmentType ItemType { get; set; }

    [FromTemplate] private Button BtnClick { get; set; } = null!;

    protected override void OnCreated() => BtnClick.Clicked.Add(_ => BagSignals.SelectEquipment.Post(ItemType));
}
