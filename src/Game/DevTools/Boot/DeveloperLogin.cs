namespace Eightfold;

/// <summary>Brings a developers' scene to the whole account, without any screen on the way.</summary>
public sealed class DeveloperLogin : SceneComponent
{
    /// <summary>Begins once the account is there; none for staying.</summary>
    public string Next { get; set; } = "";

    protected override void OnFirstFrame()
    {
        SessionSignals.OnHandshakeResult.Listen(this, () => NetworkController.ConnectionHandler!.LoginWithEncrypted());
        SessionSignals.Register.Listen(this, OnLogin);
        SessionSignals.Login.Listen(this, OnLogin);
        AccountSignals.GetDataPlayer.Listen(this, GoOn);
        Object.Get<ServerConnector>()!.LoadRemoteConfig();
    }

    private void GoOn()
    {
        if (Next.Length > 0) World.Scenes.Load(Next);
    }

    private static void OnLogin(LogicCode code)
    {
        if (code == LogicCode.SUCCESS) AccountDataHandler.GetPlayerData(Enum.GetValues<PlayerDataType>());
    }
}
