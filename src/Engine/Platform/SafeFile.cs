namespace Eightfold.Engine;

/// <summary>
/// Files that would be missed. The old content is there until the new one is whole, and then stays beside it for the day
/// when the file turns out to be damaged. No other user of the machine can read them.
/// </summary>
public static class SafeFile
{
    private const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = path + ".new";
        using (var file = new FileStream(beside, ForOwner(FileMode.Create)))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        if (File.Exists(path))
        {
            File.Replace(beside, path, CopyOf(path));
            return;
        }
        File.Copy(beside, CopyOf(path), overwrite: true);
        File.Move(beside, path);
    }

    /// <summary>The file, or its copy where it is damaged; null when neither was ever written.</summary>
    /// <param name="understand">Gives null for what isn't whole.</param>
    /// <exception cref="DamagedFileException">The copy is of no use either. Both stay as they are.</exception>
    /// <exception cref="UnauthorizedAccessException">It belongs to another user, and may be whole.</exception>
    public static T? Read<T>(string path, Func<byte[], T?> understand) where T : class
    {
        if (Try(path, understand) is { } content) return content;
        if (Try(CopyOf(path), understand) is { } older)
        {
            TakeCopy(path);
            return older;
        }
        // Who moved a damaged file away wants to begin anew.
        return File.Exists(path) ? throw new DamagedFileException(path) : null;
    }

    public static string CopyOf(string path) => path + ".copy";

    /// <summary>From now on the copy is the file; the damaged one lies beside it.</summary>
    public static void TakeCopy(string path)
    {
        Log.Warning($"{path} is damaged: its copy takes its place");
        SetAside(path);
        File.Copy(CopyOf(path), path);
    }

    /// <summary>Makes room for a new file; what is there stays under other names.</summary>
    public static void BeginAnew(string path)
    {
        SetAside(path);
        SetAside(CopyOf(path));
    }

    /// <summary>Nobody else reads what is written there, by whomever. Makes an empty file where there is none.</summary>
    public static void KeepPrivate(string path)
    {
        new FileStream(path, ForOwner(FileMode.OpenOrCreate)).Dispose();
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(path, Owner);
    }

    private static void SetAside(string path)
    {
        if (!File.Exists(path)) return;
        var aside = path + ".broken";
        for (var number = 2; File.Exists(aside); number++) aside = $"{path}.broken{number}";
        File.Move(path, aside);
    }

    private static T? Try<T>(string path, Func<byte[], T?> understand) where T : class
    {
        try
        {
            return understand(File.ReadAllBytes(path));
        }
        catch (IOException)
        {
            return null;
        }
    }

    private static FileStreamOptions ForOwner(FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = Owner;
        return options;
    }
}
