namespace Eightfold;

/// <summary>Button that selects a type of equipment.</summary>
public sealed class EquipmentTypeButton : SceneComponent
{
    public EquipmentType ItemType { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;

    protected override void OnCreated() => Button.Clicked.Add(_ => BagSignals.EquipmentTypePressed.Post(ItemType));
}
