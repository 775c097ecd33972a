namespace Eightfold;

/// <summary>Somebody new comes out of the dark, and stays.</summary>
public sealed class ModuleUIReceiveHero : AnimatorUGUIPanel
{
    /// <summary>First there are only steps; then he stands in the light.</summary>
    private const float SecondsToLight = 0.8f;

    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;

    /// <summary>All that comes with him.</summary>
    [FromTemplate] private SceneObject Arrival { get; set; } = null!;

    /// <summary>They have his colour.</summary>
    [FromTemplate] private Image[] Lights { get; set; } = [];

    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text About { get; set; } = null!;
    [FromTemplate] private Image ClassIcon { get; set; } = null!;
    [FromTemplate] private Button Welcome { get; set; } = null!;

    public void Show(int heroId)
    {
        var hero = HeroBannerInfo.Of(heroId);
        (HeroName.Content, About.Content, ClassIcon.Sprite) = (hero.GetHeroNameLocalized().ToUpper(), hero.Description.Localize(), hero.IconClass);
        foreach (var light in Lights) light.Color = ColorMapAsset.Of(heroId).Fade(light.Color.A);
        Arrival.ActiveSelf = false;
        After(Wait.RealSeconds(SecondsToLight), () =>
        {
            Arrival.ActiveSelf = true;
            Figure.Show(heroId, isHaveAppear: true);
            World.Sound.Play("signature/hero");
        });
    }

    protected override void OnCreated() => Welcome.Clicked.Add(_ => Close());
}
