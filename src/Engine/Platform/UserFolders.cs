namespace Eightfold.Engine;

/// <summary>Folders for the user's data.</summary>
/// <param name="Settings">Folder for data that mustn't be lost.</param>
/// <param name="Cache">Folder for data that can be recreated.</param>
public sealed record UserFolders(string Settings, string Cache)
{
    private string? _temporaryFolder;

    /// <summary>Returns the folders that the system provides for a program of this name.</summary>
    public static UserFolders ForProgram(string program)
    {
        var settings = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return settings == "" ? Temporary() : new UserFolders(Path.Combine(settings, program), Path.Combine(CacheRoot(), program));
    }

    /// <summary>Returns temporary folders, which are deleted when the game ends.</summary>
    public static UserFolders Temporary()
    {
        // The folders are created with the first file, so that most runs leave nothing behind.
        var folder = Path.Combine(Path.GetTempPath(), "eightfold-" + Guid.NewGuid().ToString("N"));
        return new UserFolders(Path.Combine(folder, "settings"), Path.Combine(folder, "cache")) { _temporaryFolder = folder };
    }

    internal void DeleteTemporary()
    {
        if (_temporaryFolder is not null && Directory.Exists(_temporaryFolder)) Directory.Delete(_temporaryFolder, recursive: true);
    }

    private static string CacheRoot()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows()) return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
        if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library", "Caches");
        return Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { } chosen && Path.IsPathRooted(chosen)
            ? chosen
            : Path.Combine(home, ".cache");
    }
}
