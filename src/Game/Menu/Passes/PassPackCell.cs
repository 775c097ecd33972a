/*
 * Fills one pack of the premium offer with texts, rewards, level gain and price. Show does this in
 * one pass and keeps no state, so a cell can be reused for another pack. What the texts and the
 * level display say depends on the number of levels that this player would gain, which can differ
 * from the number that the pack names.
 */
namespace Eightfold;

/// <summary>Pack that unlocks the premium track of a pass: its immediate rewards, all rewards of the track, and the levels that it adds.</summary>
public sealed class PassPackCell : SceneComponent
{
    [FromTemplate] private Text TitleTxt { get; set; } = null!;
    [FromTemplate] private Text DescriptionTxt { get; set; } = null!;
    [FromTemplate] private Text Discount { get; set; } = null!;
    [FromTemplate] private SceneObject? Picture { get; set; }
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private SceneObject LevelGain { get; set; } = null!;
    [FromTemplate] private Text CurrentLevel { get; set; } = null!;
    [FromTemplate] private Text NewLevel { get; set; } = null!;
    [FromTemplate] private SceneObject Highlight { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    /// <param name="trackRewards">Rewards of the premium track; empty to leave them out.</param>
    internal void Show(LiveEvent liveEvent, PurchasePack pack, List<Resource> trackRewards, IPass pass, bool isRecommended)
    {
        // Levels that the pack would add for this player. The texts, the level display and the
        // check for the maximum level below rely on it, not on the pack's own number.
        var (family, levels) = (liveEvent.Shops[0], liveEvent.Shops[0].AddedPassLevels(PlayerContext.Local, pack));
        (TitleTxt.Content, DescriptionTxt.Content) =
            pack.DescriptionKey.Length > 0 ? (pack.GetName(), pack.DescriptionKey.Localize())
                : levels > 0 ? (UtilityGame.Format("premium_and_levels".Localize(), levels), UtilityGame.Format("instant_unlock_level".Localize(), levels))
                : ("premium".Localize(), "premium_from_here".Localize());
        // The pack has levels to give but the player would gain none. This must come after the
        // texts above, because it replaces even the pack's own description.
        if (levels == 0 && pack.AddedPassLevels > 0) DescriptionTxt.Content = "reach_max_level".Localize();
        if (Picture.OrNull() is { } picture) picture.GetInChildren<Image>()!.Sprite = World.Assets.Sprite(pack.IconName);
        Discount.Content = pack.DiscountLabel;
        Rewards.ShowRewards(Resource.Combine([.. family.RewardsOf(pack, PlayerContext.Local), .. trackRewards]), "×{0}");
        // At level 12 with 10 added levels, the cell shows 12 and 22. Without a gain, this part is
        // hidden.
        LevelGain.ActiveSelf = levels > 0;
        (CurrentLevel.Content, NewLevel.Content) =
            (UtilityGame.Format("level_number".Localize(), pass.Level), UtilityGame.Format("level_number".Localize(), pass.Level + levels));
        Highlight.ActiveSelf = isRecommended;
        Price.Show(family, pack, PlayerContext.Local, isRecommended);
    }
}
