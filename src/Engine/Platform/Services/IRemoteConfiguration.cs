namespace Eightfold.Engine;

/// <summary>Remote configuration: values that can be changed without a new version.</summary>
public interface IRemoteConfiguration
{
    void SetDefaults(IReadOnlyDictionary<string, string> values);

    /// <summary>Fetches the current values, then calls <paramref name="done"/>: true if any value has changed.</summary>
    void FetchConfiguration(Action<bool> done);

    /// <summary>Returns the fetched value, or the default, or null if there is neither.</summary>
    string? Get(string key);
}
