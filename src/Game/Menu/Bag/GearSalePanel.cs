namespace Eightfold;

/// <summary>Sells gear, runes and enhancement crystals together.</summary>
public sealed class GearSalePanel : SalePanel
{
    protected override IEnumerable<Resource> TotalPrice => Selling.Price(DataAccountPlayer.Account, Message, DataAccountPlayer.Rules);

    protected override IEnumerable<ICellViewInventoryData> AutoSelectable
    {
        get
        {
            var piecesForHeroes = BestGear.FindPiecesForAllHeroes(DataAccountPlayer.Account);
            return DataAccountPlayer.PlayerInventory!.Equipments.Where(piece =>
                !ItemHelper.IsUpgraded(piece) && !piecesForHeroes.Contains(piece.UId)).WorstFirst();
        }
    }

    private ItemSellMessage Message => new()
    {
        ListItemsUIds = [.. Items.OfType<PlayerEquipment>().Select(piece => piece.UId)], ListCrystalsIds = CountsOf(TypeResources.EnhanceCrystal),
        ListRunesIds = CountsOf(TypeResources.Rune),
    };

    protected override void Send(Action sold) => BagItemRequests.SellItem(Message, sold);

    protected override string? GetRefusalKey(ICellViewInventoryData item) => item is PlayerEquipment { IsLock: true } ? "cannot_select_lock" : null;

    private Dictionary<int, int> CountsOf(TypeResources type) =>
        Items.Where(item => item.GetTypeResource() == type).ToDictionary(item => item.GetId(), item => (int)item.GetValue());
}
