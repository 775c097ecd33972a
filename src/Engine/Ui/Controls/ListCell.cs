namespace Eightfold.Engine;

/// <summary>Cell that displays one row of a <see cref="ListView"/>. It's reused for another row once it has left the view.</summary>
public class ListCell : SceneComponent
{
    /// <summary>Index of the displayed row; −1 while unused.</summary>
    public int Index { get; internal set; } = -1;

    /// <summary>Template or type that the cell was created from. It's only reused for rows of the same kind.</summary>
    internal object? Kind { get; set; }

    /// <summary>Called when the row's data has changed, to display it again.</summary>
    protected internal virtual void Refresh() { }
}
