/*
 * Draws the day cells from the configured steps and the player's login record, and claims the step
 * that is due. Opening the panel, an account reload and the claimed signal each lead to ShowDays,
 * which redraws the cells and the button from the current record. Claim redraws nothing itself;
 * the cells follow when the signal arrives.
 */
namespace Eightfold;

/// <summary>Popup with the daily login rewards.</summary>
public sealed class ModuleUIDailyReward : AnimatedPanel
{
    private CellList<ModuleDailyRewardItem> _dayCells = null!;

    [FromTemplate] private Template DayTemplate { get; set; } = null!;

    [FromTemplate] private Transform Days { get; set; } = null!;

    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Login record of the player. Until the server has sent it, nothing can be claimed.</summary>
    private static PlayerDailyLogin LoginRecord => DataAccountPlayer.PlayerDailyLogin ?? new PlayerDailyLogin { HasUnclaimedReward = false };

    /// <summary>
    /// Null when nothing can be claimed, and also when ClaimedCount lies past the last step, since
    /// ElementAtOrDefault doesn't throw there.
    /// </summary>
    private static RewardStep? TodaysReward => LoginRecord.CanClaim ? AssetPaths.DailyRewards.Get()!.Steps.ElementAtOrDefault(LoginRecord.ClaimedCount) : null;

    /// <summary>Claims today's reward. If an ad adds a bonus, the player is first asked whether to watch it.</summary>
    public void Claim()
    {
        if (TodaysReward is not { } todaysReward) return;
        if (todaysReward.PremiumRewards.Count == 0 || !AdsManager.Instance.IsAdRewardAvailable) DailyLoginHandler.ClaimDailyReward(withAdBonus: false);
        else MainMenuCanvas.Open<ModuleUIWatchAdPopUp>(PanelType.WatchAdPopup)?.Show(
            "bonus_reward".Localize(), "watch".Localize(), todaysReward.PremiumRewards,
            onWatched: () => AdsManager.Instance.WatchForReward("ads_daily_reward_",
                skipsAd => DailyLoginHandler.ClaimDailyReward(withAdBonus: true, skipsAd)),
            onSkipped: () => DailyLoginHandler.ClaimDailyReward(withAdBonus: false));
    }

    protected override void OnCreated()
    {
        _dayCells = new CellList<ModuleDailyRewardItem>(DayTemplate, Days);
        MenuSignals.DailyRewardClaimed.Listen(this, ShowDays);
    }

    protected override void OnShow() => ShowDays();

    protected internal override void OnAccountReloaded() => ShowDays();

    private void ShowDays()
    {
        var (todaysIndex, isClaimed) = (LoginRecord.ClaimedCount, !LoginRecord.CanClaim);
        // Day ids start at 1 but the index at 0, hence day.Id - 1. With ClaimedCount 2 and a claim
        // open, days 1 and 2 show as claimed and day 3 as current; with none open, days 1 to 3
        // show as claimed and day 4 as next.
        _dayCells.Show(AssetPaths.DailyRewards.Get()!.Steps, (cell, day) => cell.Show(
            day, isClaimed: day.Id - 1 < todaysIndex + (isClaimed ? 1 : 0), isCurrent: day.Id - 1 == todaysIndex && !isClaimed,
            isNext: day.Id - 1 == todaysIndex + 1 && isClaimed));
        ClaimButton.Interactable = TodaysReward is not null;
    }
}
