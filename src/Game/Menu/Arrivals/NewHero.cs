namespace Eightfold;

/// <summary>Shows whose days these are, by whatever it finds below it.</summary>
public sealed class NewHero : SceneComponent
{
    [FromTemplate] private Text? Label { get; set; }
    [FromTemplate] private Image? Icon { get; set; }
    [FromTemplate] private EventGuest? Guest { get; set; }
    [FromTemplate] private LandView? Home { get; set; }

    /// <summary>A text with a place for his name; without one, that is all.</summary>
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
