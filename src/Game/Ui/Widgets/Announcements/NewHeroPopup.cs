/*
 * Fills the popup with a hero's name and description, then shows the hero and plays a sound. Meet
 * closes the popup and opens the page of the hero whose id Show stored in HeroId, so Show has to
 * run first.
 */
namespace Eightfold;

/// <summary>Announces a new hero.</summary>
public sealed class NewHeroPopup : HeroGreetingPopup
{
    /// <inheritdoc cref="NewsPopup.CanClose"/>
    public override bool CanClose => IsInputDelayOver;

    [FromTemplate] private Text Title { get; set; } = null!;

    /// <summary>Description of the hero.</summary>
    [FromTemplate] private Text Words { get; set; } = null!;

    [FromTemplate] private Text MeetLabel { get; set; } = null!;

    public void Show(int heroId)
    {
        HeroId = heroId;
        var hero = HeroProfile.Of(heroId);
        (Title.Content, Words.Content) = (hero.GetLocalizedName(), hero.DescriptionKey.Localize());
        MeetLabel.Content = UtilityGame.Format("meet_hero".Localize(), hero.GetLocalizedName());
        ShowHero();
        World.Sound.Play("signature/hero");
    }

    /// <summary>Opens the page of the hero.</summary>
    public void Meet()
    {
        // A press during the input delay is dropped whole: the popup stays open and nothing is
        // navigated to.
        if (!CanClose) return;
        Close();
        HubNavigation.Navigate(HubRequest.OpenRudevavHeroPage, HeroId);
    }
}
