/*
 * Hosts the server in the game's own process, or as a dedicated program without a game. Start
 * doesn't throw when the server fails: it stores a description of the trouble with a retry
 * callback, and Report passes this to the device's list of damaged files. Report therefore only
 * makes sense after Start. RunDedicated shares none of this state and lets exceptions reach its
 * caller.
 */
using System.Net;
using Eightfold.Engine;
using Eightfold.Server;

namespace Eightfold.Desktop;

/// <summary>Server that the game runs itself, unless the player has chosen another one.</summary>
internal sealed class LocalServer(Options options) : IDisposable
{
    private SharedServer? _server;
    /// <summary>
    /// Null if the last start left nothing to report.
    /// </summary>
    private DamagedFile? _unusableFile;

    public void Start()
    {
        try
        {
            // If the constructor throws, neither the field nor the network configuration changes.
            _server = new SharedServer(new ServerOptions(options.Folders.Settings, options.ContentFolder) { IsForDevelopers = options.IsForDevelopers });
            NetworkConfig.ConfigurationServer = $"127.0.0.1:{_server.ConfigurationPort}";
            _unusableFile = _server.RestoredFile;
        }
        catch (DamagedFileException error)
        {
            // Moving the file aside comes before the retry, which would otherwise meet the same
            // file again.
            _unusableFile = new DamagedFile(error.Path, () =>
            {
                SafeFile.MoveAside(error.Path);
                Retry();
            });
        }
        catch (Exception error)
        {
            // The usual reason is a full disk.
            Log.Warning($"server: {error}");
            // No particular file is known to be at fault here, so the settings folder is named and
            // the retry moves nothing.
            _unusableFile = new DamagedFile(options.Folders.Settings, Retry, AccessError: error.Message);
        }

        void Retry()
        {
            // A retry can fail as well; then Start stores a new description, and Report offers the
            // next retry.
            Start();
            Report();
        }
    }

    /// <summary>Reports damaged or inaccessible accounts to the player, if there are any.</summary>
    public void Report()
    {
        if (_unusableFile is not null) World.Device.DamagedFiles.Add(_unusableFile);
    }

    public void Dispose() => _server?.Dispose();

    /// <summary>Runs a dedicated server, without a game, until the program is terminated.</summary>
    public static void RunDedicated(Options options, IPEndPoint endpoint)
    {
        using var server = new GameServer(new ServerOptions(options.Folders.Settings, options.ContentFolder)
        {
            Address = endpoint.Address,
            ConfigurationPort = endpoint.Port,
            GamePort = endpoint.Port > 0 ? endpoint.Port + 1 : 0,
            RedirectHost = options.RedirectHost,
            IsForDevelopers = options.IsForDevelopers,
        });
        using var end = new ManualResetEventSlim();
        // Declared after the event that it sets, so it is disposed before it; the server, declared
        // first, goes last.
        using var signals = new TerminationSignals(end.Set);
        endpoint.Port = server.ConfigurationPort;
        Console.WriteLine(ServerOptions.IsWildcard(endpoint.Address)
            ? $"Players join with --server ADDRESS:{endpoint.Port}, where ADDRESS is this machine's address"
            : $"Players join with --server {endpoint}");
        // A loopback address is reached only from this machine, so the firewall hint is left out.
        if (!IPAddress.IsLoopback(endpoint.Address))
            Console.WriteLine($"Open both ports in the firewall: {endpoint.Port} and {server.GamePort}");
        end.Wait();
    }
}
