/*
 * Shows the two inputs of a fusion and a preview of its outcome. It keeps no selection of its own:
 * a press on a filled input slot only reports the piece through Pressed, and the owner has to
 * change its selection and call Show again.
 */
namespace Eightfold;

/// <summary>Slots for two pieces of gear to fuse, and the result.</summary>
public sealed class ForgePair : SceneComponent
{
    public Action<PlayerEquipment>? Pressed { get; set; }

    [FromTemplate] private ModuleItemAccessory First { get; set; } = null!;
    [FromTemplate] private ModuleItemAccessory Second { get; set; } = null!;
    [FromTemplate] private ModuleItemAccessory Result { get; set; } = null!;

    /// <summary>Shown once both slots are filled.</summary>
    [FromTemplate] private SceneObject Full { get; set; } = null!;

    public void Show(PlayerEquipment? first, PlayerEquipment? second)
    {
        Fill(First, first);
        Fill(Second, second);
        // The second piece alone decides whether there is a preview, one rarity above its own:
        // rarity 2 gives a random item with id 3.
        Fill(Result, second is null ? null : new Resource(TypeResources.RandomItem, (int)second.Rarity + 1, 1));
        Full.ActiveSelf = second is not null;
    }

    protected override void OnCreated()
    {
        foreach (var place in (ModuleItemAccessory[])[First, Second])
            place.SetOnClick(pressed =>
            {
                if (pressed.PlayerEquipment is { } piece) Pressed?.Invoke(piece);
            });
    }

    private static void Fill(ModuleItemAccessory place, ICellViewInventoryData? thing)
    {
        if (thing is null) place.LoadDefaultSlot();
        else place.LoadItem(thing);
    }
}
