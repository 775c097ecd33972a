/*
 * Exposes the item requests as delegates that a caller runs in sequence on the current account.
 * Targets aren't fixed in advance: Helm and WorstGear search the gear again in each step, so
 * earlier steps influence what later ones act on. Steps can't be reordered freely, since the
 * refusals near the end depend on the bag having just been filled, and the last chest on the sale
 * before it.
 */
namespace Eightfold;

/// <summary>
/// Scripted sequence of all actions on items, such as enhancing, selling, fusing and rerolling. It also fills the bag,
/// so that some actions are refused.
/// </summary>
internal static class ItemActionScenario
{
    /// <summary>
    /// RuneId and SwordId may be equal, since one is passed to rune requests and the other along
    /// with ResourceType.Equipment.
    /// </summary>
    private const int HelmId = 2003, RuneId = 1001, ChestId = 2, FragmentId = 3004, SwordId = 1001;

    /// <summary>
    /// Needs the player's inventory to be present; the null-forgiving operator checks nothing at
    /// run time.
    /// </summary>
    private static PlayerInventory Bag => DataAccountPlayer.PlayerInventory!;

    /// <summary>Fully enhanced helmet that the test account owns.</summary>
    public static EquipmentPiece Helm =>
        DataAccountPlayer.Account.AllGear().First(piece => piece.Id == HelmId && piece.Level >= UtilityGame.MAX_EQUIPMENT_LEVEL);

    /// <summary>
    /// Evaluated on each use. Once the local data shows a piece as locked, First moves on to the
    /// next worst one, so the sale after the locking step picks another piece. The helmet is
    /// excluded because most forge steps need it to stay in the account.
    /// </summary>
    private static IEnumerable<EquipmentPiece> WorstGear => Bag.Equipments.Where(piece => !piece.IsLocked && piece != Helm).WorstFirst();

    /// <summary>
    /// The lambdas delay all lookups until a step is invoked. For fusing, pieces above level 0 are
    /// grouped by rarity, and the first group with Fusing.TripleSize members gives up its worst
    /// ones; with no such group the step throws. If 12 slots are free when the filling step runs,
    /// it asks for 12 swords, and the next step fetches the inventory so that the client knows of
    /// them.
    /// </summary>
    public static Action[] Steps =>
    [
        OpenChest,
        () => BagItemRequests.CombineFragments(new Resource(ResourceType.EquipmentFragment, FragmentId,
            AssetPaths.FragmentCosts.Get()!.GetFragmentCount(ItemRecords.Find(ResourceType.EquipmentFragment, FragmentId)!.Rarity)), 1, _ => { }, DoNothing),
        () => ForgeRequests.EnlargeBag(DoNothing),
        () => ForgeRequests.CombineRunes(RuneId, DoNothing),
        () => ForgeRequests.InsertRune(Helm.UId, RuneId + Runes.NextRarityIdOffset, DoNothing),
        () => ForgeRequests.Awaken(new ItemAwakenMessage { ItemUId = Helm.UId }, DoNothing),
        () => HeroRequests.EquipHeroItem(0, EquipmentType.Helm, Helm.UId),
        () => ForgeRequests.Awaken(new ItemAwakenMessage { ItemUId = Helm.UId }, DoNothing),
        () => ForgeRequests.Enhance(
            new ItemUpgradeMessage { ItemUId = Helm.UId, CrystalCounts = { [1] = 4, [3] = 3 }, ConsumedItemUIds = [WorstGear.First().UId] }, DoNothing),
        () => Reroll(RerollKind.Options, isTaken: true),
        () => Reroll(RerollKind.Values, isTaken: false),
        () => Reroll(RerollKind.Awakening, isTaken: true),
        () => BagItemRequests.LockItem(WorstGear.First().UId, isLocked: true, DoNothing),
        () => BagItemRequests.SellItem(new ItemSellMessage { EquipmentUIds = [WorstGear.First().UId], CrystalCounts = { [1] = 2 } }),
        () => ForgeRequests.Fuse([.. WorstGear.Where(piece => piece.Level > 0)
            .GroupBy(piece => piece.Rarity)
            .First(same => same.Count() >= Fusing.TripleSize)
            .Take(Fusing.TripleSize)
            .Select(piece => piece.UId)], _ => { }),
        () => ForgeRequests.RemoveRunes(Helm.UId, [0], DoNothing),
        () => CheatDataHandler.ExecuteWithoutReload(CheatDataType.ADD_RESOURCE, (int)ResourceType.Equipment, SwordId, Bag.FreeSlots(DataAccountPlayer.Rules),
            0),
        () => AccountDataHandler.RequestParts(PlayerDataType.INVENTORY),
        // The bag is full, so the server refuses both.
        OpenChest,
        () => HeroRequests.EquipHeroItem(0, EquipmentType.Helm, Equipping.NoItem),
        () => BagItemRequests.SellItem(new ItemSellMessage { EquipmentUIds = [.. WorstGear.Take(2).Select(piece => piece.UId)] }),
        OpenChest,
    ];

    /// <summary>
    /// Used for three steps: with the bag as found, with it full, and after two pieces are sold.
    /// </summary>
    private static void OpenChest() => BagItemRequests.OpenChests(new Resource(ResourceType.ChestItem, ChestId, 1), _ => { }, DoNothing);

    /// <summary>
    /// Accepts or rejects the result from within the answer to the reroll, because there is nothing
    /// to decide on before that.
    /// </summary>
    private static void Reroll(RerollKind kind, bool isTaken) =>
        ForgeRequests.Reroll(Helm.UId, kind, () => ForgeRequests.AcceptOrReject(kind, isTaken, DoNothing));

    /// <summary>
    /// Stands in for callbacks whose result the scenario doesn't need; it also means that a
    /// finished request doesn't trigger the next step.
    /// </summary>
    private static void DoNothing() { }
}
