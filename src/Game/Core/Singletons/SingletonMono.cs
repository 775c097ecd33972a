namespace Eightfold;

/// <summary>Singleton component of the current scene. It is searched in the scene, and created if there is none.</summary>
public abstract class SingletonMono<T> : SceneComponent where T : SingletonMono<T>, new()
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

    /// <summary>Whether there is no known instance yet. Doesn't create one.</summary>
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
