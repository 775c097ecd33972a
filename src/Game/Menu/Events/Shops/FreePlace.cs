namespace Eightfold;

/// <summary>A place in a pack that the player fills himself.</summary>
public sealed class FreePlace : SceneComponent
{
    [FromTemplate] private ModuleItemReward Thing { get; set; } = null!;
    [FromTemplate] private SceneObject Empty { get; set; } = null!;

    /// <param name="thing">Null until something is chosen.</param>
    public void Show(Resource? thing)
    {
        (Thing.Object.ActiveSelf, Empty.ActiveSelf) = (thing is not null, thing is null);
        if (thing is { } chosen) Thing.InitData(chosen, "×{0}", isClaimed: false);
    }

    /// <summary>All the places of a pack, those in front that are filled.</summary>
    internal static List<Resource?> Of(PurchasePack pack, IReadOnlyList<Resource> chosen) =>
        [.. Enumerable.Range(0, pack.SelectionCount).Select(place => place < chosen.Count ? chosen[place] : (Resource?)null)];

    protected override void OnCreated() => Thing.SetOnClick(RewardDetails.OnClickReward);
}
