namespace Eightfold;

/// <summary>Row with the total damage that a hero has dealt in a run.</summary>
public sealed class HeroDamageRow : SceneComponent
{
    [FromTemplate] private Image HeroIconImage { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text TotalDamageTxt { get; set; } = null!;
    [FromTemplate] private ProgressBar DamageBar { get; set; } = null!;

    /// <param name="fraction">Damage relative to the hero with the highest damage.</param>
    public void Show(int heroId, long totalDamage, float fraction)
    {
        var profile = HeroProfile.Of(heroId);
        (HeroIconImage.Sprite, HeroName.Content) = (profile.SquareIcon, profile.GetLocalizedName());
        TotalDamageTxt.Content = UtilityGame.AbbreviateWithDecimals(totalDamage);
        DamageBar.Fill = fraction;
    }
}
