/*
 * Runs the game's server, either inside the game's process or alone from the command line. In the
 * game, Start creates the server and points the network configuration at it, or remembers what
 * went wrong; Report then hands that to the device's list of damage, with a callback that starts
 * over. Run instead blocks its thread until an end signal arrives.
 */
using System.Net;
using Eightfold.Engine;
using Eightfold.Server;

namespace Eightfold.Desktop;

/// <summary>The server that comes with the game.</summary>
internal sealed class HomeServer(Options options) : IDisposable
{
    private SharedServer? _server;
    /// <summary>
    /// What Report has to tell. It can be set after a successful start too, if the server restored
    /// something.
    /// </summary>
    private DamagedFile? _damage;

    public void Start()
    {
        try
        {
            _server = new SharedServer(new ServerOptions(options.User.Settings, options.Content) { IsForDevelopers = options.IsForDevelopers });
            // The port is read from the running server, so this can only follow its construction.
            NetworkConfig.ConfigurationServer = $"127.0.0.1:{_server.ConfigurationPort}";
            _damage = _server.Restored;
        }
        catch (DamagedFileException error)
        {
            // Nothing happens to the damaged file until this callback is invoked.
            _damage = new DamagedFile(error.Path, () =>
            {
                SafeFile.BeginAnew(error.Path);
                TryAgain();
            });
        }
        catch (Exception error)
        {
            // Mostly: the disk is full.
            Log.Warning($"server: {error}");
            _damage = new DamagedFile(options.User.Settings, TryAgain, Trouble: error.Message);
        }

        void TryAgain()
        {
            // Start has to come first: it replaces the damage that Report passes on.
            Start();
            Report();
        }
    }

    /// <summary>Lets the player read what is wrong with his accounts.</summary>
    public void Report()
    {
        if (_damage is not null) World.Device.Damaged.Add(_damage);
    }

    /// <summary>
    /// The server is null if no start has succeeded.
    /// </summary>
    public void Dispose() => _server?.Dispose();

    /// <summary>Runs it alone until the program is asked to end.</summary>
    public static void Run(Options options, IPEndPoint place)
    {
        using var server = new GameServer(new ServerOptions(options.User.Settings, options.Content)
        {
            Address = place.Address,
            ConfigurationPort = place.Port,
            Port = place.Port > 0 ? place.Port + 1 : 0,
            MovedTo = options.Moved,
            IsForDevelopers = options.IsForDevelopers,
        });
        using var end = new ManualResetEventSlim();
        using var signals = new EndSignals(end.Set);
        // Writes the server's actual port into the caller's object, so that the lines below print
        // it even if 0 was asked for.
        place.Port = server.ConfigurationPort;
        Console.WriteLine(ServerOptions.IsEverywhere(place.Address)
            ? $"Players join with --server ADDRESS:{place.Port}, where ADDRESS is that of this machine"
            : $"Players join with --server {place}");
        if (!IPAddress.IsLoopback(place.Address))
            Console.WriteLine($"A firewall has to let them in at both ports, {place.Port} and {server.Port}");
        end.Wait();
    }
}
