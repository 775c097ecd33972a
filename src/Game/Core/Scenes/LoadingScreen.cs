namespace Eightfold;

/// <summary>
/// Controls the loading scene: loads the requested scene's assets, then starts that scene. The loading screen is shown
/// only if this takes a while.
/// </summary>
public sealed class LoadingScreen : SceneComponent
{
    /// <summary>Minimum time for which the loading screen is visible, to avoid flicker.</summary>
    private const float MinVisibleSeconds = 1;

    /// <summary>Maximum time with a black window before the loading screen appears.</summary>
    private const float MaxBlackSeconds = 0.25f;

    private static SceneName _sceneName;

    /// <summary>Templates that the next scene needs at its start but doesn't reference itself.</summary>
    public static List<string> AdditionalTemplates { get; } = [];

    /// <summary>Loading progress, from 0 to 1.</summary>
    public static float Progress { get; private set; }

    /// <summary>Template of the loading screen's content. It is separate from the loading scene, so that the scene starts sooner.</summary>
    private static Template ContentTemplate => World.Assets.Template("ui/menu/loading")!;

    public static void SetSceneName(SceneName sceneName) => _sceneName = sceneName;

    /// <summary>Runs preparations for a later scene, one per frame to keep the frame rate.</summary>
    public static void RunInBackground(params IEnumerable<Action> actions)
    {
        SceneManager.Instance.Start(DoAll([.. actions]));

        static IEnumerator<Wait> DoAll(List<Action> actions)
        {
            foreach (var action in actions)
            {
                yield return Wait.NextFrame;
                action();
            }
            yield return Wait.For(() => World.Assets.Atlas.IsComplete);
            // In the hub, the player would notice it, and the loading scene makes one anyway.
            if (SceneManager.Instance.CurrentScene != SceneName.SceneDemo) CollectGarbage();
        }
    }

    /// <summary>Returns one action per template that reads it and rasterises its textures.</summary>
    public static IEnumerable<Action> GetLoadActions(params IEnumerable<string> templates) =>
        templates.Select<string, Action>(template => () => _ = World.Assets.Template(template)?.IsReady);

    protected override void OnFirstFrame()
    {
        // A garbage collection isn't noticeable here. After the title screen, none is needed: RunInBackground has already made one there.
        if (SceneManager.Instance.LastScene != SceneName.loadingMenu) CollectGarbage();
        Start(LoadScene());
    }

    protected override void OnTeardown()
    {
        if (SceneManager.Instance != null) SceneManager.Instance.CurrentScene = _sceneName;
    }

    /// <summary>Returns the memory used for loading to the system, which the runtime would otherwise keep.</summary>
    private static void CollectGarbage() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    private IEnumerator<Wait> LoadScene()
    {
        var start = World.Time.WallNow;
        var scene = World.Assets.Template($"scenes/{_sceneName}");
        if (scene is null or { IsBroken: true })
        {
            // The scene's file is damaged. Returns to the previous scene.
            AppSignals.SceneLoadFailed.Post();
            _sceneName = SceneManager.Instance.LastScene;
            scene = World.Assets.Template($"scenes/{_sceneName}");
        }
        var (requestedCount, readyCount) = (AdditionalTemplates.Count, 0);
        foreach (var template in AdditionalTemplates) SceneAssetCache.Instance.LoadAsync<Template>("", template, _ => readyCount++);
        AdditionalTemplates.Clear();
        var isVisible = false;
        while (scene is { IsReady: false } || readyCount < requestedCount)
        {
            Progress = ((scene?.LoadedFraction ?? 1) + readyCount) / (1 + requestedCount);
            if (!isVisible && World.Time.WallNow - start > MaxBlackSeconds && ContentTemplate.IsReady)
            {
                (isVisible, start) = (true, World.Time.WallNow);
                ContentTemplate.Create();
            }
            yield return Wait.NextFrame;
        }
        Progress = 1;
        if (isVisible) yield return Wait.RealSeconds(MinVisibleSeconds - (float)(World.Time.WallNow - start));
        SceneFade.ChangeScene(() => World.Scenes.Load(_sceneName.ToString()), isBlack: !isVisible);
    }
}
