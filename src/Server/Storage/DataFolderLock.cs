using System.Globalization;

namespace Eightfold.Server;

/// <summary>
/// Lock on a data folder, so that only one server uses its accounts. The server publishes its ports in the folder, so
/// that other instances of the game can connect to it.
/// </summary>
public sealed class DataFolderLock : IDisposable
{
    private readonly string _portsFile;
    private readonly FileStream _lock;

    /// <exception cref="DataFolderInUseException">Another server uses the folder.</exception>
    public DataFolderLock(string folder)
    {
        _portsFile = GetPortsFile(folder);
        _lock = Lock(folder);
        // The ports of the previous server are no longer valid.
        File.Delete(_portsFile);
    }

    public static bool IsFree(string folder)
    {
        try
        {
            Lock(folder).Dispose();
            return true;
        }
        catch (DataFolderInUseException)
        {
            return false;
        }
    }

    /// <summary>Returns the ports of the server that uses the folder; null until it has published them.</summary>
    public static (int Configuration, int Game)? ReadPorts(string folder)
    {
        try
        {
            var ports = File.ReadAllText(GetPortsFile(folder)).Split(' ');
            return (int.Parse(ports[0], CultureInfo.InvariantCulture), int.Parse(ports[1], CultureInfo.InvariantCulture));
        }
        catch (FileNotFoundException)
        {
            return null;
        }
    }

    public void PublishPorts(int configuration, int game)
    {
        // Written to another file first, so that no other process reads an incomplete file.
        var tempFile = _portsFile + ".new";
        File.WriteAllText(tempFile, string.Create(CultureInfo.InvariantCulture, $"{configuration} {game}"));
        File.Move(tempFile, _portsFile, overwrite: true);
    }

    public void Dispose() => _lock.Dispose();

    private static FileStream Lock(string folder)
    {
        var file = Path.Combine(folder, "server.lock");
        try
        {
            return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (File.Exists(file))
        {
            throw new DataFolderInUseException(folder, error);
        }
    }

    private static string GetPortsFile(string folder) => Path.Combine(folder, "server.ports");
}

public sealed class DataFolderInUseException(string folder, Exception reason)
    : IOException($"a game or another server runs with the accounts in {folder}", reason);
