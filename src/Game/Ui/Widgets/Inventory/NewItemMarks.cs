/*
 * Looks up and removes marks in the player's local data. Equipment is found by its UId, other
 * entries by their id within a list for their resource type. Clear changes the lists at once, but
 * saves them only after a delay.
 */
namespace Eightfold;

/// <summary>Which things of the bag the player hasn't looked at yet. The device remembers it.</summary>
internal static class NewItemMarks
{
    /// <summary>Several looks in a row are written together.</summary>
    private const float SecondsBeforeSaving = 1;

    private static IDisposable? _saving;

    private static PlayerLocalData Local => DataAccountPlayer.PlayerLocalData;

    public static bool Has(ICellViewInventoryData entry) => entry switch
    {
        PlayerEquipment equipment => Local.ListEquipmentNew.Contains(equipment.UId),
        _ => entry.GetTypeResource() switch
        {
            TypeResources.Rune => Local.ListRuneNew.Contains(entry.GetId()),
            TypeResources.Costume => Local.ListCostumeNew.Contains(entry.GetId()),
            TypeResources.ItemSelect or TypeResources.ChestItem =>
                Local.DictConsumableNew.TryGetValue((int)entry.GetTypeResource(), out var ids) && ids.Contains(entry.GetId()),
            _ => false,
        },
    };

    public static void Clear(ICellViewInventoryData entry)
    {
        // Without a mark there is nothing to save. This also leaves only ItemSelect and ChestItem
        // for the last branch below.
        if (!Has(entry)) return;
        if (entry is PlayerEquipment equipment) Local.ListEquipmentNew.Remove(equipment.UId);
        else if (entry.GetTypeResource() == TypeResources.Rune) Local.ListRuneNew.Remove(entry.GetId());
        else if (entry.GetTypeResource() == TypeResources.Costume) Local.ListCostumeNew.Remove(entry.GetId());
        else Local.RemoveNewConsumableNoti((int)entry.GetTypeResource(), entry.GetId());
        // Restarts the wait: marks cleared at 0 s and 0.6 s lead to one save, at 1.6 s.
        _saving?.Dispose();
        _saving = R3.ObservableSubscribeExtensions.Subscribe(
            World.Streams.Timer(SecondsBeforeSaving, real: true), _ => DataAccountPlayer.SaveDataLocal());
    }
}
