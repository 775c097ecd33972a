namespace Eightfold;

/// <summary>Content of a tab on the arena screen.</summary>
public abstract class ArenaPage : SceneComponent
{
    /// <summary>Called each time the tab is opened, and when its data has changed.</summary>
    public abstract void Show();
}
