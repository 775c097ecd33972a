namespace Eightfold;

/// <summary>Moves gear between the bag and a hero, on the server and then on the client.</summary>
public static class Equipping
{
    public const int NoItem = -1;

    /// <param name="id">Unique id of a piece or, for <see cref="EquipmentType.Skin"/>, a costume id; <see cref="NoItem"/> empties the slot.</param>
    public static void Equip(PlayerInventory bag, PlayerHero hero, EquipmentType slot, int id)
    {
        if (slot == EquipmentType.Skin)
        {
            hero.SetCostume(id);
            return;
        }
        if (hero.Equipment.Remove((int)slot, out var previous)) bag.Equipments.Add(previous);
        if (id == NoItem || bag.GetEquipment(id) is not { } piece) return;
        bag.Equipments.Remove(piece);
        hero.SetEquipment((int)slot, piece);
    }
}
