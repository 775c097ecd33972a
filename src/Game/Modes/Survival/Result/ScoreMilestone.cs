namespace Eightfold;

/// <summary>Milestone on the score bar, with its reward.</summary>
public sealed class ScoreMilestone : SceneComponent
{
    [FromTemplate] private Image Frame { get; set; } = null!;

    /// <summary>Icon of the reward.</summary>
    [FromTemplate] private Image RewardIcon { get; set; } = null!;
    [FromTemplate] private Text PointTxt { get; set; } = null!;

    /// <summary>Shown at the highest milestone reached.</summary>
    [FromTemplate] private SceneObject Glow { get; set; } = null!;

    public void SetReward(RewardStep step)
    {
        RewardIcon.Sprite = IconHelper.GetIcon(step.Rewards[0]);
        PointTxt.Content = step.RequiredAmount.Format();
        Show(isReached: false, isHighest: false);
    }

    public void MarkAsHighest() => Show(isReached: true, isHighest: true);

    /// <summary>Marks the milestone as surpassed: a higher one is paid instead.</summary>
    public void MarkAsSurpassed() => Show(isReached: true, isHighest: false);

    /// <param name="isHighest">Whether it's the highest milestone reached, whose reward is paid.</param>
    private void Show(bool isReached, bool isHighest)
    {
        Frame.Sprite = World.Assets.Sprite(isReached ? "survival/talent_learned" : "survival/talent");
        RewardIcon.Color = Color.White.Fade(isHighest ? 1 : 0.5f);
        PointTxt.Color = isHighest ? TextColors.Gold : TextColors.Secondary;
        Glow.ActiveSelf = isHighest;
    }
}
