/*
 * Fills the view of one pack of a pass in a single Show call, taking the pack's family from the
 * event's first shop. The number of levels that the family reports for the local player drives
 * both the texts and the part that shows the climb.
 */
namespace Eightfold;

/// <summary>Pack that unlocks the premium track of a pass: its immediate rewards, all rewards of the track, and the levels that it adds.</summary>
public sealed class BattlePassPackElement : SceneComponent
{
    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Text DescriptionTxt { get; set; } = null!;
    [FromTemplate] private Text Gain { get; set; } = null!;
    [FromTemplate] private SceneObject? Picture { get; set; }
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private SceneObject Climb { get; set; } = null!;
    [FromTemplate] private Text From { get; set; } = null!;
    [FromTemplate] private Text To { get; set; } = null!;
    [FromTemplate] private SceneObject Edge { get; set; } = null!;
    [FromTemplate] private PackPrice Price { get; set; } = null!;

    /// <param name="line">Rewards of the premium track; empty to leave them out.</param>
    internal void Show(LiveEvent live, PurchasePack pack, List<Resource> line, IPass pass, bool isMain)
    {
        // This count can be lower than the pack's own. If the pack promises 10 levels and the
        // player gets 0, its description gives way to the max-level text; with 4 it stays.
        var (family, levels) = (live.Shops[0], live.Shops[0].Levels(PlayerContext.Local, pack));
        (TitleTxt.Content, DescriptionTxt.Content) =
            pack.Description.Length > 0 ? (pack.GetName(), (levels < pack.Levels && levels == 0 ? "reach_max_level" : pack.Description).Localize())
                : levels > 0 ? (UtilityGame.Format("premium_and_levels".Localize(), levels), UtilityGame.Format("instant_unlock_level".Localize(), levels))
                : ("premium".Localize(), "premium_from_here".Localize());
        if (Picture.OrNull() is { } picture) picture.GetInChildren<Image>()!.Sprite = World.Assets.Sprite(pack.Icon);
        Gain.Content = pack.DiscountLabel;
        Rewards.GenerateRewards(Resource.Combine([.. family.RewardsOf(pack, PlayerContext.Local), .. line]), "×{0}");
        // With 0 levels both numbers would be the same, so the climb is hidden. At level 7, a pack
        // with 5 levels shows 7 and 12.
        Climb.ActiveSelf = levels > 0;
        (From.Content, To.Content) =
            (UtilityGame.Format("level_number".Localize(), pass.Level), UtilityGame.Format("level_number".Localize(), pass.Level + levels));
        Edge.ActiveSelf = isMain;
        Price.Show(family, pack, PlayerContext.Local, isMain);
    }
}
