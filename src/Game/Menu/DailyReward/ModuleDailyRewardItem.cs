namespace Eightfold;

/// <summary>Day in the list of login rewards.</summary>
public sealed class ModuleDailyRewardItem : SceneComponent
{
    private const int DaysPerWeek = 7;

    [FromTemplate] private Text IndexText { get; set; } = null!;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    /// <summary>Glow behind the reward that can be claimed today.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    /// <summary>Background for every seventh day, which has a better reward.</summary>
    [FromTemplate] private SceneObject WeekendBG { get; set; } = null!;

    /// <summary>Shown while an ad adds a bonus to the reward.</summary>
    [FromTemplate] private SceneObject Bonus { get; set; } = null!;

    [FromTemplate] private UIModuleTimeDisplay TimeToClaim { get; set; } = null!;

    /// <param name="isNext">Whether this is tomorrow's reward, and today's is claimed. It shows a countdown then.</param>
    public void LoadUI(RewardStep day, bool isClaimed, bool isCurrent, bool isNext)
    {
        IndexText.Content = UtilityGame.Format("day_number".Localize(), day.Id);
        IndexText.Color = isCurrent ? Color.White : TextColors.Secondary;
        Reward.InitData(day.Rewards[0], "{0}", isClaimed);
        Reward.SetOnClick(RewardDetails.OnClickReward);
        Claimable.ActiveSelf = isCurrent;
        WeekendBG.ActiveSelf = day.Id % DaysPerWeek == 0;
        Bonus.ActiveSelf = day.Premium.Count > 0 && !isClaimed;
        TimeToClaim.Object.ActiveSelf = isNext;
        if (isNext) TimeToClaim.Init((int)(TimeHelper.NextMidNightTimeStamp(GameManager.GetCurrentTime()) - GameManager.GetCurrentTime()));
    }
}
