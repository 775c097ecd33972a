namespace Eightfold;

/// <summary>Shows the hero of the current release event. The template decides whether by name, icon, figure or home world.</summary>
public sealed class NewHero : SceneComponent
{
    [FromTemplate] private Text? Label { get; set; }
    [FromTemplate] private Image? Icon { get; set; }
    [FromTemplate] private EventGuest? Guest { get; set; }
    [FromTemplate] private LandView? Home { get; set; }

    /// <summary>Key of a text with a placeholder for the hero's name; null to show only the name.</summary>
    [TextKey] public string? Words { get; set; }

    protected override void OnActivated()
    {
        if (HeroTraining.NewHero(PlayerContext.Local) is not { } id) return;
        var hero = HeroBannerInfo.Of(id);
        if (Label.OrNull() is { } label)
            label.Content = Words is null ? hero.GetHeroNameLocalized() : UtilityGame.Format(Words.Localize(), hero.GetHeroNameLocalized());
        if (Icon.OrNull() is { } icon) icon.Sprite = hero.IconSquare;
        Guest.OrNull()?.Show(id);
        Home.OrNull()?.Show(Land.HomeWorldOf(id));
    }
}
