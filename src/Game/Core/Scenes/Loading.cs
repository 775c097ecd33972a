namespace Eightfold;

/// <summary>
/// Controls the loading scene: loads the requested scene's assets, then starts that scene. The loading screen is shown
/// only if this takes a while.
/// </summary>
public sealed class Loading : SceneComponent
{
    /// <summary>Minimum time for which the loading screen is visible, to avoid flicker.</summary>
    private const float LeastSeconds = 1;

    /// <summary>Maximum time with a black window before the loading screen appears.</summary>
    private const float MostSecondsOfDark = 0.25f;

    private static NameScene _sceneName;

    /// <summary>Templates that the next scene needs at its start but doesn't reference itself.</summary>
    public static List<string> Ahead { get; } = [];

    /// <summary>Loading progress, from 0 to 1.</summary>
    public static float Progress { get; private set; }

    /// <summary>Template of the loading screen's content. It isn't part of the loading scene, which would then start later.</summary>
    private static Template View => World.Assets.Template("ui/menu/loading")!;

    public static void SetSceneName(NameScene sceneName) => _sceneName = sceneName;

    /// <summary>Runs preparations for a later scene, one per frame to keep the frame rate.</summary>
    public static void Prepare(params IEnumerable<Action> work)
    {
        SceneManager.Instance.Start(DoAll([.. work]));

        static IEnumerator<Wait> DoAll(List<Action> work)
        {
            foreach (var piece in work)
            {
                yield return Wait.NextFrame;
                piece();
            }
            yield return Wait.For(() => World.Assets.Atlas.IsComplete);
            TidyUp();
        }
    }

    /// <summary>Returns one action per template that reads it and rasterises its textures.</summary>
    public static IEnumerable<Action> Reading(params IEnumerable<string> templates) =>
        templates.Select<string, Action>(template => () => _ = World.Assets.Template(template)?.IsReady);

    protected override void OnFirstFrame()
    {
        // A garbage collection isn't noticeable here. After the title screen, which is small, it has already been done.
        if (SceneManager.Instance.LastScene != NameScene.loadingMenu) TidyUp();
        Start(LoadScene());
    }

    protected override void OnTeardown()
    {
        if (SceneManager.Instance != null) SceneManager.Instance.CurrentScene = _sceneName;
    }

    /// <summary>Returns the memory used for loading to the system, which the runtime would otherwise keep.</summary>
    private static void TidyUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    private IEnumerator<Wait> LoadScene()
    {
        var start = World.Time.WallNow;
        var scene = World.Assets.Template($"scenes/{_sceneName}");
        if (scene is null or { IsBroken: true })
        {
            // The scene's file is damaged. Returns to the previous scene.
            AppSignals.NoWayIn.Post();
            _sceneName = SceneManager.Instance.LastScene;
            scene = World.Assets.Template($"scenes/{_sceneName}");
        }
        var (asked, ready) = (Ahead.Count, 0);
        foreach (var template in Ahead) LoadResourcesController.Instance.LoadAsync<Template>("", template, _ => ready++);
        Ahead.Clear();
        var isSeen = false;
        while (scene is { IsReady: false } || ready < asked)
        {
            Progress = ((scene?.LoadedFraction ?? 1) + ready) / (1 + asked);
            if (!isSeen && World.Time.WallNow - start > MostSecondsOfDark && View.IsReady)
            {
                (isSeen, start) = (true, World.Time.WallNow);
                View.Create();
            }
            yield return Wait.NextFrame;
        }
        Progress = 1;
        if (isSeen) yield return Wait.RealSeconds(LeastSeconds - (float)(World.Time.WallNow - start));
        Curtain.Fall(() => World.Scenes.Load(_sceneName.ToString()), isDark: !isSeen);
    }
}
