/*
 * Builds one message from the selected things and uses it for both the price and the sale request,
 * so the two cover the same selection. The message is rebuilt at each read and so follows changes
 * to Things.
 */
namespace Eightfold;

/// <summary>Sells gear, runes and enhancement crystals together.</summary>
public sealed class GearSale : SaleBoard
{
    protected override IEnumerable<Resource> Price => Selling.Price(DataAccountPlayer.Own, Message, DataAccountPlayer.Rules);

    protected override IEnumerable<ICellViewInventoryData> Weakest
    {
        get
        {
            // Fetched once before the filter, so the lookup isn't repeated for each piece.
            var wanted = BestGear.Wanted(DataAccountPlayer.Own);
            return DataAccountPlayer.PlayerInventory!.Equipments.Where(piece => !ItemHelper.IsGrown(piece) && !wanted.Contains(piece.UId)).WeakestFirst();
        }
    }

    private ItemSellMessage Message => new()
    {
        ListItemsUIds = [.. Things.OfType<PlayerEquipment>().Select(piece => piece.UId)], ListCrystalsIds = Counted(TypeResources.EnhanceCrystal),
        ListRunesIds = Counted(TypeResources.Rune),
    };

    protected override void Send(Action sold) => ItemInteractsHandler.SellItem(Message, sold);

    protected override string? WhyNot(ICellViewInventoryData thing) => thing is PlayerEquipment { IsLock: true } ? "cannot_select_lock" : null;

    /// <summary>
    /// Things may hold only one entry per id of a type, because ToDictionary throws on a duplicate
    /// key.
    /// </summary>
    private Dictionary<int, int> Counted(TypeResources type) =>
        Things.Where(thing => thing.GetTypeResource() == type).ToDictionary(thing => thing.GetId(), thing => (int)thing.GetValue());
}
