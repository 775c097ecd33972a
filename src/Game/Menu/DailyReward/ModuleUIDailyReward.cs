namespace Eightfold;

/// <summary>Popup with the daily login rewards.</summary>
public sealed class ModuleUIDailyReward : AnimatorUGUIPanel
{
    private CellList<ModuleDailyRewardItem> _days = null!;

    [FromTemplate] private Template DayTemplate { get; set; } = null!;

    [FromTemplate] private Transform RewardContentPos { get; set; } = null!;

    [FromTemplate] private Button ButtonClaim { get; set; } = null!;

    /// <summary>Login record of the player. Until the server has sent it, nothing can be claimed.</summary>
    private static PlayerDailyLogin LoginRecord => DataAccountPlayer.PlayerDailyLogin ?? new PlayerDailyLogin { HasUnclaimedReward = false };

    private static RewardStep? TodaysReward => LoginRecord.CanClaim ? Loaders.DailyRewardData.Get()!.Steps.ElementAtOrDefault(LoginRecord.ClaimedCount) : null;

    /// <summary>Claims today's reward. If an ad adds a bonus, the player is first asked whether to watch it.</summary>
    public void Claim()
    {
        if (TodaysReward is not { } todaysReward) return;
        if (todaysReward.Premium.Count == 0 || !AdsManager.Instance.IsReadyVideo) RequestReward(isWatchAd: false);
        else MainMenuCanvas.Open<ModuleUIWatchAdPopUp>(MainMenuPanelType.WatchAdsPopUp)?.InitData(
            "bonus_reward".Localize(), "watch".Localize(), todaysReward.Premium,
            watched: () => AdsManager.Instance.WatchForReward("ads_daily_reward_", isSkipAds => RequestReward(isWatchAd: true, isSkipAds)), skipped: () =>
                RequestReward(isWatchAd: false));
    }

    protected override void OnCreated()
    {
        _days = new CellList<ModuleDailyRewardItem>(DayTemplate, RewardContentPos);
        MenuSignals.ClaimDailyReward.Listen(this, ShowDays);
    }

    protected override void OnShow() => ShowDays();

    private static void RequestReward(bool isWatchAd, bool isSkipAds = false) => DailyLoginHandler.ClaimDailyReward(isWatchAd, isSkipAds);

    private void ShowDays()
    {
        var (todaysReward, isClaimed) = (LoginRecord.ClaimedCount, !LoginRecord.CanClaim);
        _days.Show(Loaders.DailyRewardData.Get()!.Steps, (cell, day) => cell.LoadUI(
            day, isClaimed: day.Id - 1 < todaysReward + (isClaimed ? 1 : 0), isCurrent: day.Id - 1 == todaysReward && !isClaimed,
            isNext: day.Id - 1 == todaysReward + 1 && isClaimed));
        ButtonClaim.Interactable = TodaysReward is not null;
    }
}
