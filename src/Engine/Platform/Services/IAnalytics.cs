namespace Eightfold.Engine;

/// <summary>Analytics events and user properties.</summary>
public interface IAnalytics
{
    /// <summary>Identifier of this installation in the analytics service; empty while there is none.</summary>
    string InstallId { get; }

    void LogEvent(string eventName, params ReadOnlySpan<(string Name, object Value)> parameters);

    void SetUserProperty(string name, string value);
}
