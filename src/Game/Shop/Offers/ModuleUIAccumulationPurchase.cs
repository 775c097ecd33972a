using System.Numerics;

namespace Eightfold;

/// <summary>
/// Progress towards the VIP point rewards after a purchase. Two rewards are shown at a time. Those that the player has
/// reached are claimed automatically, one after the other. Then the number of points missing for the next one is shown.
/// </summary>
public sealed class ModuleUIAccumulationPurchase : AnimatorUGUIPanel
{
    private const float SecondsToGrow = 0.8f, SecondsToLook = 1;

    private (float From, float To, double StartTime) _way;
    private long _points;
    private bool _canClose = true;

    /// <summary>Only when all rewards are claimed.</summary>
    public override bool CanClose => _canClose;

    [FromTemplate] private Text Points { get; set; } = null!;
    [FromTemplate] private LadderCell First { get; set; } = null!;
    [FromTemplate] private LadderCell Second { get; set; } = null!;
    [FromTemplate] private ProgressBar Way { get; set; } = null!;

    /// <summary>Crown at the end of the progress bar.</summary>
    [FromTemplate] private UiTransform Crown { get; set; } = null!;

    [FromTemplate] private Text Missing { get; set; } = null!;
    [FromTemplate] private SceneObject GoButton { get; set; } = null!;

    /// <summary>Effect at the position of a claimed reward.</summary>
    [FromTemplate] private SceneObject Burst { get; set; } = null!;

    private static List<RewardStep> Steps => Loaders.ShopAccumulateData.Get()!.Steps;

    /// <summary>
    /// Queues the popup after a purchase. It is omitted in the shop if no reward was reached, because the shop shows
    /// the progress itself.
    /// </summary>
    public static void Celebrate(long added)
    {
        var (points, track) = (DataAccountPlayer.Own.Info.GetMoney(MoneyType.VipPoint), Loaders.ShopAccumulateData.Get()!);
        var before = track.GetReachedIndex(points - added);
        if (added <= 0 || before == Steps.Count - 1) return;
        if (track.GetReachedIndex(points) == before && MainMenuCanvas.Instance?.ControllerPanel.GetOpenPanel(MainMenuPanelType.ShopScreen) is not null) return;
        PopupManager_uGUI.Instance.QueueShowPopup(MainMenuPanelType.AccumulationPurchase,
            () => MainMenuCanvas.Open<ModuleUIAccumulationPurchase>(MainMenuPanelType.AccumulationPurchase)?.Show(points, before));
    }

    protected override void OnEveryFrame()
    {
        if (!IsOpened) return;
        var share = float.Lerp(_way.From, _way.To, MathF.Sin(Math.Clamp((float)(World.Time.RealNow - _way.StartTime) / SecondsToGrow, 0, 1) * MathF.PI / 2));
        Way.SetInstantly(share);
        Crown.AnchoredPosition = Crown.AnchoredPosition with { X = share * Way.Rect.Size.X };
    }

    /// <param name="reached">Index of the last reward that was reached before the purchase; -1 for none.</param>
    private void Show(long points, int reached)
    {
        (_points, _canClose, GoButton.ActiveSelf, Burst.ActiveSelf) = (points, false, false, false);
        Points.Content = UtilityGame.Format("number_vip_points".Localize(), points.Format());
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.LevelUpAccount);
        // The popup may be deactivated meanwhile, when the purchase has unlocked a hero. The rewards must still be claimed.
        StartForLife(GoOn(reached + 1));
    }

    private IEnumerator<Wait> GoOn(int next)
    {
        for (var isGiven = true; isGiven && next < Steps.Count; next++)
        {
            var (step, before) = (Steps[next], next == 0 ? 0 : Steps[next - 1].Required);
            // If the number of rewards is odd, the last one uses the whole bar.
            var (isAlone, isSecond) = (next % 2 == 0 && next == Steps.Count - 1, next % 2 == 1);
            var (from, length) = (isSecond ? 0.5f : 0, isAlone ? 1 : 0.5f);
            ShowGifts(next, isAlone);
            _way = (from, from + length * Math.Clamp((float)(_points - before) / (step.Required - before), 0, 1), World.Time.RealNow);
            if (_points < step.Required)
            {
                Missing.Content = UtilityGame.Format("points_to_go".Localize(), (step.Required - _points).Format());
                Missing.Rect.AnchoredPosition = Missing.Rect.AnchoredPosition with { X = PlaceOf(isSecond || isAlone) };
                break;
            }
            yield return Wait.RealSeconds(SecondsToGrow);
            bool? answer = null;
            ShopHandler.ClaimShownAccumulation(step.Id, given => answer = given);
            yield return Wait.For(() => answer is not null);
            isGiven = answer == true;
            ShowGifts(next, isAlone);
            if (isGiven) Shine(isSecond || isAlone);
            yield return Wait.RealSeconds(SecondsToLook);
        }
        yield return Wait.RealSeconds(SecondsToLook);
        (_canClose, GoButton.ActiveSelf) = (true, true);
    }

    private void ShowGifts(int next, bool isAlone)
    {
        Missing.Content = "";
        First.Object.ActiveSelf = !isAlone;
        if (!isAlone) Fill(First, Steps[next - next % 2]);
        Fill(Second, Steps[isAlone ? next : next - next % 2 + 1]);
    }

    private void Fill(LadderCell cell, RewardStep step)
    {
        var shop = PlayerContext.Local.Shop;
        cell.Show(step.Rewards[0], step.Required, _points >= step.Required, shop.AccumulationsClaimed.Contains(step.Id), isLocked: false,
            shop.CanClaimAccumulation(step, _points) ? static () => { } : null);
    }

    private void Shine(bool isSecond)
    {
        Burst.Transform.LocalPosition = new Vector3(PlaceOf(isSecond), Burst.Transform.LocalPosition.Y, 0);
        Burst.Restart();
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
    }

    private float PlaceOf(bool isSecond) => (isSecond ? Second : First).Rect.AnchoredPosition.X;
}
