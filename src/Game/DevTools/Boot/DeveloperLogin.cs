namespace Eightfold;

/// <summary>Connects, logs in and loads the whole account, for developer scenes without a login screen.</summary>
public sealed class DeveloperLogin : SceneComponent
{
    /// <summary>Scene to load after the account; empty to stay in this one.</summary>
    public string NextScene { get; set; } = "";

    protected override void OnFirstFrame()
    {
        SessionSignals.HandshakeAnswered.Listen(this, () => NetworkController.ConnectionHandler!.LogInOrRegister());
        SessionSignals.RegistrationAnswered.Listen(this, OnLogin);
        SessionSignals.LoginAnswered.Listen(this, OnLogin);
        AccountSignals.PartsRequestAnswered.Listen(this, LoadNextScene);
        Object.Get<ServerConnector>()!.LoadEnvironmentsAndConnect();
    }

    private void LoadNextScene()
    {
        if (NextScene.Length > 0) World.Scenes.Load(NextScene);
    }

    private static void OnLogin(LogicCode code)
    {
        if (code == LogicCode.SUCCESS) AccountDataHandler.RequestParts(Enum.GetValues<PlayerDataType>());
    }
}
