/*
 * Shows the outcome of a duel for one hero: icon, escaped name, signed rating change, and a rating
 * that counts from the old value to the new one.
 */
namespace Eightfold;

/// <summary>What a duel did to somebody's points.</summary>
public sealed class HeroEloArena : SceneComponent
{
    private const float SecondsToChange = 0.8f;

    [FromTemplate] private Image HeroIconImage { get; set; } = null!;
    [FromTemplate] private Text NameTxt { get; set; } = null!;
    [FromTemplate] private Text EloTxt { get; set; } = null!;
    [FromTemplate] private Text ChangeTxt { get; set; } = null!;

    /// <param name="change">What is added to the points, or taken from them.</param>
    public void SetHeroElo(int heroId, long elo, int change, string name)
    {
        HeroIconImage.Sprite = HeroBannerInfo.Of(heroId).IconSquare;
        NameTxt.Content = RichText.Escape(name);
        ChangeTxt.Content = change > 0 ? $"+{change}" : $"−{-change}";
        ChangeTxt.Color = Color.Hex(change > 0 ? "#7BE495" : "#FF6B6B");
        // The count never ends below zero: with elo 10 and change −25 it stops at 0, while
        // ChangeTxt still reads −25.
        Object.Count(elo, Math.Max(0, elo + change), SecondsToChange, points => EloTxt.Content = $"{MathF.Round(points):N0}").InRealTime().Delay(0.4f);
    }
}
