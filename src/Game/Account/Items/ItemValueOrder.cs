/*
 * Orders gear or pets through one comparer per item type, which compares tuple keys from the left,
 * so a later field counts only when the earlier ones tie.
 */
namespace Eightfold;

/// <summary>Sorts gear and pets by value: rarity first, then upgrades.</summary>
public static class ItemValueOrder
{
    public static IEnumerable<T> BestFirst<T>(this IEnumerable<T> items) where T : IHasUId => items.OrderDescending(ItemComparer<T>.Ascending);

    public static IEnumerable<T> WorstFirst<T>(this IEnumerable<T> items) where T : IHasUId => items.Order(ItemComparer<T>.Ascending);

    /// <summary>
    /// A level 1 piece of higher rarity outranks a level 50 piece of lower rarity. A piece without
    /// ItemInfo sorts with slot None.
    /// </summary>
    private static (RarityType, int, int, EquipmentType, int, float) GetSortKey(EquipmentPiece piece) =>
        (piece.Rarity, piece.AwakeningStars, piece.Level, piece.ItemInfo?.Slot ?? EquipmentType.None, piece.Id, piece.MainStatValue);

    private static (RarityType, int, int) GetSortKey(Pet pet) => (pet.Rarity, pet.Level, pet.UId);

    private static class ItemComparer<T>
    {
        /// <summary>
        /// Items of other types compare equal and, as LINQ sorting is stable, keep their input
        /// order.
        /// </summary>
        public static readonly Comparer<T> Ascending = Comparer<T>.Create(static (a, b) => (a, b) switch
        {
            (EquipmentPiece piece, EquipmentPiece otherItem) => GetSortKey(piece).CompareTo(GetSortKey(otherItem)),
            (Pet pet, Pet otherItem) => GetSortKey(pet).CompareTo(GetSortKey(otherItem)),
            _ => 0,
        });
    }
}
