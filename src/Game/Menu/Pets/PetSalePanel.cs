/*
 * Fills in the pet-specific steps of the sale panel: one price per chosen item, the candidates for
 * automatic selection, and the request that sells them.
 */
namespace Eightfold;

/// <summary>Sells several pets together.</summary>
public sealed class PetSalePanel : SalePanel
{
    protected override IEnumerable<Resource> TotalPrice => Items.Select(pet => PetCare.PriceOf((Pet)pet, DataAccountPlayer.Rules));

    protected override IEnumerable<IInventoryEntry> AutoSelectable =>
        DataAccountPlayer.Account.Pets.UnassignedPets.Where(pet => !ItemHelper.IsUpgraded(pet)).WorstFirst();

    protected override void Send(Action onSold) =>
        PetHandler.SellPetThings(new PetSellMessage { PetUIds = [.. Items.Select(pet => ((Pet)pet).UId)] }, onSold);

    /// <summary>
    /// Each pet is counted singly: 1 while it is unassigned, otherwise 0.
    /// </summary>
    protected override int CountOwned(IInventoryEntry item) => DataAccountPlayer.Account.Pets.UnassignedPets.Contains((Pet)item) ? 1 : 0;
}
