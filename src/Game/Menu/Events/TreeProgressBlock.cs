namespace Eightfold;

/// <summary>Condition for the daily rewards of a reward tree, with the player's progress.</summary>
public sealed class TreeProgressBlock : EventBlock
{
    /// <summary>Id of the tree: 1 requires purchases, 2 requires VIP points.</summary>
    public int TreeId { get; set; }

    [FromTemplate] private Text ConditionText { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        if (context.Get(Loaders.StarterAccumulationRequirements)?.Content is not { } requirements) return;
        var treeProgress = (PlayerEventStarterAccumulation)progress;
        var (done, required) = TreeId == 1 ? (treeProgress.PurchaseCount, requirements.Purchases) : (treeProgress.TotalVipPoints, requirements.VipPoints);
        ConditionText.Content = treeProgress.UnlockedDaysOf(TreeId) > 0 ? UtilityGame.Format("tree_grows".Localize(), treeProgress.UnlockedDaysOf(TreeId))
            : UtilityGame.Format((TreeId == 1 ? "tree_needs_pack" : "tree_needs_points").Localize(), done, required);
    }
}
