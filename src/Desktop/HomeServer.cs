using System.Net;
using System.Runtime.InteropServices;
using Eightfold.Server;

namespace Eightfold.Desktop;

/// <summary>The server that comes with the game.</summary>
internal static class HomeServer
{
    public static SharedServer Start(Options options)
    {
        var server = new SharedServer(new ServerOptions(options.User.Settings, options.Content));
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        return server;
    }

    /// <summary>Runs it alone until the program is asked to end.</summary>
    public static void Run(Options options, IPEndPoint place)
    {
        using var server = new GameServer(new ServerOptions(options.User.Settings, options.Content)
        {
            Address = place.Address,
            ConfigurationPort = place.Port,
            Port = place.Port > 0 ? place.Port + 1 : 0,
            MovedTo = options.Moved,
        });
        using var end = new ManualResetEventSlim();
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        Console.WriteLine($"Players join with --server {place.Address}:{server.ConfigurationPort}");
        end.Wait();

        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            end.Set();
        }
    }
}
