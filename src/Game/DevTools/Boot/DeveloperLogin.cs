namespace Eightfold;

/// <summary>Connects, logs in and loads the whole account, for developer scenes without a login screen.</summary>
public sealed class DeveloperLogin : SceneComponent
{
    /// <summary>Scene to load after the account; empty to stay in this one.</summary>
    public string NextScene { get; set; } = "";

    protected override void OnFirstFrame()
    {
        SessionSignals.OnHandshakeResult.Listen(this, () => NetworkController.ConnectionHandler!.LoginWithEncrypted());
        SessionSignals.Register.Listen(this, OnLogin);
        SessionSignals.Login.Listen(this, OnLogin);
        AccountSignals.GetDataPlayer.Listen(this, LoadNextScene);
        Object.Get<ServerConnector>()!.LoadRemoteConfig();
    }

    private void LoadNextScene()
    {
        if (NextScene.Length > 0) World.Scenes.Load(NextScene);
    }

    private static void OnLogin(LogicCode code)
    {
        if (code == LogicCode.SUCCESS) AccountDataHandler.GetPlayerData(Enum.GetValues<PlayerDataType>());
    }
}
