namespace Eightfold.Server;

/// <summary>
/// The local server that comes with the game. All running instances of the game share one server. When the instance
/// that runs it ends, another one takes over.
/// </summary>
public sealed class SharedServer : IDisposable
{
    private static readonly TimeSpan RetryInterval = TimeSpan.FromSeconds(0.1);

    /// <summary>
    /// Maximum number of attempts to start a server, or to read the ports of another instance's server. They take 30
    /// seconds, far longer than a server needs to publish its ports.
    /// </summary>
    private const int MaxAttempts = 300;

    /// <summary>Delay before the warm-up. By then the game shows its title screen, and hardly any player has pressed play yet.</summary>
    private const double WarmUpDelaySeconds = 1.5;

    /// <summary>
    /// Maximum delay between two attempts to take over, as a multiple of <see cref="RetryInterval"/>. The delay grows
    /// with each failure, since another program may occupy a port for a long time.
    /// </summary>
    private const int MaxDelayIntervals = 32;

    private readonly PeriodicTimer _retryTimer = new(RetryInterval);
    private readonly Task _takeover = Task.CompletedTask;
    private GameServer? _server;

    /// <exception cref="DamagedFileException">The accounts or the secrets can't be read.</exception>
    public SharedServer(ServerOptions options)
    {
        for (var attemptCount = 0; !TryServe(options); attemptCount++)
        {
            if (DataFolderLock.ReadPorts(options.DataFolder) is { } ports)
            {
                ConfigurationPort = ports.Configuration;
                _takeover = TakeOver(options with { ConfigurationPort = ports.Configuration, GamePort = ports.Game });
                return;
            }
            if (attemptCount == MaxAttempts) throw new IOException($"no accounts can be kept in {options.DataFolder}");
            Thread.Sleep(RetryInterval);
        }
        ConfigurationPort = _server!.ConfigurationPort;
    }

    /// <summary>Port at which clients ask for the addresses of all other services.</summary>
    public int ConfigurationPort { get; }

    /// <summary>Damaged file of the accounts that was replaced with its backup; null if the file was intact.</summary>
    public DamagedFile? RestoredFile => _server?.RestoredFile;

    public void Dispose()
    {
        _retryTimer.Dispose();
        _takeover.Wait();
        _server?.Dispose();
    }

    private async Task TakeOver(ServerOptions options)
    {
        for (var intervalCount = 1; _server is null && await WaitIntervals(intervalCount);)
        {
            // A killed process may release the folder before its ports.
            if (!DataFolderLock.IsFree(options.DataFolder) || !await WaitIntervals(1)) continue;
            try
            {
                TryServe(options);
            }
            catch (Exception error)
            {
                if (intervalCount == 1) Log.Error($"server: {error}");
                intervalCount = Math.Min(intervalCount * 2, MaxDelayIntervals);
            }
        }
    }

    /// <summary>Waits for a number of retry intervals. Returns false if the game ends meanwhile.</summary>
    private async Task<bool> WaitIntervals(int intervalCount)
    {
        while (intervalCount-- > 0)
            if (!await _retryTimer.WaitForNextTickAsync()) return false;
        return true;
    }

    private bool TryServe(ServerOptions options)
    {
        try
        {
            _server = new GameServer(options);
            _server.ScheduleWithoutTransaction(WarmUpDelaySeconds, _server.WarmUp);
            return true;
        }
        catch (DataFolderInUseException)
        {
            return false;
        }
    }
}
