namespace Eightfold;

/// <summary>Condition for the daily rewards of a reward tree, with the player's progress.</summary>
public sealed class TreeBlock : EventBlock
{
    /// <summary>Id of the tree: 1 requires purchases, 2 requires VIP points.</summary>
    public int Tree { get; set; }

    [FromTemplate] private Text Line { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        if (now.Get(Loaders.StarterAccumulationRequestData)?.Content is not { } terms) return;
        var trees = (PlayerEventStarterAccumulation)standing;
        var (done, required) = Tree == 1 ? (trees.NumberPackPurchase, terms.Purchases) : (trees.TotalVipPoint, terms.VipPoints);
        Line.Content = trees.DaysOf(Tree) > 0 ? UtilityGame.Format("tree_grows".Localize(), trees.DaysOf(Tree))
            : UtilityGame.Format((Tree == 1 ? "tree_needs_pack" : "tree_needs_points").Localize(), done, required);
    }
}
