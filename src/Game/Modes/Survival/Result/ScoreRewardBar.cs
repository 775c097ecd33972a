/*
 * Fills a bar up to a score, marks milestones as the fill passes them, then shows the reward of
 * the highest one. Prepare must come before Play, because it resets the bar and shows the cells
 * that MarkMilestones indexes in the order of Track.Steps. Play starts the animation and the
 * coroutine together; the coroutine follows ScoreBar.Fill instead of a timer, so changes to speed
 * or easing carry over to the milestones.
 */
namespace Eightfold;

/// <summary>Score bar with reward milestones. Only the highest milestone reached is paid.</summary>
public sealed class ScoreRewardBar : SceneComponent
{
    private const float FillSeconds = 1;

    private CellList<ScoreMilestone> _milestones = null!;

    [FromTemplate] private ProgressBar ScoreBar { get; set; } = null!;
    [FromTemplate] private Template MilestoneTemplate { get; set; } = null!;
    [FromTemplate] private Transform MilestoneParent { get; set; } = null!;
    [FromTemplate] private SceneObject WonReward { get; set; } = null!;
    [FromTemplate] private Image IconRewardImage { get; set; } = null!;
    [FromTemplate] private Text RewardText { get; set; } = null!;

    private static RewardTrack Track => AssetPaths.SurvivalScoreRewards.Get()!;

    public void Prepare()
    {
        ScoreBar.SetInstantly(0);
        WonReward.ActiveSelf = false;
        _milestones.Show(Track.Steps, (milestone, step) => milestone.SetReward(step));
    }

    public void Play(int score)
    {
        Object.AnimateNumber(0, Track.GetProgressFill(score), FillSeconds, ScoreBar.SetInstantly).InRealTime().Ease(Ease.OutCubic);
        Start(MarkMilestones(Track.GetReachedIndex(score)));
    }

    protected override void OnCreated() => _milestones = new CellList<ScoreMilestone>(MilestoneTemplate, MilestoneParent);

    private IEnumerator<Wait> MarkMilestones(int reachedIndex)
    {
        // With five steps, index 2 waits for a fill of 2.5 / 5 = 0.5. The final fill must reach
        // the threshold of reachedIndex, or the coroutine would keep waiting and the reward would
        // stay hidden.
        for (var i = 0; i <= reachedIndex; i++)
        {
            // Each milestone is in the middle of its segment of the bar.
            yield return Wait.For(() => ScoreBar.Fill >= (i + 0.5f) / Track.Steps.Count);
            if (i > 0) _milestones.Cells[i - 1].MarkAsSurpassed();
            _milestones.Cells[i].MarkAsHighest();
        }
        if (reachedIndex < 0) yield break;
        World.Sound.Play("ui/claim");
        var reward = Track.Steps[reachedIndex].Rewards[0];
        IconRewardImage.Sprite = IconHelper.GetIcon(reward);
        RewardText.Content = ShopPackCell.Describe(reward);
        WonReward.ActiveSelf = true;
    }
}
