namespace Eightfold;

/// <summary>Popup with the daily login rewards.</summary>
public sealed class ModuleUIDailyReward : AnimatorUGUIPanel
{
    private CellList<ModuleDailyRewardItem> _days = null!;

    [FromTemplate] private Template DayTemplate { get; set; } = null!;

    [FromTemplate] private Transform RewardContentPos { get; set; } = null!;

    [FromTemplate] private Button ButtonClaim { get; set; } = null!;

    /// <summary>Login record of the player. Until the server has sent it, nothing can be claimed.</summary>
    private static PlayerDailyLogin Player => DataAccountPlayer.PlayerDailyLogin ?? new PlayerDailyLogin { IsOpen = false };

    private static RewardStep? Today => Player.CanClaim ? Loaders.DailyRewardData.Get()!.Steps.ElementAtOrDefault(Player.ClaimedCount) : null;

    /// <summary>Claims today's reward. If an ad adds a bonus, the player is first asked whether to watch it.</summary>
    public void Claim()
    {
        if (Today is not { } today) return;
        if (today.Premium.Count == 0 || !AdsManager.Instance.IsReadyVideo) Ask(isWatchAd: false);
        else MainMenuCanvas.Open<ModuleUIWatchAdPopUp>(MainMenuPanelType.WatchAdsPopUp)?.InitData(
            "bonus_reward".Localize(), "watch".Localize(), today.Premium,
            watched: () => AdsManager.Instance.Earn("ads_daily_reward_", isSkipAds => Ask(isWatchAd: true, isSkipAds)), skipped: () => Ask(isWatchAd: false));
    }

    protected override void OnCreated()
    {
        _days = new CellList<ModuleDailyRewardItem>(DayTemplate, RewardContentPos);
        MenuSignals.ClaimDailyReward.Listen(this, ShowDays);
    }

    protected override void OnShow() => ShowDays();

    private static void Ask(bool isWatchAd, bool isSkipAds = false) => DailyLoginHandler.ClaimDailyReward(isWatchAd, isSkipAds);

    private void ShowDays()
    {
        var (today, isClaimed) = (Player.ClaimedCount, !Player.CanClaim);
        _days.Show(Loaders.DailyRewardData.Get()!.Steps, (cell, day) => cell.LoadUI(
            day, isClaimed: day.Id - 1 < today + (isClaimed ? 1 : 0), isCurrent: day.Id - 1 == today && !isClaimed,
            isNext: day.Id - 1 == today + 1 && isClaimed));
        ButtonClaim.Interactable = Today is not null;
    }
}
