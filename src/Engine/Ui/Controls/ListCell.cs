namespace Eightfold.Engine;

/// <summary>One visible row of a <see cref="ListView"/>; it shows another once it has left the view.</summary>
public class ListCell : SceneComponent
{
    /// <summary>The row that it shows.</summary>
    public int Index { get; internal set; } = -1;

    /// <summary>What it was made from: only rows of the same kind take it over.</summary>
    internal object? Kind { get; set; }

    /// <summary>The data behind it changed: shows them anew.</summary>
    protected internal virtual void Refresh() { }
}
