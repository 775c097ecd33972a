namespace Eightfold.Engine;

/// <summary>Where the game keeps what is the user's.</summary>
/// <param name="Settings">What would be missed.</param>
/// <param name="Cache">What can be made again.</param>
public sealed record UserFolders(string Settings, string Cache)
{
    /// <summary>The places that the system sets apart for a program of this name.</summary>
    public static UserFolders Of(string program) => throw new NotSupportedException();

    /// <summary>Folders of its own that end with the game.</summary>
    public static UserFolders Temporary() => new("", "");

    public string File(string name) => Path.Combine(Settings, name);

    public string CacheFile(string name) => Path.Combine(Cache, name);
}
