/*
 * Shows one star reward of a map and claims it on a click. Load sets which markers are visible,
 * and the click handler decides by these same markers, so they are state and not just decoration.
 * A click doesn't update them itself; the new state appears with the next Load.
 */
namespace Eightfold;

/// <summary>What so many stars of a map earn: far away, waiting to be taken, or taken.</summary>
public sealed class ModuleItemStarReward : SceneComponent
{
    private const float ToastSeconds = 2;

    private static readonly Color Far = Color.White.Fade(0.45f);

    private int _fullMapId;
    private int _index;
    private int _starRequired;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Condition { get; set; } = null!;

    /// <summary>It can be taken now.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    [FromTemplate] private SceneObject Claimed { get; set; } = null!;

    public void Load(ItemMapStarReward tier, int index, int fullMapId, int starsEarned)
    {
        (_fullMapId, _index, _starRequired) = (fullMapId, index, tier.StarRequired);
        var isClaimed = DataAccountPlayer.PlayerCampaign?.IsStarRewardClaimed(fullMapId, index) == true;
        var isComplete = starsEarned >= tier.StarRequired;
        Icon.Sprite = IconHelper.GetSpriteResource(tier.RewardList[0]);
        // Only a reward that can be claimed has full color: if 10 stars are required, 12 light the
        // icon until it is claimed, while 9 leave it faded.
        Icon.Color = isComplete && !isClaimed ? Color.White : Far;
        Condition.Content = $"{tier.StarRequired}";
        Claimed.ActiveSelf = isClaimed;
        Claimable.ActiveSelf = isComplete && !isClaimed;
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        // A claimed reward matches neither branch, so clicking it does nothing.
        if (Claimable.ActiveSelf) CampaignHandler.ClaimStarReward(_fullMapId, _index);
        else if (!Claimed.ActiveSelf) PopupManager_uGUI.Instance.OpenToast(UtilityGame.Format("collect_number_star".Localize(), _starRequired), ToastSeconds);
    });
}
