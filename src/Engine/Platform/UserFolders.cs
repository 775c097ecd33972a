namespace Eightfold.Engine;

/// <summary>Where the game keeps what is the user's.</summary>
/// <param name="Settings">What would be missed.</param>
/// <param name="Cache">What can be made again.</param>
public sealed record UserFolders(string Settings, string Cache)
{
    private string? _temporary;

    /// <summary>The places that the system sets apart for a program of this name.</summary>
    public static UserFolders Of(string program)
    {
        var settings = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return settings == "" ? Temporary() : new UserFolders(Path.Combine(settings, program), Path.Combine(Caches(), program));
    }

    /// <summary>Folders of its own that end with the game.</summary>
    public static UserFolders Temporary()
    {
        // Made with the first file in it, so that most runs leave no trace.
        var folder = Path.Combine(Path.GetTempPath(), "eightfold-" + Guid.NewGuid().ToString("N"));
        return new UserFolders(Path.Combine(folder, "settings"), Path.Combine(folder, "cache")) { _temporary = folder };
    }

    internal void End()
    {
        if (_temporary is not null && Directory.Exists(_temporary)) Directory.Delete(_temporary, recursive: true);
    }

    private static string Caches()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows()) return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
        if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library", "Caches");
        return Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { } chosen && Path.IsPathRooted(chosen)
            ? chosen
            : Path.Combine(home, ".cache");
    }
}
