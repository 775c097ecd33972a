using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Finds the game server's host: either the only one that the load balancer lists, or the one with the fastest response.</summary>
public sealed class GameHostFinder(NetworkConfig config)
{
    /// <summary>Advantage in seconds for hosts on the player's own continent.</summary>
    private const double SameContinentBonusSeconds = 0.01;

    private double? _earliestResponseTime;
    private int _failedHosts;

    /// <summary>
    /// Finds a host. <paramref name="onFound"/> is called for the first host that responds, and again for each better
    /// one, which is used for the next connection.
    /// </summary>
    /// <param name="onNotFound">Receives the localized error message.</param>
    public void FindHost(Action onFound, Action<string> onNotFound) =>
        World.Device.Http.Send(config.GetLoadBalancerURI(), response =>
        {
            if (response.Status == 0) onNotFound(NetworkConfig.UnreachableMessage);
            else if (Read<GameHostList>(response) is not { HostsByContinent.Count: > 0 } hostList) onNotFound(TextKeys.SERVER_IN_MAINTENANCE.Localize());
            else if (hostList.HostsByContinent.Count == 1) SelectHost(hostList.HostsByContinent.Values.First(), onFound);
            else CompareHosts(hostList, onFound);
        });

    /// <summary>Reads the JSON of a response; null if the request has failed or the response is invalid.</summary>
    internal static T? Read<T>(HttpResult response) where T : class
    {
        try
        {
            return response.IsSuccess ? Json.Read<T>(response.Text) : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"configuration: {error.Message}");
            return null;
        }
    }

    private void CompareHosts(GameHostList hostList, Action onFound)
    {
        _earliestResponseTime = null;
        _failedHosts = 0;
        foreach (var host in hostList.HostsByContinent.Values)
            World.Device.Http.Send(config.GetServerBalancerURI(host), response => OnHealthResponse(response, hostList, onFound));
    }

    private void OnHealthResponse(HttpResult response, GameHostList hostList, Action onFound)
    {
        var host = Read<ServerHealthResponse>(response)?.ServerAddress;
        if (string.IsNullOrWhiteSpace(host))
        {
            // If no host has responded, the caller decides whether to use the previous host.
            if (++_failedHosts == hostList.HostsByContinent.Count) onFound();
            return;
        }
        // All hosts were asked at the same time, so the earliest response is the fastest.
        var responseTime = World.Time.UnscaledNow - (hostList.IsMyContinent(host) ? SameContinentBonusSeconds : 0);
        if (responseTime >= _earliestResponseTime) return;
        _earliestResponseTime = responseTime;
        SelectHost(host, onFound);
    }

    private void SelectHost(string host, Action onFound)
    {
        config.HostName = host;
        onFound();
    }
}
