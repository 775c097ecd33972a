namespace Eightfold;

public static class SceneHelper
{
    /// <summary>Leaves everything and begins anew: after a log-out, a kick or a new day.</summary>
    public static void ToSceneLoading()
    {
        ConnectionHandler.IsAutoReLogin = false;
        NetworkController.Instance.ReconnectController.StopReconnect();
        NetworkController.Instance.Leave();
        SceneManager.Instance.LoadScene(NameScene.loadingMenu);
    }
}
