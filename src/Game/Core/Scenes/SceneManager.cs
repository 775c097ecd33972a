namespace Eightfold;

/// <summary>
/// Leads from scene to scene, and remembers what the hub is to open when the player comes back from a battle.
/// </summary>
public sealed class SceneManager : SingletonMonoDontDestroy<SceneManager>
{
    /// <summary>The scenes that can be entered, with their music.</summary>
    public Dictionary<NameScene, SoundClip?> Scenes { get; } = [];

    /// <summary>The scene shown now: while one is loading, the loading screen.</summary>
    public NameScene CurrentScene { get; set; }

    /// <summary>The scene before the last change.</summary>
    public NameScene LastScene { get; private set; }

    /// <summary>What the hub opens when it starts next.</summary>
    public TypeEventScene EventChangeScene { get; set; }

    /// <summary>What belongs to it, a hero's id for example.</summary>
    public object? DataChangeScene { get; set; }

    public DifficultLevel TowerDifficultLevel { get; set; }

    /// <summary>Changes over to a scene. What runs on the game manager ends with the old one.</summary>
    /// <param name="syncScene">Shows the loading screen on the way.</param>
    public void LoadScene(NameScene nameScene, bool syncScene = true)
    {
        LastScene = CurrentScene;
        if (!Scenes.TryGetValue(nameScene, out var music)) return;
        GameManager.Instance.StopRoutines();
        SoundManager.BgmAudio = music;
        if (syncScene)
        {
            Loading.SetSceneName(nameScene);
            CurrentScene = nameScene = NameScene.loadingScene;
        }
        World.Scenes.Load(nameScene.ToString());
    }
}
