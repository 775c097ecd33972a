/*
 * Draws the stars earned on a map against the most that its stages can give, with a milestone for
 * each reward tier that has a marker. Show keeps the land, map and maximum for OpenRewards, which
 * relies on them. Without tiers, Show hides the object and leaves the texts and markers as they
 * were.
 */
namespace Eightfold;

/// <summary>Progress bar of the stars earned on a map, with reward milestones. A click opens the rewards.</summary>
public sealed class StarTrack : SceneComponent
{
    private Land _land = Land.Campaign;
    private int _fullMapId;
    private int _most;

    [FromTemplate] private Text StarCount { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private StarMilestone[] Milestones { get; set; } = [];

    /// <summary>Shown while a reward can be claimed.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    public void Show(Land land, int fullMapId, int stages)
    {
        (_land, _fullMapId, _most) = (land, fullMapId, stages * UtilityGame.MAX_STAR_OF_STAGE);
        var (own, tiers) = (land.Collected, land.Rewards.GetMapStarReward(fullMapId));
        Object.ActiveSelf = tiers.Count > 0;
        if (tiers.Count == 0) return;
        // Missing progress is treated as an empty collection, so the bar can still be drawn.
        var stars = CampaignHelper.GetTotalStar(own?.CampaignProcess ?? [], fullMapId);
        StarCount.Content = $"{stars}<color={Ink.Pale}><size=24>/{_most}</size></color>";
        Badge.ActiveSelf = land.IsHaveUnClaimMapStarReward(fullMapId);
        Bar.Fill = stars / (float)_most;
        for (var i = 0; i < Milestones.Length; i++)
        {
            // Spare markers are hidden, and tiers beyond the last marker aren't drawn.
            Milestones[i].Object.ActiveSelf = i < tiers.Count;
            if (i < tiers.Count) Milestones[i].Show(tiers[i].StarRequired, _most, stars, own?.RewardsClaimed.IsClaimed(fullMapId, i) == true);
        }
    }

    public void OpenRewards() => MainMenuCanvas.Open<ModuleUIRewardStar>(MainMenuPanelType.RewardStarPopup)?.Show(_land, _fullMapId, _most);
}
