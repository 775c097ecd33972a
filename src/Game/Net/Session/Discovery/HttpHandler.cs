using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Finds the game host: one that the load balancer names, or of several the one that answers best.</summary>
public sealed class HttpHandler(NetworkConfig config)
{
    /// <summary>So many seconds may the player's own continent be later than another one.</summary>
    private const double HomeAdvantage = 0.01;

    private double? _chosenAt;
    private int _silent;

    /// <summary>Calls <paramref name="found"/> for each host that is good enough; the first one counts, a later one serves the next connection.</summary>
    /// <param name="notFound">Gets the reason, as the player reads it.</param>
    public void LoadBalancerServer(Action found, Action<string> notFound) =>
        World.Device.Http.Send(config.GetLoadBalancerURI(), answer =>
        {
            if (answer.Status == 0) notFound(NetworkConfig.WhyUnreachable);
            else if (Read<LoadBalancerSnapshot>(answer) is not { ServerHostList.Count: > 0 } snapshot) notFound(Keys.SERVER_MAINTAIN.Localize());
            else if (snapshot.ServerHostList.Count == 1) Choose(snapshot.ServerHostList.Values.First(), found);
            else AskAll(snapshot, found);
        });

    /// <summary>Null when the answer is none or of another kind.</summary>
    internal static T? Read<T>(HttpResult answer) where T : class
    {
        try
        {
            return answer.IsSuccess ? Json.Read<T>(answer.Text) : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"configuration: {error.Message}");
            return null;
        }
    }

    private void AskAll(LoadBalancerSnapshot snapshot, Action found)
    {
        _chosenAt = null;
        _silent = 0;
        foreach (var host in snapshot.ServerHostList.Values)
            World.Device.Http.Send(config.GetServerBalancerURI(host), answer => Compare(answer, snapshot, found));
    }

    private void Compare(HttpResult answer, LoadBalancerSnapshot snapshot, Action found)
    {
        var host = Read<ServerHealthResponse>(answer)?.ServerAddress;
        if (string.IsNullOrWhiteSpace(host))
        {
            // With nobody left the caller decides by the host that was known before.
            if (++_silent == snapshot.ServerHostList.Count) found();
            return;
        }
        var time = World.Time.RealNow - (snapshot.IsMyContinent(host) ? HomeAdvantage : 0);
        if (time >= _chosenAt) return;
        _chosenAt = time;
        Choose(host, found);
    }

    private void Choose(string host, Action found)
    {
        config.HostName = host;
        found();
    }
}
