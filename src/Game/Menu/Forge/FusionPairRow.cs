/*
 * Draws one pair of a fusion, with both input slots, a preview of the result and a mark, and hands
 * a press on a filled input slot to its owner through Pressed.
 */
namespace Eightfold;

/// <summary>Slots for two pieces of gear to fuse, and the result.</summary>
public sealed class FusionPairRow : SceneComponent
{
    public Action<EquipmentPiece>? Pressed { get; set; }

    [FromTemplate] private InventoryCell First { get; set; } = null!;
    [FromTemplate] private InventoryCell Second { get; set; } = null!;
    [FromTemplate] private InventoryCell Result { get; set; } = null!;

    /// <summary>Shown once both slots are filled.</summary>
    [FromTemplate] private SceneObject FilledMark { get; set; } = null!;

    public void Show(EquipmentPiece? first, EquipmentPiece? second)
    {
        FillSlot(First, first);
        FillSlot(Second, second);
        // The preview depends on the second piece alone: its rarity plus one becomes the id of the
        // random item, so a rarity of 2 shows id 3.
        FillSlot(Result, second is null ? null : new Resource(ResourceType.RandomItem, (int)second.Rarity + 1, 1));
        FilledMark.ActiveSelf = second is not null;
    }

    protected override void OnCreated()
    {
        foreach (var slot in (InventoryCell[])[First, Second])
            slot.SetOnClick(pressed =>
            {
                // An empty slot holds no piece, so pressing it does nothing.
                if (pressed.EquipmentPiece is { } piece) Pressed?.Invoke(piece);
            });
    }

    private static void FillSlot(InventoryCell slot, IInventoryEntry? item)
    {
        if (item is null) slot.ShowEmpty();
        else slot.LoadItem(item);
    }
}
