namespace Eightfold;

/// <summary>
/// Stands in the loading screen and leads on to the scene that was asked for, once that can start at once. Where that is
/// so already, the screen stays dark.
/// </summary>
public sealed class Loading : SceneComponent
{
    /// <summary>A screen that is gone before it was seen only flickers.</summary>
    private const float LeastSeconds = 1;

    /// <summary>So long the dark may last without anything to look at.</summary>
    private const float MostSecondsOfDark = 0.25f;

    private static NameScene _sceneName;

    /// <summary>Templates that the next scene makes as soon as it starts, without naming them itself.</summary>
    public static List<string> Ahead { get; } = [];

    /// <summary>0 to 1 of what the scene needs.</summary>
    public static float Progress { get; private set; }

    /// <summary>What there is to look at. Named here, it would have to be ready before the screen could get dark.</summary>
    private static Template View => World.Assets.Template("ui/menu/loading")!;

    public static void SetSceneName(NameScene sceneName) => _sceneName = sceneName;

    /// <summary>Does work before anybody waits for it: a piece a frame, so that nobody notices.</summary>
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

    /// <summary>Has templates read, and what they show painted, a piece of work each.</summary>
    public static IEnumerable<Action> Reading(params IEnumerable<string> templates) =>
        templates.Select<string, Action>(template => () => _ = World.Assets.Template(template)?.IsReady);

    protected override void OnFirstFrame()
    {
        // Nobody notices the pause here: what the old scene left behind goes at once. The title is small, and tidied up already.
        if (SceneManager.Instance.LastScene != NameScene.loadingMenu) TidyUp();
        Start(LoadScene());
    }

    protected override void OnTeardown()
    {
        if (SceneManager.Instance != null) SceneManager.Instance.CurrentScene = _sceneName;
    }

    /// <summary>Gives back what reading took; by itself, the program would keep it for later.</summary>
    private static void TidyUp() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);

    private IEnumerator<Wait> LoadScene()
    {
        var start = World.Time.WallNow;
        var scene = World.Assets.Template($"scenes/{_sceneName}");
        if (scene is null or { IsBroken: true })
        {
            // Its file is damaged: rather back than into the dark.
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
