/*
 * Supplies a list of actions that a caller invokes one by one, in order, against the logged-in
 * account. Each action sends one request and picks its target through Helm or Weakest at the
 * moment it runs. The order matters: the bag is filled near the end, the next two requests rely on
 * it being full, and the sale after them makes room for the last chest.
 */
namespace Eightfold;

/// <summary>
/// Scripted sequence of all actions on items, such as enhancing, selling, fusing and rerolling. It also fills the bag,
/// so that some actions are refused.
/// </summary>
internal static class CollectorsDay
{
    /// <summary>
    /// Rune and PlainSword are both 1001 without a clash, because an id is used together with its
    /// kind of resource.
    /// </summary>
    private const int HelmOfAVeteran = 2003, Rune = 1001, Chest = 2, Scraps = 3004, PlainSword = 1001;

    /// <summary>
    /// Read anew on each access, so a replaced inventory object is picked up. The inventory must be
    /// loaded before a step uses it.
    /// </summary>
    private static PlayerInventory Bag => DataAccountPlayer.PlayerInventory!;

    /// <summary>Fully enhanced helmet that the test account owns.</summary>
    public static PlayerEquipment Helm =>
        DataAccountPlayer.Own.Pieces().First(piece => piece.Id == HelmOfAVeteran && piece.Level >= UtilityGame.MAX_EQUIPMENT_LEVEL);

    /// <summary>
    /// A lazy query, sorted again whenever it is enumerated. Leaving out locked pieces and the
    /// helmet keeps the steps that sell, fuse or consume gear from using up the piece that other
    /// steps depend on.
    /// </summary>
    private static IEnumerable<PlayerEquipment> Weakest => Bag.Equipments.Where(piece => !piece.IsLock && piece != Helm).WeakestFirst();

    /// <summary>
    /// Reading this builds a new array and runs nothing. The fusing step needs some rarity with at
    /// least Fusing.TripleSize unlocked pieces above level 0, otherwise First throws; it then takes
    /// the weakest of that group. The filling step counts the free slots when it runs, and the
    /// inventory is requested afterwards so that the local bag shows the added swords.
    /// </summary>
    public static Action[] Steps =>
    [
        OpenChest,
        () => ItemInteractsHandler.CombineFragmentItem(new Resource(TypeResources.EquipmentFragment, Scraps,
            Loaders.FragmentCosts.Get()!.GetRequired(ItemRecords.Find(TypeResources.EquipmentFragment, Scraps)!.Rarity)), 1, _ => { }, Nothing),
        () => ForgeRequests.EnlargeBag(Nothing),
        () => ForgeRequests.CombineRunes(Rune, Nothing),
        () => ForgeRequests.SetRune(Helm.UId, Rune + Runes.NextRarityOffset, Nothing),
        () => ForgeRequests.Awaken(new ItemAwakenMessage { ItemUId = Helm.UId }, Nothing),
        () => HeroInteractsHandler.EquipHeroItem(0, EquipmentType.Helm, Helm.UId),
        () => ForgeRequests.Awaken(new ItemAwakenMessage { ItemUId = Helm.UId }, Nothing),
        () => ForgeRequests.Enhance(
            new ItemUpgradeMessage { ItemUId = Helm.UId, ListCrystalsIds = { [1] = 4, [3] = 3 }, ListItemsUIds = [Weakest.First().UId] }, Nothing),
        () => Roll(RollKind.Options, isTaken: true),
        () => Roll(RollKind.Values, isTaken: false),
        () => Roll(RollKind.Awakening, isTaken: true),
        () => ItemInteractsHandler.LockItem(Weakest.First().UId, isLock: true, Nothing),
        () => ItemInteractsHandler.SellItem(new ItemSellMessage { ListItemsUIds = [Weakest.First().UId], ListCrystalsIds = { [1] = 2 } }),
        () => ForgeRequests.Fuse([.. Weakest.Where(piece => piece.Level > 0)
            .GroupBy(piece => piece.Rarity)
            .First(same => same.Count() >= Fusing.TripleSize)
            .Take(Fusing.TripleSize)
            .Select(piece => piece.UId)], _ => { }),
        () => ForgeRequests.TakeOutRunes(Helm.UId, [0], Nothing),
        () => CheatDataHandler.ChangeThere(CheatDataType.ADD_RESOURCE, (int)TypeResources.Equipment, PlainSword, Bag.FreeSlots(DataAccountPlayer.Rules), 0),
        () => AccountDataHandler.GetPlayerData(PlayerDataType.INVENTORY),
        // The bag is full, so the server refuses both.
        OpenChest,
        () => HeroInteractsHandler.EquipHeroItem(0, EquipmentType.Helm, Equipping.NoItem),
        () => ItemInteractsHandler.SellItem(new ItemSellMessage { ListItemsUIds = [.. Weakest.Take(2).Select(piece => piece.UId)] }),
        OpenChest,
    ];

    private static void OpenChest() => ItemInteractsHandler.OpenChestItem(new Resource(TypeResources.ChestItem, Chest, 1), _ => { }, Nothing);

    /// <summary>
    /// Choosing is only possible once a roll exists, so the second request is sent from the
    /// callback of the first.
    /// </summary>
    private static void Roll(RollKind kind, bool isTaken) =>
        ForgeRequests.Roll(Helm.UId, kind, () => ForgeRequests.Choose(kind, isTaken, Nothing));

    /// <summary>
    /// Steps don't report when they are answered, so whoever runs them has to leave time between
    /// them.
    /// </summary>
    private static void Nothing() { }
}
