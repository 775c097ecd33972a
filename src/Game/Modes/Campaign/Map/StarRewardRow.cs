/*
 * Shows one star reward tier of a map and sends the claim when its button is clicked. The click
 * handler reads the land, map, reward index and rewards that the last Show stored, so a reused row
 * claims what it currently displays. The row never marks itself as claimed; that takes another
 * Show after the progress has changed.
 */
namespace Eightfold;

/// <summary>Reward row for a number of stars on a map: in progress, claimable or claimed.</summary>
public sealed class StarRewardRow : SceneComponent
{
    private Land _land = Land.Campaign;
    private List<Resource> _rewards = [];
    private int _fullMapId;
    private int _rewardIndex;

    /// <summary>Rewards for this number of stars.</summary>
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    [FromTemplate] private Text ConditionContent { get; set; } = null!;
    [FromTemplate] private Text ProgressText { get; set; } = null!;
    [FromTemplate] private Button ClaimBtn { get; set; } = null!;
    [FromTemplate] private SceneObject Claimed { get; set; } = null!;

    public void Show(Land land, StarRewardTier tier, int rewardIndex, int fullMapId, int starsEarned)
    {
        (_land, _rewards, _fullMapId, _rewardIndex) = (land, tier.Rewards, fullMapId, rewardIndex);
        var isClaimed = land.StarProgress?.ClaimedRewardMasks.IsClaimed(fullMapId, rewardIndex) == true;
        var isComplete = starsEarned >= tier.RequiredStars;
        ModuleShowRewards.ShowRewards(tier.Rewards, "×{0}", isClaimed);
        ConditionContent.Content = UtilityGame.Format("collect_number_star".Localize(), tier.RequiredStars);
        // Capped at the requirement: 12 stars for a tier of 10 read 10/10.
        ProgressText.Content = $"{Math.Min(starsEarned, tier.RequiredStars)}/{tier.RequiredStars}";
        ProgressText.Color = isComplete ? TextColors.Good : TextColors.Bad;
        ClaimBtn.Object.ActiveSelf = !isClaimed;
        // Until enough stars are earned, the button stays visible but can't be pressed.
        ClaimBtn.Interactable = isComplete;
        Claimed.ActiveSelf = isClaimed;
    }

    protected override void OnCreated() => ClaimBtn.Clicked.Add(_ =>
    {
        // Checked before the button is disabled, so the player can make space and click again.
        if (!PlayerContext.Local.HasBagSpaceFor(_rewards))
        {
            PopupManager.Instance.ShowFullBag();
            return;
        }
        // Prevents a second request until the response updates the row.
        ClaimBtn.Interactable = false;
        // Only a refusal enables the button again here; otherwise it stays disabled until the next
        // Show.
        CampaignHandler.ClaimStarReward(_land, _fullMapId, _rewardIndex, refused: () => ClaimBtn.Interactable = true);
    });
}
