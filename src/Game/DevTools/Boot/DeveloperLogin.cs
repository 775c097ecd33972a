namespace Eightfold;

/// <summary>Brings a developers' scene to the whole account, without any screen on the way.</summary>
public sealed class DeveloperLogin : SceneComponent
{
    protected override void OnFirstFrame()
    {
        this.RegisterListener(EventID.OnHandshakeResult, (_, _) => NetworkController.ConnectionHandler!.LoginWithEncrypted());
        this.RegisterListener(EventID.Register, (_, code) => OnLogin((LogicCode)code!));
        this.RegisterListener(EventID.Login, (_, code) => OnLogin((LogicCode)code!));
        Object.Get<ServerConnector>()!.LoadRemoteConfig();
    }

    private static void OnLogin(LogicCode code)
    {
        if (code == LogicCode.SUCCESS) NetworkController.PlayerDataHandler!.GetPlayerData(Enum.GetValues<PlayerDataType>());
    }
}
