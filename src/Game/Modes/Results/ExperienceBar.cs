namespace Eightfold;

/// <summary>Experience bar that animates the experience earned in a battle. It restarts at 0 with each level.</summary>
public abstract class ExperienceBar : SceneComponent
{
    /// <summary>Duration of the whole animation, including the delay.</summary>
    public const float TotalSeconds = DelaySeconds + CountUpSeconds;

    private const float CountUpSeconds = 1;

    /// <summary>Delay of the animation, because the stage's stars are shown first.</summary>
    private const float DelaySeconds = 0.6f;

    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text GainedText { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;

    /// <summary>Shown after a level-up.</summary>
    [FromTemplate] private SceneObject LevelUpBadge { get; set; } = null!;

    /// <param name="before">Level and progress to the next one before the experience is added. The progress is 1 at the maximum level.</param>
    /// <param name="previousGain">Experience from the same battle that was shown before. The text counts up from it.</param>
    protected void Play(Sprite? portrait, (int Level, float Progress) before, (int Level, float Progress) after, long gained, long previousGain = 0)
    {
        var (levelBefore, level) = (before.Level, after.Level);
        Portrait.Sprite = portrait;
        LevelUpBadge.ActiveSelf = level > levelBefore;
        Level.Content = $"{TextKeys.LEVEL.Localize()} {levelBefore}" + (level > levelBefore ? $" → {level}" : "");
        if (before.Progress >= 1) GainedText.Content = TextKeys.MAX.Localize();
        else Object.AnimateNumber(previousGain, previousGain + gained, CountUpSeconds, value => GainedText.Write($"+{(long)value:N0}"))
            .InRealTime().Delay(DelaySeconds).Ease(Ease.OutCubic);
        // The bar fills once per level. At the maximum level, it stays full.
        var totalProgress = level - levelBefore + after.Progress;
        Object.AnimateNumber(before.Progress, totalProgress, CountUpSeconds,
                value => Experience.SetInstantly(value < totalProgress ? value - MathF.Floor(value) : after.Progress))
            .InRealTime().Delay(DelaySeconds).Ease(Ease.OutCubic);
    }
}
