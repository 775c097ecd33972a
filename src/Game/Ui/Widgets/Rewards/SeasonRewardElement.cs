namespace Eightfold;

/// <summary>A range of places, and what it earns.</summary>
public sealed class SeasonRewardElement : SceneComponent
{
    [FromTemplate] private Text RankTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    public void InitData(string title, List<Resource> rewards)
    {
        RankTxt.Content = title;
        ModuleShowRewards.GenerateRewards(rewards, "×{0}");
    }
}
