namespace Eightfold;

/// <summary>Changes between scenes, and stores which screen the hub opens after a battle.</summary>
public sealed class SceneManager : PersistentSingleton<SceneManager>
{
    /// <summary>The available scenes and their music.</summary>
    public Dictionary<SceneName, SoundClip?> Scenes { get; } = [];

    /// <summary>The scene shown now: while one is loading, the loading screen.</summary>
    public SceneName CurrentScene { get; set; }

    /// <summary>The scene before the last change.</summary>
    public SceneName LastScene { get; private set; }

    /// <summary>Screen that the hub opens at its next start.</summary>
    public HubRequest PendingHubScreen { get; set; }

    /// <summary>Parameter for the screen that the hub opens, such as a hero's id.</summary>
    public object? PendingHubParameter { get; set; }

    public DifficultyLevel PendingTowerDifficulty { get; set; }

    /// <summary>Changes to a scene, and stops all routines of the <see cref="GameManager"/>.</summary>
    /// <param name="usesLoadingScene">Whether to load the scene's assets in the loading scene first.</param>
    public void LoadScene(SceneName scene, bool usesLoadingScene = true)
    {
        LastScene = CurrentScene;
        if (!Scenes.TryGetValue(scene, out var music)) return;
        GameManager.Instance.StopRoutines();
        SoundManager.SceneMusic = music;
        if (usesLoadingScene)
        {
            LoadingScreen.SetSceneName(scene);
            CurrentScene = scene = SceneName.loadingScene;
        }
        World.Scenes.Load(scene.ToString());
    }
}
