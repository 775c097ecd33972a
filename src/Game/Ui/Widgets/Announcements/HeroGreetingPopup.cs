namespace Eightfold;

/// <summary>Popup in which a hero greets the player in front of a world's scenery.</summary>
public abstract class HeroGreetingPopup : AnimatedPanel
{
    /// <summary>World in the background; empty for the hero's home world.</summary>
    public string WorldName { get; set; } = "";

    /// <summary>Id of the hero; -1 while none is set.</summary>
    public int HeroId { get; set; } = -1;

    /// <summary>Costume id; -1 for none.</summary>
    public int CostumeId { get; set; } = -1;

    [FromTemplate] private ParallaxBackground View { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;

    /// <summary>Text above the hero's name, in the hero's colour.</summary>
    [FromTemplate] private Text Line { get; set; } = null!;

    protected override void OnShow()
    {
        base.OnShow();
        if (HeroId >= 0) ShowHero();
    }

    protected void ShowHero()
    {
        View.Show(WorldName.Length > 0 ? WorldName : Land.HomeWorldOf(HeroId));
        Figure.Show(HeroId, playsEntrance: true, new PlayerHero(HeroId) { CostumeId = CostumeId });
        Line.Color = HeroColorTable.Of(HeroId);
    }
}
