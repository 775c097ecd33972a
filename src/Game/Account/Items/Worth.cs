/*
 * Both sorts share one comparer per element type, which turns items into tuples and compares them
 * field by field, so a later field counts only when the earlier ones tie.
 */
namespace Eightfold;

/// <summary>Sorts gear and pets by value: rarity first, then upgrades.</summary>
public static class Worth
{
    public static IEnumerable<T> BestFirst<T>(this IEnumerable<T> things) where T : IHasUId => things.OrderDescending(Scale<T>.Rising);

    public static IEnumerable<T> WeakestFirst<T>(this IEnumerable<T> things) where T : IHasUId => things.Order(Scale<T>.Rising);

    private static (RarityType, int, int, EquipmentType, int, float) Of(PlayerEquipment piece) =>
        (piece.Rarity, piece.AwakenStar, piece.Level, piece.ItemInfo?.Slot ?? EquipmentType.None, piece.Id, piece.MainValue);

    private static (RarityType, int, int) Of(Pet pet) => (pet.Rarity, pet.Level, pet.UId);

    private static class Scale<T>
    {
        /// <summary>
        /// Anything but two pieces of gear or two pets compares as equal; the sorts are stable, so
        /// such items keep their incoming order.
        /// </summary>
        public static readonly Comparer<T> Rising = Comparer<T>.Create(static (one, other) => (one, other) switch
        {
            (PlayerEquipment piece, PlayerEquipment than) => Of(piece).CompareTo(Of(than)),
            (Pet pet, Pet than) => Of(pet).CompareTo(Of(than)),
            _ => 0,
        });
    }
}
