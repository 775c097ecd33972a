namespace Eightfold.Engine;

/// <summary>
/// Atomic file writes with a backup. The old content is kept until the new one is complete, and afterwards as a backup
/// in case the file gets damaged. Other users of the machine can't read these files.
/// </summary>
public static class SafeFile
{
    private const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;
    private const int MaxReadAttempts = 10;

    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(0.1);

    /// <summary>Error codes of a file that another program has locked: two on Windows, one on Linux, one on macOS.</summary>
    private static readonly int[] LockErrors = [unchecked((int)0x80070020), unchecked((int)0x80070021), 11, 35];

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var newPath = path + ".new";
        using (var file = new FileStream(newPath, OwnerOnlyOptions(FileMode.Create)))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path))
        {
            File.Replace(newPath, path, BackupPath(path));
            return;
        }
        File.Copy(newPath, BackupPath(path), overwrite: true);
        File.Move(newPath, path);
    }

    /// <summary>Reads the file, or its backup if it's damaged. Returns null if neither was ever written.</summary>
    /// <param name="parse">Parses the content, and returns null if it's incomplete.</param>
    /// <exception cref="DamagedFileException">The backup is damaged too. Both files are left unchanged.</exception>
    /// <exception cref="UnauthorizedAccessException">
    /// The file belongs to another user, or another program keeps it locked. It may be intact.
    /// </exception>
    public static T? Read<T>(string path, Func<byte[], T?> parse) where T : class
    {
        if (TryRead(path, parse) is { } content) return content;
        if (TryRead(BackupPath(path), parse) is { } backup)
        {
            RestoreBackup(path);
            return backup;
        }
        // If the backup is damaged and the file itself is missing, the user has moved the damaged file away to start over.
        return File.Exists(path) ? throw new DamagedFileException(path) : null;
    }

    public static string BackupPath(string path) => path + ".copy";

    /// <summary>Whether reading failed because another program, such as a virus scanner, has the file open.</summary>
    public static bool IsLocked(IOException error) => LockErrors.Contains(error.HResult);

    /// <summary>Replaces a damaged file by its backup. The damaged one is kept under another name.</summary>
    public static void RestoreBackup(string path)
    {
        Log.Warning($"{path} is damaged and was restored from its backup");
        RenameDamaged(path);
        File.Copy(BackupPath(path), path);
    }

    /// <summary>Moves the file and its backup aside, to make room for a new one.</summary>
    public static void MoveAside(string path)
    {
        RenameDamaged(path);
        RenameDamaged(BackupPath(path));
    }

    /// <summary>
    /// Makes a file readable for its owner only, even if another program writes to it later. Creates an empty one if it
    /// doesn't exist.
    /// </summary>
    public static void RestrictToOwner(string path)
    {
        new FileStream(path, OwnerOnlyOptions(FileMode.OpenOrCreate)).Dispose();
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(path, OwnerOnly);
    }

    private static void RenameDamaged(string path)
    {
        if (!File.Exists(path)) return;
        var brokenPath = path + ".broken";
        for (var number = 2; File.Exists(brokenPath); number++) brokenPath = $"{path}.broken{number}";
        File.Move(path, brokenPath);
    }

    private static T? TryRead<T>(string path, Func<byte[], T?> parse) where T : class
    {
        for (var attempt = 1; ; attempt++)
            try
            {
                return parse(File.ReadAllBytes(path));
            }
            catch (IOException error) when (IsLocked(error))
            {
                if (attempt == MaxReadAttempts) throw new UnauthorizedAccessException(error.Message, error);
                Thread.Sleep(RetryDelay);
            }
            catch (IOException)
            {
                return null;
            }
    }

    private static FileStreamOptions OwnerOnlyOptions(FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return options;
    }
}
