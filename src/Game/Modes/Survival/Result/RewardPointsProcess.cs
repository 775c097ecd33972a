/*
 * Animates a score along a bar and lights the milestones up to the one whose reward is shown.
 * Prepare must run before Play: it empties the bar, hides the reward and fills the cells that
 * Light indexes by step. Play starts two separate real-time sequences of equal length, the bar's
 * count and the Light coroutine, which reveals the reward at its end.
 */
namespace Eightfold;

/// <summary>Score bar with reward milestones. Only the highest milestone reached is paid.</summary>
public sealed class RewardPointsProcess : SceneComponent
{
    private const float Seconds = 1;

    private CellList<LandmarkCheckPointSurvival> _landmarks = null!;

    [FromTemplate] private ProgressBar CurrentProcessBar { get; set; } = null!;
    [FromTemplate] private Template Landmark { get; set; } = null!;
    [FromTemplate] private Transform LandmarksParent { get; set; } = null!;
    [FromTemplate] private SceneObject Won { get; set; } = null!;
    [FromTemplate] private Image IconRewardImage { get; set; } = null!;
    [FromTemplate] private Text ValueRewardTxt { get; set; } = null!;

    private static RewardTrack Track => Loaders.PointRewardsSurvivalData.Get()!;

    public void Prepare()
    {
        CurrentProcessBar.SetInstantly(0);
        Won.ActiveSelf = false;
        _landmarks.Show(Track.Steps, (mark, step) => mark.SetLandmarkCheckpoint(step));
    }

    public void Play(int score)
    {
        Object.Count(0, Track.GetProgressFill(score), Seconds, CurrentProcessBar.SetInstantly).InRealTime().Ease(Ease.OutCubic);
        Start(Light(Track.GetReachedIndex(score)));
    }

    protected override void OnCreated() => _landmarks = new CellList<LandmarkCheckPointSurvival>(Landmark, LandmarksParent);

    private IEnumerator<Wait> Light(int reached)
    {
        for (var i = 0; i <= reached; i++)
        {
            // Equal shares of Seconds let the last milestone light as the bar stops: reached = 3
            // gives four waits of 0.25 s.
            yield return Wait.RealSeconds(Seconds / (reached + 1));
            if (i > 0) _landmarks.Cells[i - 1].Pass();
            _landmarks.Cells[i].Light();
        }
        // Negative means that no milestone was reached: the loop hasn't run, and Won stays hidden.
        if (reached < 0) yield break;
        World.Sound.Play("ui/claim");
        var reward = Track.Steps[reached].Rewards[0];
        IconRewardImage.Sprite = IconHelper.GetSpriteResource(reward);
        ValueRewardTxt.Content = ShopPackCell.Line(reward);
        Won.ActiveSelf = true;
    }
}
