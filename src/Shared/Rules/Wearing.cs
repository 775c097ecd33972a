namespace Eightfold;

/// <summary>Moves gear between the bag and a hero. The client does it as the server did.</summary>
public static class Wearing
{
    public const int Nothing = -1;

    /// <param name="id">The own number of a piece or, for <see cref="EquipmentType.Skin"/>, a costume; <see cref="Nothing"/> takes off what is there.</param>
    public static void Wear(PlayerInventory bag, PlayerHero hero, EquipmentType slot, int id)
    {
        if (slot == EquipmentType.Skin)
        {
            hero.ReplaceCostume(id);
            return;
        }
        if (hero.Equipment.Remove((int)slot, out var worn)) bag.Equipments.Add(worn);
        if (id == Nothing || bag.GetEquipment(id) is not { } piece) return;
        bag.Equipments.Remove(piece);
        hero.ReplaceEquip((int)slot, piece);
    }
}
