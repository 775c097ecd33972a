namespace Eightfold.Engine;

/// <summary>Keeps sizes and places of the user interface up to date.</summary>
public sealed class Layout
{
    internal void Invalidate(UiTransform changed) { }

    /// <summary>Settles all that changed.</summary>
    public void BringUpToDate() { }

    /// <summary>Settles what the size of this element depends on.</summary>
    internal void BringUpToDate(UiTransform element) { }
}
