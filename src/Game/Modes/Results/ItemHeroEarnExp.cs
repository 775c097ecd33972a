namespace Eightfold;

/// <summary>Shows how a hero grows by what was learned in a battle.</summary>
public sealed class ItemHeroEarnExp : SceneComponent
{
    /// <summary>Until the bar is as full as it will be.</summary>
    public const float SecondsInAll = Delay + Seconds;

    private const float Seconds = 1;

    /// <summary>The stars come first.</summary>
    private const float Delay = 0.6f;

    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text Gained { get; set; } = null!;
    [FromTemplate] private ProgressBar Experience { get; set; } = null!;
    [FromTemplate] private SceneObject Risen { get; set; } = null!;

    /// <param name="hero">As he was before it.</param>
    public void Show(PlayerHero hero, long gained)
    {
        var (levels, banner) = (DataLevelConfig.Of(hero.HeroId), HeroBannerInfo.Of(hero.HeroId));
        var (level, exp) = levels.Gain(hero.Level, hero.Exp, gained);
        Portrait.Sprite = banner.IconSquare;
        HeroName.Content = banner.GetHeroNameLocalized().ToUpper();
        Risen.ActiveSelf = level > hero.Level;
        Level.Content = $"{Keys.LEVEL.Localize()} {hero.Level}" + (level > hero.Level ? $" → {level}" : "");
        // Each level is once through the bar.
        var (from, to) = (Share(hero.Level, hero.Exp), level - hero.Level + Share(level, exp));
        Object.Count(0, gained, Seconds, value => Gained.Write($"+{(long)value:N0}")).InRealTime().Delay(Delay).Ease(Ease.OutCubic);
        Object.Count(from, to, Seconds, value => Experience.Jump(value - MathF.Floor(value))).InRealTime().Delay(Delay).Ease(Ease.OutCubic);

        float Share(int at, long held) => (float)held / levels.GetDataLevel(at).NextExp;
    }
}
