namespace Eightfold;

/// <summary>Singleton component of the current scene. Created if the scene doesn't contain one.</summary>
public abstract class SceneSingleton<T> : SceneComponent where T : SceneSingleton<T>, new()
{
    private static T? _instance;

    /// <summary>Never null.</summary>
    public static T Instance
    {
        get
        {
            if (_instance == null) _instance = World.Scenes.Find<T>();
            if (_instance == null) _instance = new SceneObject(typeof(T).Name).Add<T>();
            return _instance;
        }
    }

    /// <summary>Whether <see cref="Instance"/> would have to search for the component or create it.</summary>
    public static bool IsNull => _instance == null;

    protected override void OnCreated()
    {
        if (_instance != null && _instance != this)
        {
            Log.Info($"An instance of {typeof(T).Name} already exist : <{_instance.Name}>, So destroy this instance : <{Name}>!!");
            Object.Destroy();
            return;
        }
        _instance = (T)this;
    }
}
