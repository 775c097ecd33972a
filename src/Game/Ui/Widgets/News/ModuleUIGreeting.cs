namespace Eightfold;

/// <summary>Somebody greets the player from his own world, over everything else.</summary>
public abstract class ModuleUIGreeting : AnimatorUGUIPanel
{
    /// <summary>What is seen behind him, where it isn't his home.</summary>
    public string WorldName { get; set; } = "";

    /// <summary>Who greets; -1 as long as nobody does.</summary>
    public int HeroId { get; set; } = -1;

    /// <summary>In which costume; -1 for his own clothes.</summary>
    public int Costume { get; set; } = -1;

    [FromTemplate] private LandView View { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;

    /// <summary>Above his name, in his colour.</summary>
    [FromTemplate] private Text Line { get; set; } = null!;

    protected override void OnShow()
    {
        base.OnShow();
        if (HeroId >= 0) Greet();
    }

    protected void Greet()
    {
        View.Show(WorldName.Length > 0 ? WorldName : Land.HomeWorldOf(HeroId));
        Figure.Show(HeroId, isHaveAppear: true, new PlayerHero(HeroId) { Skin = Costume });
        Line.Color = ColorMapAsset.Of(HeroId);
    }
}
