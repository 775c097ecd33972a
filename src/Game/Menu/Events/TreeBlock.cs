namespace Eightfold;

/// <summary>What makes a tree of gifts grow, and how much of it there is.</summary>
public sealed class TreeBlock : EventBlock
{
    /// <summary>1 grows from any purchase, 2 from VIP points.</summary>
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
