namespace Eightfold.Engine;

/// <summary>Values that can be changed from afar without a new version.</summary>
public interface IRemoteConfiguration
{
    void SetDefaults(IReadOnlyDictionary<string, string> values);

    /// <summary><paramref name="done"/> learns whether newer values came.</summary>
    void Fetch(Action<bool> done);

    /// <summary>The fetched value, else the default, else null.</summary>
    string? Get(string key);
}
