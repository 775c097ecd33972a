namespace Eightfold;

/// <summary>Somebody greets the player from his own world, over everything else.</summary>
public abstract class ModuleUIGreeting : AnimatorUGUIPanel
{
    /// <summary>What is seen behind him.</summary>
    public string WorldName { get; set; } = "";

    /// <summary>Who greets.</summary>
    public int HeroId { get; set; }

    /// <summary>In which costume; -1 for his own clothes.</summary>
    public int Costume { get; set; } = -1;

    [FromTemplate] private LandView View { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;

    protected override void OnShow()
    {
        base.OnShow();
        View.Show(WorldName);
        Figure.Show(HeroId, isHaveAppear: true, new PlayerHero(HeroId) { Skin = Costume });
    }
}
