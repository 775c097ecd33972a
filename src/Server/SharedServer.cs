namespace Eightfold.Server;

/// <summary>
/// The server that comes with the game. All games of one user play on the same one; when the one that keeps it ends,
/// another carries on in its place.
/// </summary>
public sealed class SharedServer : IDisposable
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    /// <summary>Whoever else keeps the folder has told its ports by then.</summary>
    private const int MostPauses = 300;

    /// <summary>The game shows its title by then, and hardly anybody has pressed to play.</summary>
    private const double SecondsToTitle = 1.5;

    /// <summary>Another program may keep a port for long.</summary>
    private const int MostPausesBetween = 32;

    private readonly PeriodicTimer _pauses = new(Pause);
    private readonly Task _waiting = Task.CompletedTask;
    private GameServer? _server;

    /// <exception cref="DamagedFileException">The accounts or the secrets can't be read.</exception>
    public SharedServer(ServerOptions options)
    {
        for (var pauses = 0; !TryServe(options); pauses++)
        {
            if (Occupancy.Ports(options.DataFolder) is { } ports)
            {
                ConfigurationPort = ports.Configuration;
                _waiting = TakeOver(options with { ConfigurationPort = ports.Configuration, Port = ports.Game });
                return;
            }
            if (pauses == MostPauses) throw new IOException($"no accounts can be kept in {options.DataFolder}");
            Thread.Sleep(Pause);
        }
        ConfigurationPort = _server!.ConfigurationPort;
    }

    /// <summary>The one that a client has to know.</summary>
    public int ConfigurationPort { get; }

    /// <inheritdoc cref="AccountFile.Restored"/>
    public DamagedFile? Restored => _server?.Restored;

    public void Dispose()
    {
        _pauses.Dispose();
        _waiting.Wait();
        _server?.Dispose();
    }

    private async Task TakeOver(ServerOptions options)
    {
        for (var pauses = 1; _server is null && await Passed(pauses);)
        {
            // Who is killed may let go of the folder before the ports.
            if (!Occupancy.IsFree(options.DataFolder) || !await Passed(1)) continue;
            try
            {
                TryServe(options);
            }
            catch (Exception error)
            {
                if (pauses == 1) Log.Error($"server: {error}");
                pauses = Math.Min(pauses * 2, MostPausesBetween);
            }
        }
    }

    /// <summary>False when the game ends meanwhile.</summary>
    private async Task<bool> Passed(int pauses)
    {
        while (pauses-- > 0)
            if (!await _pauses.WaitForNextTickAsync()) return false;
        return true;
    }

    private bool TryServe(ServerOptions options)
    {
        try
        {
            _server = new GameServer(options);
            _server.InTurn(SecondsToTitle, _server.Rehearse);
            return true;
        }
        catch (OccupiedException)
        {
            return false;
        }
    }
}
