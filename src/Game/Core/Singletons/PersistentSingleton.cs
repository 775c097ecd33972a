namespace Eightfold;

/// <summary>
/// Singleton component that persists across scenes, created at the first access from the template "Managers/" + class
/// name. An instance that is part of a scene is used as long as the scene exists.
/// </summary>
public abstract class PersistentSingleton<T> : SceneComponent where T : PersistentSingleton<T>
{
    private static T? _instance;

    /// <summary>Null only while the program quits. Code that can run at that time has to check for it.</summary>
    public static T Instance
    {
        get
        {
            if (_instance != null) return _instance;
            if (World.IsQuitting) return null!;
            _instance = World.Scenes.Find<T>();
            if (_instance == null) _instance = Make();
            return _instance!;
        }
    }

    private static T? Make()
    {
        var instance = World.Assets.Template("Managers/" + typeof(T).Name)?.Create();
        if (instance == null) return null;
        instance.Name = "(singleton) " + typeof(T).Name;
        instance.PersistAcrossScenes();
        return instance.Get<T>();
    }
}
