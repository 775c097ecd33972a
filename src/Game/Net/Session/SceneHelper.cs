namespace Eightfold;

/// <summary>Returns the player to the title screen.</summary>
public static class SceneHelper
{
    /// <summary>Disconnects and returns to the title screen, for example after a logout or at the start of a new day.</summary>
    public static void ReturnToTitle()
    {
        ConnectionHandler.LogsInAutomatically = false;
        NetworkController.Instance.ReconnectController.StopReconnect();
        NetworkController.Instance.DisconnectGracefully();
        SceneManager.Instance.LoadScene(SceneName.loadingMenu);
    }
}
