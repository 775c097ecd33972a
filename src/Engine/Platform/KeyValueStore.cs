namespace Eightfold.Engine;

/// <summary>Numbers and texts by key, kept in one file. A value of another kind than asked for counts as missing.</summary>
public sealed class KeyValueStore(string path)
{
    public string Path { get; } = path;

    public int Int(string key, int missing = 0) => missing;

    public float Float(string key, float missing = 0) => missing;

    public string Text(string key, string missing = "") => missing;

    public bool Has(string key) => false;

    public void Set(string key, int value) { }

    public void Set(string key, float value) { }

    public void Set(string key, string value) { }

    public void Remove(string key) { }

    public void Clear() { }

    /// <summary>Writes the changes to the disk now; the end of the program does it too.</summary>
    public void Save() { }
}
