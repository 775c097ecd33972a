namespace Eightfold;

/// <summary>One side of a hero in the hall: his stats, his skills, his clothes, or how to win him over.</summary>
public abstract class HeroPage : SceneComponent
{
    internal ModuleUICharacterScreen Hall { get; set; } = null!;

    /// <summary>He was chosen, or something about him has changed.</summary>
    /// <param name="hero">His record; a new one for whom the player doesn't have.</param>
    public abstract void Show(PlayerHero hero);

    /// <summary>It stands where the hero would.</summary>
    public virtual bool TakesStage => false;

    /// <summary>It stands where his strengths would.</summary>
    public virtual bool TakesChart => false;

    /// <summary>As he is looked at here; null for as he is.</summary>
    public virtual PlayerHero? Tried => null;

    /// <summary>The page was turned to.</summary>
    public virtual void Begin() { }
}
