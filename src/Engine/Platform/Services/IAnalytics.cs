namespace Eightfold.Engine;

/// <summary>Counts what players do.</summary>
public interface IAnalytics
{
    /// <summary>The number by which the service knows this installation; empty while it has none.</summary>
    string InstallId { get; }

    void Note(string happening, params ReadOnlySpan<(string Name, object Value)> details);

    void SetUserProperty(string name, string value);
}
