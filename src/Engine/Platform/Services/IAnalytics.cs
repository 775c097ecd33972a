namespace Eightfold.Engine;

/// <summary>Counts what players do.</summary>
public interface IAnalytics
{
    void Note(string happening, params ReadOnlySpan<(string Name, object Value)> details);

    void SetUserProperty(string name, string value);
}
