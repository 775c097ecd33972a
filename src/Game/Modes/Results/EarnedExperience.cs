namespace Eightfold;

/// <summary>A bar that fills with what a battle has taught, and begins anew with each level.</summary>
public abstract class EarnedExperience : SceneComponent
{
    /// <summary>Until it is as full as it will be.</summary>
    public const float SecondsInAll = Delay + Seconds;

    private const float Seconds = 1;

    /// <summary>The stars come first.</summary>
    private const float Delay = 0.6f;

    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Gained { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;
    [FromTemplate] private SceneObject Risen { get; set; } = null!;

    /// <param name="before">The level before it, and the share of the way to the next one: all of it for who is fully grown.</param>
    protected void Play(Sprite? portrait, (int Level, float Share) before, (int Level, float Share) after, long gained)
    {
        var (levelBefore, level) = (before.Level, after.Level);
        Portrait.Sprite = portrait;
        Risen.ActiveSelf = level > levelBefore;
        Level.Content = $"{Keys.LEVEL.Localize()} {levelBefore}" + (level > levelBefore ? $" → {level}" : "");
        if (before.Share >= 1) Gained.Content = Keys.MAX.Localize();
        else Object.Count(0, gained, Seconds, value => Gained.Write($"+{(long)value:N0}")).InRealTime().Delay(Delay).Ease(Ease.OutCubic);
        // Each level is once through the bar; behind the last one it stays full.
        var end = level - levelBefore + after.Share;
        Object.Count(before.Share, end, Seconds, value => Experience.SetInstantly(value < end ? value - MathF.Floor(value) : after.Share)).InRealTime()
            .Delay(Delay).Ease(Ease.OutCubic);
    }
}
