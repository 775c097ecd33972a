namespace Eightfold;

/// <summary>Connects, logs in and loads the whole account, for developer scenes without a login screen.</summary>
public sealed class DeveloperLogin : SceneComponent
{
    /// <summary>Scene to load after the account; empty to stay in this one.</summary>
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
