namespace Eightfold;

/// <summary>Stands in the loading screen and leads on to the scene that was asked for.</summary>
public sealed class Loading : SceneComponent
{
    private static NameScene _sceneName;

    public static void SetSceneName(NameScene sceneName) => _sceneName = sceneName;

    protected override void OnFirstFrame()
    {
        // Nobody notices the pause here: what the old scene left behind goes at once.
        GC.Collect();
        World.Scenes.Load(_sceneName.ToString());
    }

    protected override void OnTeardown()
    {
        if (SceneManager.Instance != null) SceneManager.Instance.CurrentScene = _sceneName;
    }
}
