namespace Eightfold;

/// <summary>Moves gear between the bag and a hero, on the server and then on the client.</summary>
public static class Equipping
{
    public const int NoItem = -1;

    /// <param name="itemId">Unique id of a piece or, for <see cref="EquipmentType.Skin"/>, a costume id; <see cref="NoItem"/> empties the slot.</param>
    public static void Equip(PlayerInventory bag, PlayerHero hero, EquipmentType slot, int itemId)
    {
        if (slot == EquipmentType.Skin)
        {
            hero.SetCostume(itemId);
            return;
        }
        if (hero.Equipment.Remove((int)slot, out var previous)) bag.Equipments.Add(previous);
        if (itemId == NoItem || bag.GetEquipment(itemId) is not { } piece) return;
        bag.Equipments.Remove(piece);
        hero.SetEquipment((int)slot, piece);
    }
}
