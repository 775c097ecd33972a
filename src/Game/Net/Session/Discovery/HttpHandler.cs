using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Finds the game server's host: either the only one that the load balancer lists, or the one with the fastest response.</summary>
public sealed class HttpHandler(NetworkConfig config)
{
    /// <summary>Advantage in seconds for hosts on the player's own continent.</summary>
    private const double HomeAdvantage = 0.01;

    private double? _chosenAt;
    private int _silent;

    /// <summary>
    /// Finds a host. <paramref name="found"/> is called for the first host that responds, and again for each better
    /// one, which is used for the next connection.
    /// </summary>
    /// <param name="notFound">Receives the localized error message.</param>
    public void LoadBalancerServer(Action found, Action<string> notFound) =>
        World.Device.Http.Send(config.GetLoadBalancerURI(), answer =>
        {
            if (answer.Status == 0) notFound(NetworkConfig.WhyUnreachable);
            else if (Read<LoadBalancerSnapshot>(answer) is not { ServerHostList.Count: > 0 } snapshot) notFound(Keys.SERVER_MAINTAIN.Localize());
            else if (snapshot.ServerHostList.Count == 1) Choose(snapshot.ServerHostList.Values.First(), found);
            else AskAll(snapshot, found);
        });

    /// <summary>Null if the request has failed or the response is invalid.</summary>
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
            // If no host has responded, the caller decides whether to use the previous host.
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
