using System.Globalization;

namespace Eightfold.Server;

/// <summary>One server at a time keeps the accounts of a folder. It leaves its ports there for all who want to play on it.</summary>
public sealed class Occupancy : IDisposable
{
    private readonly string _portsFile;
    private readonly FileStream _lock;

    /// <exception cref="OccupiedException">Another server is there.</exception>
    public Occupancy(string folder)
    {
        _portsFile = PortsFile(folder);
        _lock = Lock(folder);
        // Those of the server before lead nowhere.
        File.Delete(_portsFile);
    }

    public static bool IsFree(string folder)
    {
        try
        {
            Lock(folder).Dispose();
            return true;
        }
        catch (OccupiedException)
        {
            return false;
        }
    }

    /// <summary>Null until the folder's server has told them.</summary>
    public static (int Configuration, int Game)? Ports(string folder)
    {
        try
        {
            var ports = File.ReadAllText(PortsFile(folder)).Split(' ');
            return (int.Parse(ports[0], CultureInfo.InvariantCulture), int.Parse(ports[1], CultureInfo.InvariantCulture));
        }
        catch (FileNotFoundException)
        {
            return null;
        }
    }

    public void Tell(int configuration, int game)
    {
        // Nobody reads half of it.
        var draft = _portsFile + ".new";
        File.WriteAllText(draft, string.Create(CultureInfo.InvariantCulture, $"{configuration} {game}"));
        File.Move(draft, _portsFile, overwrite: true);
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
            throw new OccupiedException(folder, error);
        }
    }

    private static string PortsFile(string folder) => Path.Combine(folder, "server.ports");
}

public sealed class OccupiedException(string folder, Exception reason)
    : IOException($"a game or another server runs with the accounts in {folder}", reason);
