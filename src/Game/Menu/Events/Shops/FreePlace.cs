namespace Eightfold;

/// <summary>Slot of a pack whose item the player chooses.</summary>
public sealed class FreePlace : SceneComponent
{
    [FromTemplate] private ModuleItemReward Thing { get; set; } = null!;
    [FromTemplate] private SceneObject Empty { get; set; } = null!;

    /// <param name="thing">Chosen item; null for an empty slot.</param>
    public void Show(Resource? thing)
    {
        (Thing.Object.ActiveSelf, Empty.ActiveSelf) = (thing is not null, thing is null);
        if (thing is { } chosen) Thing.InitData(chosen, "×{0}", isClaimed: false);
    }

    /// <summary>Lists all slots of a pack: first the filled ones, then null for each empty one.</summary>
    internal static List<Resource?> Of(PurchasePack pack, IReadOnlyList<Resource> chosen) =>
        [.. Enumerable.Range(0, pack.SelectionCount).Select(place => place < chosen.Count ? chosen[place] : (Resource?)null)];

    protected override void OnCreated() => Thing.SetOnClick(RewardDetails.OnClickReward);
}
