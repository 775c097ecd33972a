namespace Eightfold;

/// <summary>Animates the survival level, which grows with the score and gives talent points.</summary>
public sealed class SurvivalLevelBar : SceneComponent
{
    private const float CountUpSeconds = 1;

    private (int Level, float Progress) _before, _after;

    [FromTemplate] private ProgressBar ExpBar { get; set; } = null!;
    [FromTemplate] private Text LevelTxt { get; set; } = null!;
    [FromTemplate] private Text TalentPointsGainedText { get; set; } = null!;

    private static SurvivalLevelData Levels => AssetPaths.SurvivalLevel.Get()!;

    /// <summary>Returns the level for an amount of experience, and the progress to the next level. The progress is 1 at the maximum level.</summary>
    public static (int Level, float Progress) GetProgress(SurvivalLevelData levels, long experience)
    {
        var level = levels.GetLevel(experience);
        var (reached, next) = (levels.GetLevelData(level), levels.GetLevelData(level + 1));
        return (level, next.Level <= reached.Level ? 1 : (float)(experience - reached.RequiredTotalExp) / (next.RequiredTotalExp - reached.RequiredTotalExp));
    }

    /// <summary>Call this before the reward is added to the account.</summary>
    public void Prepare(FullReward reward)
    {
        var expBefore = DataAccountPlayer.Account.Info.GetMoney(MoneyType.SurvivalExp);
        var earned = reward.Resources.Where(part => part is { Type: ResourceType.Money, Id: (int)MoneyType.SurvivalExp }).Sum(part => part.Value);
        (_before, _after) = (GetProgress(Levels, expBefore), GetProgress(Levels, expBefore + earned));
        ExpBar.SetInstantly(_before.Progress);
        Show(_before.Level);
    }

    /// <summary>The bar fills once per level.</summary>
    public void Play() => Object.AnimateNumber(_before.Progress, _after.Level - _before.Level + _after.Progress, CountUpSeconds, value =>
    {
        var passedLevels = Math.Min((int)value, _after.Level - _before.Level);
        ExpBar.SetInstantly(value - passedLevels);
        Show(_before.Level + passedLevels);
    }).InRealTime().Ease(Ease.OutCubic);

    private void Show(int level)
    {
        LevelTxt.Content = UtilityGame.Format("survival_level".Localize(), level);
        TalentPointsGainedText.Content = level > _before.Level ? UtilityGame.Format("talent_points_won".Localize(), level - _before.Level) : "";
    }
}
