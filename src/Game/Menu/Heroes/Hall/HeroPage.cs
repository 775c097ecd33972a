namespace Eightfold;

/// <summary>Base class for the pages of the heroes screen: stats, skills, costumes, and the offer of a new hero.</summary>
public abstract class HeroPage : SceneComponent
{
    internal ModuleUICharacterScreen HeroScreen { get; set; } = null!;

    /// <summary>Shows a hero. Called when a hero is selected or has changed.</summary>
    /// <param name="hero">The player's hero, or a new object if the player doesn't have this hero.</param>
    public abstract void Show(PlayerHero hero);

    /// <summary>Whether the page covers the hero figure.</summary>
    public virtual bool CoversFigure => false;

    /// <summary>Whether the page covers the radar chart of the hero's strengths.</summary>
    public virtual bool CoversChart => false;

    /// <summary>Hero with the costume that is being tried on; null if there is none.</summary>
    public virtual PlayerHero? PreviewHero => null;

    /// <summary>Called when the page is opened.</summary>
    public virtual void ResetSelection() { }
}
