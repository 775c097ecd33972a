namespace Eightfold;

/// <summary>What a tab of the arena shows.</summary>
public abstract class ArenaPage : SceneComponent
{
    /// <summary>Each time it comes to the front, and when what it is about has changed.</summary>
    public abstract void Show();
}
