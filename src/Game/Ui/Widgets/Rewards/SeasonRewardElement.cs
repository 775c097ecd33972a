/*
 * Shows the title and rewards of one rank range; the title is displayed unchanged, so the caller
 * has to localize it first.
 */
namespace Eightfold;

/// <summary>Range of ranks, with its season rewards.</summary>
public sealed class SeasonRewardElement : SceneComponent
{
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    public void InitData(string title, List<Resource> rewards)
    {
        RankTxt.Content = title;
        ModuleShowRewards.ShowRewards(rewards, "×{0}");
    }
}
