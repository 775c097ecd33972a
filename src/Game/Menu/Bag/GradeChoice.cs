namespace Eightfold;

/// <summary>Rarity filter with a toggle for each rarity, the lowest first.</summary>
public sealed class GradeChoice : SceneComponent
{
    [FromTemplate] private Toggle[] Grades { get; set; } = [];

    public bool Has(ICellViewInventoryData thing) => Grades[(int)ItemHelper.GetRarityByResource(thing.GetTypeResource(), thing.GetId()) - 1].On;
}
