namespace Eightfold;

/// <summary>Slot of a pack whose item the player chooses.</summary>
public sealed class SelectionSlot : SceneComponent
{
    [FromTemplate] private ModuleItemReward Item { get; set; } = null!;
    [FromTemplate] private SceneObject EmptyImage { get; set; } = null!;

    /// <param name="item">Chosen item; null for an empty slot.</param>
    public void Show(Resource? item)
    {
        (Item.Object.ActiveSelf, EmptyImage.ActiveSelf) = (item is not null, item is null);
        if (item is { } selected) Item.InitData(selected, "×{0}", isClaimed: false);
    }

    /// <summary>Lists all slots of a pack: first the filled ones, then null for each empty one.</summary>
    internal static List<Resource?> SlotsOf(PurchasePack pack, IReadOnlyList<Resource> selected) =>
        [.. Enumerable.Range(0, pack.SelectionCount).Select(index => index < selected.Count ? selected[index] : (Resource?)null)];

    protected override void OnCreated() => Item.SetOnClick(RewardDetails.ShowDetailOfCell);
}
