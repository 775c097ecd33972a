using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Asks for the environments that there are, and keeps the chosen one.</summary>
public sealed class RemoteConfigHandler(NetworkConfig config)
{
    private RemoteDataSnapshot? _remoteData;

    /// <summary>Chosen for the whole run, through reconnects and returns to the start.</summary>
    public static RemoteServerType? CurrentServer { get; private set; }

    /// <summary>This is where the game is made and tried out.</summary>
    public static bool IsForDevelopers => CurrentServer is RemoteServerType.Develop or RemoteServerType.Sandbox;

    public RemoteServerType? DefaultServer => _remoteData?.DefaultServer;

    public List<ServerInfo> ServerList => _remoteData?.ServerList ?? [];

    /// <summary>Tries the key with the version, then as the build wants it, then bare. When nothing helps, the player is asked to retry.</summary>
    public void GetRemoteData(Action<RemoteDataSnapshot> callback)
    {
        var version = Edition.LoadVersionConfig();
        var withVersion = $"{version.RemoteKey}-{UtilityGame.GetVersion()}";
        Ask([withVersion, version.RemoteAppendVersion ? withVersion : version.RemoteKey, version.RemoteKey], callback);
    }

    /// <summary>Takes over what was found; the first time, its default environment is chosen.</summary>
    public void SetServer(RemoteDataSnapshot snapshot)
    {
        _remoteData = snapshot;
        SetServer(CurrentServer ?? snapshot.DefaultServer);
    }

    public void SetServer(RemoteServerType server)
    {
        CurrentServer = server;
        if (ServerList.Find(info => info.Server == server) is { } found) config.Server = found;
    }

    private void Ask(string[] keys, Action<RemoteDataSnapshot> callback)
    {
        SessionSignals.FindServer.Post();
        World.Device.Http.Send(config.GetRemoteConfigURI(keys[0]), answer =>
        {
            if (answer.Status == 0) SessionSignals.Stuck.Post(new(NetworkConfig.WhyUnreachable, () => Ask(keys, callback)));
            else if (Read(answer) is { ServerList.Count: > 0 } snapshot) callback(snapshot);
            else if (keys.Length > 1) Ask(keys[1..], callback);
            else SessionSignals.Stuck.Post(new(Keys.SERVER_MAINTAIN.Localize(), () => Ask(keys, callback)));
        });
    }

    private static RemoteDataSnapshot? Read(HttpResult answer) => HttpHandler.Read<RemoteDataSnapshot>(answer);
}
