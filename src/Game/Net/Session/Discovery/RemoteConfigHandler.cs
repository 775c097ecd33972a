using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Loads the available server environments and stores the selected one.</summary>
public sealed class RemoteConfigHandler(NetworkConfig config)
{
    private ServerEnvironmentList? _remoteData;

    /// <summary>Selected environment. Stays the same until the program ends, even if the player reconnects or returns to the title screen.</summary>
    public static EnvironmentType? CurrentServer { get; private set; }

    /// <summary>Whether a development environment is selected.</summary>
    public static bool IsDevelopmentServer => CurrentServer is EnvironmentType.Develop or EnvironmentType.Sandbox;

    public EnvironmentType? DefaultServer => _remoteData?.DefaultEnvironment;

    public List<ServerInfo> ServerList => _remoteData?.ServerList ?? [];

    /// <summary>
    /// Loads the remote configuration. Tries the key with the version number, then as configured in the build, then
    /// without the version. If all fail, the player is asked to retry.
    /// </summary>
    public void LoadEnvironments(Action<ServerEnvironmentList> callback)
    {
        var version = Edition.GetConfig();
        var withVersion = $"{version.RemoteConfigKey}-{UtilityGame.GetVersion()}";
        TryKeys([withVersion, version.AppendsVersionToKey ? withVersion : version.RemoteConfigKey, version.RemoteConfigKey], callback);
    }

    /// <summary>Stores the loaded environments, and selects one: the same as before, or at first the default one.</summary>
    public void SetServer(ServerEnvironmentList snapshot)
    {
        _remoteData = snapshot;
        SetServer(CurrentServer ?? snapshot.DefaultEnvironment);
    }

    public void SetServer(EnvironmentType server)
    {
        CurrentServer = server;
        if (ServerList.Find(info => info.Server == server) is { } found) config.Environment = found;
    }

    private void TryKeys(string[] keys, Action<ServerEnvironmentList> callback)
    {
        SessionSignals.SearchingHost.Post();
        World.Device.Http.Send(config.GetRemoteConfigURI(keys[0]), response =>
        {
            if (response.Status == 0) SessionSignals.ConnectionFailed.Post(new(NetworkConfig.UnreachableMessage, () => TryKeys(keys, callback)));
            else if (Read(response) is { ServerList.Count: > 0 } snapshot) callback(snapshot);
            else if (keys.Length > 1) TryKeys(keys[1..], callback);
            else SessionSignals.ConnectionFailed.Post(new(Keys.SERVER_IN_MAINTENANCE.Localize(), () => TryKeys(keys, callback)));
        });
    }

    private static ServerEnvironmentList? Read(HttpResult response) => GameHostFinder.Read<ServerEnvironmentList>(response);
}
