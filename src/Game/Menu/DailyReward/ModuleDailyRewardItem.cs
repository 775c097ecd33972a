namespace Eightfold;

/// <summary>Day in the list of login rewards.</summary>
public sealed class ModuleDailyRewardItem : SceneComponent
{
    [FromTemplate] private Text DayText { get; set; } = null!;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    /// <summary>Glow behind the reward that can be claimed today.</summary>
    [FromTemplate] private SceneObject ClaimableGlow { get; set; } = null!;

    /// <summary>Background for every seventh day, which has a better reward.</summary>
    [FromTemplate] private SceneObject SeventhDayBackground { get; set; } = null!;

    /// <summary>Mark of a reward that has a bonus for watching an ad. Hidden once the reward is claimed.</summary>
    [FromTemplate] private SceneObject AdBonusMark { get; set; } = null!;

    [FromTemplate] private CountdownText Countdown { get; set; } = null!;

    /// <param name="isNext">Whether this is tomorrow's reward and today's has been claimed. The cell then shows a countdown.</param>
    public void Show(RewardStep day, bool isClaimed, bool isCurrent, bool isNext)
    {
        DayText.Content = UtilityGame.Format("day_number".Localize(), day.Id);
        DayText.Color = isCurrent ? Color.White : TextColors.Secondary;
        Reward.InitData(day.Rewards[0], "{0}", isClaimed);
        Reward.SetOnClick(RewardDetails.ShowDetailOfCell);
        ClaimableGlow.ActiveSelf = isCurrent;
        SeventhDayBackground.ActiveSelf = day.Id % TimeHelper.DaysInWeek == 0;
        AdBonusMark.ActiveSelf = day.PremiumRewards.Count > 0 && !isClaimed;
        Countdown.Object.ActiveSelf = isNext;
        if (isNext) Countdown.Init((int)(TimeHelper.GetLastSecondOfDayTimestamp(GameManager.GetCurrentTime()) - GameManager.GetCurrentTime()));
    }
}
