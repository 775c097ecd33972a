/*
 * Supplies the sale board with its pet-specific parts: a price for each chosen pet, the ungrown
 * pets in weakest-first order, and the message with the chosen pets' ids.
 */
namespace Eightfold;

/// <summary>Sells several pets together.</summary>
public sealed class PetSale : SaleBoard
{
    protected override IEnumerable<Resource> Price => Things.Select(pet => PetCare.PriceOf((Pet)pet, DataAccountPlayer.Rules));

    protected override IEnumerable<ICellViewInventoryData> Weakest => DataAccountPlayer.Own.Pets.AllPets.Where(pet => !ItemHelper.IsGrown(pet)).WeakestFirst();

    protected override void Send(Action sold) =>
        PetHandler.SellPetThings(new PetThingSellMessage { ListPetUIds = [.. Things.Select(pet => ((Pet)pet).UId)] }, sold);
}
