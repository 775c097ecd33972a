using System.Numerics;

namespace Eightfold;

/// <summary>
/// Progress towards the VIP point rewards after a purchase. Two rewards are shown at a time. Those that the player has
/// reached are claimed automatically, one after the other. Then the number of points missing for the next one is shown.
/// </summary>
public sealed class ModuleUIVipPointRewards : AnimatedPanel
{
    private const float ProgressSeconds = 0.8f, PauseSeconds = 1;

    private (float From, float To, double StartTime) _progressAnimation;
    private long _points;
    private bool _canClose = true;

    /// <summary>Whether the popup can be closed: only when all rewards that the player has reached are claimed.</summary>
    public override bool CanClose => _canClose;

    [FromTemplate] private Text Points { get; set; } = null!;
    [FromTemplate] private MilestoneCell FirstReward { get; set; } = null!;
    [FromTemplate] private MilestoneCell SecondReward { get; set; } = null!;
    [FromTemplate] private ProgressBar Progress { get; set; } = null!;

    /// <summary>Crown at the end of the progress bar.</summary>
    [FromTemplate] private UiTransform Crown { get; set; } = null!;

    [FromTemplate] private Text MissingPoints { get; set; } = null!;
    [FromTemplate] private SceneObject ContinueButton { get; set; } = null!;

    /// <summary>Effect at the position of a claimed reward.</summary>
    [FromTemplate] private SceneObject ClaimEffect { get; set; } = null!;

    private static List<RewardStep> Steps => AssetPaths.VipPointRewards.Get()!.Steps;

    /// <summary>
    /// Queues the popup after a purchase. It is omitted in the shop if no reward was reached, because the shop shows
    /// the progress itself.
    /// </summary>
    public static void QueueAfterPurchase(long addedPoints)
    {
        var (points, track) = (DataAccountPlayer.Account.Info.GetMoney(MoneyType.VipPoint), AssetPaths.VipPointRewards.Get()!);
        var lastReachedIndex = track.GetReachedIndex(points - addedPoints);
        if (addedPoints <= 0 || lastReachedIndex == Steps.Count - 1) return;
        if (track.GetReachedIndex(points) == lastReachedIndex && MainMenuCanvas.Instance?.Panels.GetOpenPanel(PanelType.ShopScreen) is not null) return;
        PopupManager.Instance.QueuePopup(PanelType.VipPointProgress,
            () => MainMenuCanvas.Open<ModuleUIVipPointRewards>(PanelType.VipPointProgress)?.Show(points, lastReachedIndex));
    }

    protected override void OnEveryFrame()
    {
        if (!IsOpened) return;
        var progress = float.Lerp(_progressAnimation.From, _progressAnimation.To,
            MathF.Sin(Math.Clamp((float)(World.Time.UnscaledNow - _progressAnimation.StartTime) / ProgressSeconds, 0, 1) * MathF.PI / 2));
        Progress.SetInstantly(progress);
        Crown.AnchoredPosition = Crown.AnchoredPosition with { X = progress * Progress.Rect.Size.X };
    }

    /// <param name="lastReachedIndex">Index of the last reward that was reached before the purchase; -1 for none.</param>
    private void Show(long points, int lastReachedIndex)
    {
        (_points, _canClose, ContinueButton.ActiveSelf, ClaimEffect.ActiveSelf) = (points, false, false, false);
        Points.Content = UtilityGame.Format("number_vip_points".Localize(), points.Format());
        SoundManager.Instance.PlaySound(SoundType.LevelUpAccount);
        // The popup may be deactivated meanwhile, when the purchase has unlocked a hero. The rewards must still be claimed.
        StartPersistent(ClaimRewards(lastReachedIndex + 1));
    }

    private IEnumerator<Wait> ClaimRewards(int nextIndex)
    {
        for (var isClaimed = true; isClaimed && nextIndex < Steps.Count; nextIndex++)
        {
            var (step, previousRequiredAmount) = (Steps[nextIndex], nextIndex == 0 ? 0 : Steps[nextIndex - 1].RequiredAmount);
            // If the number of rewards is odd, the last one uses the whole bar.
            var (isAlone, isSecond) = (nextIndex % 2 == 0 && nextIndex == Steps.Count - 1, nextIndex % 2 == 1);
            var (from, length) = (isSecond ? 0.5f : 0, isAlone ? 1 : 0.5f);
            ShowRewards(nextIndex, isAlone);
            _progressAnimation = (from,
                from + length * Math.Clamp((float)(_points - previousRequiredAmount) / (step.RequiredAmount - previousRequiredAmount), 0, 1),
                World.Time.UnscaledNow);
            if (_points < step.RequiredAmount)
            {
                MissingPoints.Content = UtilityGame.Format("points_to_go".Localize(), (step.RequiredAmount - _points).Format());
                MissingPoints.Rect.AnchoredPosition = MissingPoints.Rect.AnchoredPosition with { X = GetRewardX(isSecond || isAlone) };
                break;
            }
            yield return Wait.RealSeconds(ProgressSeconds);
            bool? answer = null;
            ShopHandler.ClaimVipPointRewardQuietly(step.Id, isSuccess => answer = isSuccess);
            yield return Wait.For(() => answer is not null);
            isClaimed = answer == true;
            ShowRewards(nextIndex, isAlone);
            if (isClaimed) PlayClaimEffect(isSecond || isAlone);
            yield return Wait.RealSeconds(PauseSeconds);
        }
        yield return Wait.RealSeconds(PauseSeconds);
        (_canClose, ContinueButton.ActiveSelf) = (true, true);
    }

    private void ShowRewards(int nextIndex, bool isAlone)
    {
        MissingPoints.Content = "";
        FirstReward.Object.ActiveSelf = !isAlone;
        if (!isAlone) Fill(FirstReward, Steps[nextIndex - nextIndex % 2]);
        Fill(SecondReward, Steps[isAlone ? nextIndex : nextIndex - nextIndex % 2 + 1]);
    }

    private void Fill(MilestoneCell cell, RewardStep step)
    {
        var shop = PlayerContext.Local.Shop;
        cell.Show(step.Rewards[0], step.RequiredAmount, _points >= step.RequiredAmount, shop.ClaimedVipPointRewards.Contains(step.Id), isLocked: false,
            shop.CanClaimVipPointReward(step, _points) ? static () => { } : null);
    }

    private void PlayClaimEffect(bool isSecond)
    {
        ClaimEffect.Transform.LocalPosition = new Vector3(GetRewardX(isSecond), ClaimEffect.Transform.LocalPosition.Y, 0);
        ClaimEffect.Restart();
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
    }

    private float GetRewardX(bool isSecond) => (isSecond ? SecondReward : FirstReward).Rect.AnchoredPosition.X;
}
