/*
 * Derives both the rewards and the sale request from one message, rebuilt from the panel's items
 * at each read. Gear goes into it by unique id, crystals and runes as amounts by id.
 */
namespace Eightfold;

/// <summary>Sells gear, runes and enhancement crystals together.</summary>
public sealed class GearSalePanel : SalePanel
{
    protected override IEnumerable<Resource> TotalPrice => Selling.GetSaleRewards(DataAccountPlayer.Account, SaleMessage, DataAccountPlayer.Rules);

    protected override IEnumerable<IInventoryEntry> AutoSelectable
    {
        get
        {
            // Covers all owned heroes, so a piece that is useless to the current hero is still
            // left out if another would wear it.
            var piecesForHeroes = BestGear.FindPiecesForAllHeroes(DataAccountPlayer.Account);
            return DataAccountPlayer.PlayerInventory!.Equipments.Where(piece =>
                !ItemHelper.IsUpgraded(piece) && !piecesForHeroes.Contains(piece.UId)).WorstFirst();
        }
    }

    private ItemSellMessage SaleMessage => new()
    {
        EquipmentUIds = [.. Items.OfType<EquipmentPiece>().Select(piece => piece.UId)], CrystalCounts = CountsOf(ResourceType.EnhanceCrystal),
        RuneCounts = CountsOf(ResourceType.Rune),
    };

    protected override void Send(Action onSold) => BagItemRequests.SellItem(SaleMessage, onSold);

    /// <summary>
    /// A piece of gear counts as 1 or 0, other items by their amount in the bag.
    /// </summary>
    protected override int CountOwned(IInventoryEntry item) => item is EquipmentPiece piece
        ? DataAccountPlayer.Account.Bag.Equipments.Contains(piece) ? 1 : 0
        : DataAccountPlayer.Account.Bag.GetCount(item.GetResourceType(), item.GetId());

    protected override string? GetRefusalKey(IInventoryEntry item) => item is EquipmentPiece { IsLocked: true } ? "cannot_select_lock" : null;

    /// <summary>
    /// An item with id 3 and amount 5 gives the pair 3, 5. A second entry with that id would throw.
    /// </summary>
    private Dictionary<int, int> CountsOf(ResourceType type) =>
        Items.Where(item => item.GetResourceType() == type).ToDictionary(item => item.GetId(), item => (int)item.GetAmount());
}
