namespace Eightfold;

/// <summary>Loads the available server environments and stores the selected one.</summary>
public sealed class RemoteConfigHandler(NetworkConfig config)
{
    private ServerEnvironmentList? _environments;

    /// <summary>Selected environment. Stays the same until the program ends, even if the player reconnects or returns to the title screen.</summary>
    public static EnvironmentType? CurrentEnvironment { get; private set; }

    /// <summary>Whether a development environment is selected.</summary>
    public static bool IsDevelopmentEnvironment => CurrentEnvironment is EnvironmentType.Develop or EnvironmentType.Sandbox;

    public EnvironmentType? DefaultEnvironment => _environments?.DefaultEnvironment;

    public List<ServerEnvironment> Environments => _environments?.Environments ?? [];

    /// <summary>
    /// Loads the remote configuration. Tries the key with the version number, then as configured in the build, then
    /// without the version. If all fail, the player is asked to retry.
    /// </summary>
    public void LoadEnvironments(Action<ServerEnvironmentList> callback)
    {
        var edition = Edition.GetConfig();
        var withVersion = $"{edition.RemoteConfigKey}-{UtilityGame.GetVersion()}";
        TryKeys([withVersion, edition.AppendsVersionToKey ? withVersion : edition.RemoteConfigKey, edition.RemoteConfigKey], callback);
    }

    /// <summary>Stores the loaded environments, and selects one: the same as before, or at first the default one.</summary>
    public void SetEnvironments(ServerEnvironmentList environments)
    {
        _environments = environments;
        SetEnvironment(CurrentEnvironment ?? environments.DefaultEnvironment);
    }

    public void SetEnvironment(EnvironmentType environment)
    {
        CurrentEnvironment = environment;
        if (Environments.Find(info => info.Environment == environment) is { } found) config.Environment = found;
    }

    private void TryKeys(string[] keys, Action<ServerEnvironmentList> callback)
    {
        SessionSignals.SearchingHost.Post();
        World.Device.Http.Send(config.GetRemoteConfigURI(keys[0]), response =>
        {
            if (response.Status == 0) SessionSignals.ConnectionFailed.Post(new(NetworkConfig.UnreachableMessage, () => TryKeys(keys, callback)));
            else if (Read(response) is { Environments.Count: > 0 } environments) callback(environments);
            else if (keys.Length > 1) TryKeys(keys[1..], callback);
            else SessionSignals.ConnectionFailed.Post(new(TextKeys.SERVER_IN_MAINTENANCE.Localize(), () => TryKeys(keys, callback)));
        });
    }

    private static ServerEnvironmentList? Read(HttpResult response) => GameHostFinder.Read<ServerEnvironmentList>(response);
}
