/*
 * Fills a map's star bar and places its milestones from the land's star progress and reward tiers.
 * OpenRewards passes on the land, map and maximum that the last Show stored, so Show has to run
 * first. A map without reward tiers hides the whole bar.
 */
namespace Eightfold;

/// <summary>Progress bar of the stars earned on a map, with reward milestones. A click opens the rewards.</summary>
public sealed class StarProgressBar : SceneComponent
{
    private Land _land = Land.Campaign;
    private int _fullMapId;
    private int _maxStars;

    [FromTemplate] private Text StarCount { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private StarMilestone[] Milestones { get; set; } = [];

    /// <summary>Shown while a reward can be claimed.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    public void Show(Land land, int fullMapId, int stageCount)
    {
        (_land, _fullMapId, _maxStars) = (land, fullMapId, stageCount * UtilityGame.MAX_STARS_PER_STAGE);
        var (progress, tiers) = (land.StarProgress, land.StarRewards.GetTiers(fullMapId));
        Object.ActiveSelf = tiers.Count > 0;
        if (tiers.Count == 0) return;
        var stars = CampaignHelper.GetTotalStars(progress?.QuestMasks ?? [], fullMapId);
        StarCount.Content = $"{stars}<color={TextColors.Secondary}><size=24>/{_maxStars}</size></color>";
        Badge.ActiveSelf = land.HasUnclaimedStarReward(fullMapId);
        // The cast avoids integer division: 12 of 30 stars fill 0.4 of the bar, not 0.
        Bar.Fill = stars / (float)_maxStars;
        for (var i = 0; i < Milestones.Length; i++)
        {
            Milestones[i].Object.ActiveSelf = i < tiers.Count;
            // The tier's index doubles as the reward index in the claimed masks, so the order of
            // the tiers matters. Without progress, nothing counts as claimed.
            if (i < tiers.Count) Milestones[i].Show(tiers[i].RequiredStars, _maxStars, stars, progress?.ClaimedRewardMasks.IsClaimed(fullMapId, i) == true);
        }
    }

    public void OpenRewards() => MainMenuCanvas.Open<ModuleUIRewardStar>(PanelType.RewardStarPopup)?.Show(_land, _fullMapId, _maxStars);
}
