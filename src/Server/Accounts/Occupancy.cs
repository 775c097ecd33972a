using System.Globalization;

namespace Eightfold.Server;

/// <summary>
/// One server at a time keeps the accounts of a folder. It leaves its port there, so that a game which is started twice
/// plays on the server of the first.
/// </summary>
public sealed class Occupancy : IDisposable
{
    private readonly string _portFile;
    private readonly FileStream _lock;

    /// <exception cref="IOException">Another server is there.</exception>
    public Occupancy(string folder)
    {
        _portFile = PortFile(folder);
        _lock = new FileStream(Path.Combine(folder, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }

    /// <summary>The port that the folder's server told last.</summary>
    public static int Port(string folder) => int.Parse(File.ReadAllText(PortFile(folder)), CultureInfo.InvariantCulture);

    public void Tell(int port) => File.WriteAllText(_portFile, port.ToString(CultureInfo.InvariantCulture));

    public void Dispose() => _lock.Dispose();

    private static string PortFile(string folder) => Path.Combine(folder, "server.port");
}
