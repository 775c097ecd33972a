namespace Eightfold;

/// <summary>
/// Condition that unlocks one of the two reward trees for new players, with the player's progress. An unlocked tree
/// grants one more reward every day.
/// </summary>
public sealed class RewardTreeCondition : EventBlock
{
    /// <summary>Id of the tree: purchases unlock tree 1, VIP points unlock tree 2.</summary>
    public int TreeId { get; set; }

    [FromTemplate] private Text ConditionText { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        if (context.Get(AssetPaths.StarterAccumulationRequirements)?.Content is not { } requirements) return;
        var treeProgress = (PlayerEventStarterAccumulation)progress;
        var (done, required) = TreeId == 1 ? (treeProgress.PurchaseCount, requirements.RequiredPurchases)
            : (treeProgress.TotalVipPoints, requirements.RequiredVipPoints);
        ConditionText.Content = treeProgress.UnlockedDaysOf(TreeId) > 0 ? UtilityGame.Format("tree_grows".Localize(), treeProgress.UnlockedDaysOf(TreeId))
            : UtilityGame.Format((TreeId == 1 ? "tree_needs_pack" : "tree_needs_points").Localize(), done, required);
    }
}
