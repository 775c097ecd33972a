namespace Eightfold;

/// <summary>Changes between scenes, and stores which screen the hub opens after a battle.</summary>
public sealed class SceneManager : SingletonMonoDontDestroy<SceneManager>
{
    /// <summary>The available scenes and their music.</summary>
    public Dictionary<SceneName, SoundClip?> Scenes { get; } = [];

    /// <summary>The scene shown now: while one is loading, the loading screen.</summary>
    public SceneName CurrentScene { get; set; }

    /// <summary>The scene before the last change.</summary>
    public SceneName LastScene { get; private set; }

    /// <summary>Screen that the hub opens at its next start.</summary>
    public HubRequest EventChangeScene { get; set; }

    /// <summary>Parameter for the screen that the hub opens, such as a hero's id.</summary>
    public object? DataChangeScene { get; set; }

    public DifficultyLevel TowerDifficultLevel { get; set; }

    /// <summary>Changes to a scene, and stops all routines of the <see cref="GameManager"/>.</summary>
    /// <param name="syncScene">Whether to load the scene's assets in the loading scene first.</param>
    public void LoadScene(SceneName nameScene, bool syncScene = true)
    {
        LastScene = CurrentScene;
        if (!Scenes.TryGetValue(nameScene, out var music)) return;
        GameManager.Instance.StopRoutines();
        SoundManager.BgmAudio = music;
        if (syncScene)
        {
            LoadingScreen.SetSceneName(nameScene);
            CurrentScene = nameScene = SceneName.loadingScene;
        }
        World.Scenes.Load(nameScene.ToString());
    }
}
