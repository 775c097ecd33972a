namespace Eightfold;

/// <summary>Slots for two pieces of gear to fuse, and the result.</summary>
public sealed class FusionPairRow : SceneComponent
{
    public Action<PlayerEquipment>? Pressed { get; set; }

    [FromTemplate] private ModuleItemAccessory First { get; set; } = null!;
    [FromTemplate] private ModuleItemAccessory Second { get; set; } = null!;
    [FromTemplate] private ModuleItemAccessory Result { get; set; } = null!;

    /// <summary>Shown once both slots are filled.</summary>
    [FromTemplate] private SceneObject Full { get; set; } = null!;

    public void Show(PlayerEquipment? first, PlayerEquipment? second)
    {
        FillSlot(First, first);
        FillSlot(Second, second);
        FillSlot(Result, second is null ? null : new Resource(TypeResources.RandomItem, (int)second.Rarity + 1, 1));
        Full.ActiveSelf = second is not null;
    }

    protected override void OnCreated()
    {
        foreach (var slot in (ModuleItemAccessory[])[First, Second])
            slot.SetOnClick(pressed =>
            {
                if (pressed.PlayerEquipment is { } piece) Pressed?.Invoke(piece);
            });
    }

    private static void FillSlot(ModuleItemAccessory slot, ICellViewInventoryData? item)
    {
        if (item is null) slot.LoadDefaultSlot();
        else slot.LoadItem(item);
    }
}
