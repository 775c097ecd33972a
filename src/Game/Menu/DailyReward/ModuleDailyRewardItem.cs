namespace Eightfold;

/// <summary>One day and what it brings.</summary>
public sealed class ModuleDailyRewardItem : SceneComponent
{
    private const int DaysOfWeek = 7;

    [FromTemplate] private Text IndexText { get; set; } = null!;

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;

    /// <summary>Shines behind today's.</summary>
    [FromTemplate] private SceneObject Claimable { get; set; } = null!;

    /// <summary>Each week ends with something better.</summary>
    [FromTemplate] private SceneObject WeekendBG { get; set; } = null!;

    /// <summary>A video adds something.</summary>
    [FromTemplate] private SceneObject Bonus { get; set; } = null!;

    [FromTemplate] private UIModuleTimeDisplay TimeToClaim { get; set; } = null!;

    /// <param name="isNext">Today's is claimed: this one says how long it is until tomorrow.</param>
    public void LoadUI(RewardStep day, bool isClaimed, bool isCurrent, bool isNext)
    {
        IndexText.Content = UtilityGame.Format("day_number".Localize(), day.Id);
        IndexText.Color = isCurrent ? Color.White : Ink.Pale;
        Reward.InitData(day.Rewards[0], "{0}", isClaimed);
        Reward.SetOnClick(RewardDetails.OnClickReward);
        Claimable.ActiveSelf = isCurrent;
        WeekendBG.ActiveSelf = day.Id % DaysOfWeek == 0;
        Bonus.ActiveSelf = day.Premium.Count > 0 && !isClaimed;
        TimeToClaim.Object.ActiveSelf = isNext;
        if (isNext) TimeToClaim.Init((int)(TimeHelper.NextMidNightTimeStamp(GameManager.GetCurrentTime()) - GameManager.GetCurrentTime()));
    }
}
