/*
 * Shows one milestone of the daily quests as a chest and decides what a press does. Show has to
 * run before the first press, because it stores the milestone and whether it can be claimed; the
 * click handler reads both at the time of the press.
 */
namespace Eightfold;

/// <summary>Reward chest on the daily quest track. A press claims it once the player has enough points. Before that, it shows the contents.</summary>
public sealed class QuestChest : SceneComponent
{
    private QuestMilestone _milestone = null!;
    private bool _canClaim;

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image ChestImage { get; set; } = null!;
    [FromTemplate] private Text RequiredPoints { get; set; } = null!;
    [FromTemplate] private SceneObject Glow { get; set; } = null!;

    /// <summary>Label of a claimable chest.</summary>
    [FromTemplate] private SceneObject ClaimableLabel { get; set; } = null!;

    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;

    public void Show(QuestMilestone milestone, long points, bool isClaimed)
    {
        _milestone = milestone;
        var isReached = points >= milestone.RequiredPoints;
        // With 40 points required, 39 points give false and 40 give true. Once claimed, it is
        // false again, so a press shows the contents.
        _canClaim = isReached && !isClaimed;
        // The picture depends on the milestone's id: id 3 loads item_2/chest_3.
        ChestImage.Sprite = World.Assets.Sprite($"item_2/chest_{milestone.Id}");
        ChestImage.Color = isClaimed ? Color.White.Fade(0.4f) : Color.White;
        RequiredPoints.Content = $"{milestone.RequiredPoints}";
        RequiredPoints.Color = isReached ? TextColors.Gold : TextColors.Secondary;
        (Glow.ActiveSelf, ClaimableLabel.ActiveSelf, ClaimedMark.ActiveSelf) = (_canClaim, _canClaim, isClaimed);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        if (_canClaim) QuestAchievementHandler.ClaimMilestone(_milestone.Id);
        else MainMenuCanvas.Open<ModuleUIRewardDetail>(PanelType.ChestRewardsTooltip)?.InitData(_milestone.Rewards, Rect, opensDownwards: true);
    });
}
