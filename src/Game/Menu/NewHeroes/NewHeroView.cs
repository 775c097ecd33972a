namespace Eightfold;

/// <summary>Shows the hero whom the current live event introduces. Name, icon, figure and home world are optional parts of the template.</summary>
public sealed class NewHeroView : SceneComponent
{
    [FromTemplate] private Text? Label { get; set; }
    [FromTemplate] private Image? Icon { get; set; }
    [FromTemplate] private CostumedHero? Figure { get; set; }
    [FromTemplate] private ParallaxBackground? HomeWorld { get; set; }

    /// <summary>Key of a text with a placeholder for the hero's name; null to show only the name.</summary>
    [TextKey] public string? FormatKey { get; set; }

    protected override void OnActivated()
    {
        if (NewHeroBonus.GetNewHeroId(PlayerContext.Local) is not { } heroId) return;
        var hero = HeroProfile.Of(heroId);
        if (Label.OrNull() is { } label)
            label.Content = FormatKey is null ? hero.GetLocalizedName() : UtilityGame.Format(FormatKey.Localize(), hero.GetLocalizedName());
        if (Icon.OrNull() is { } icon) icon.Sprite = hero.SquareIcon;
        Figure.OrNull()?.Show(heroId);
        HomeWorld.OrNull()?.Show(Land.HomeWorldOf(heroId));
    }
}
