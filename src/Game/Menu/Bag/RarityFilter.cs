namespace Eightfold;

/// <summary>Rarity filter with a toggle for each rarity, the lowest first.</summary>
public sealed class RarityFilter : SceneComponent
{
    [FromTemplate] private Toggle[] Toggles { get; set; } = [];

    public bool Includes(IInventoryEntry item) => Toggles[(int)ItemHelper.GetRarity(item.GetResourceType(), item.GetId()) - 1].On;
}
