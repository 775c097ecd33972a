namespace Eightfold;

/// <summary>Stands in the loading screen and leads on to the scene that was asked for, once that can start at once.</summary>
public sealed class Loading : SceneComponent
{
    /// <summary>A screen that is gone before it was seen only flickers.</summary>
    private const float LeastSeconds = 1;

    private static NameScene _sceneName;

    /// <summary>Templates that the next scene makes as soon as it starts, without naming them itself.</summary>
    public static List<string> Ahead { get; } = [];

    /// <summary>0 to 1 of what the scene needs.</summary>
    public float Progress { get; private set; }

    public static void SetSceneName(NameScene sceneName) => _sceneName = sceneName;

    protected override void OnFirstFrame()
    {
        // Nobody notices the pause here: what the old scene left behind goes at once.
        GC.Collect();
        Start(LoadScene());
    }

    protected override void OnTeardown()
    {
        if (SceneManager.Instance != null) SceneManager.Instance.CurrentScene = _sceneName;
    }

    private IEnumerator<Wait> LoadScene()
    {
        var start = World.Time.RealNow;
        var scene = World.Assets.Template($"scenes/{_sceneName}");
        var (asked, ready) = (Ahead.Count, 0);
        foreach (var template in Ahead) LoadResourcesController.Instance.LoadAsync<Template>("", template, _ => ready++);
        Ahead.Clear();
        while (scene is { IsReady: false } || ready < asked)
        {
            Progress = ((scene?.Readiness ?? 1) + ready) / (1 + asked);
            yield return Wait.NextFrame;
        }
        Progress = 1;
        yield return Wait.RealSeconds(LeastSeconds - (float)(World.Time.RealNow - start));
        Curtain.Fall(() => World.Scenes.Load(_sceneName.ToString()));
    }
}
