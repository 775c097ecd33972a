namespace Eightfold;

/// <summary>
/// A service for the whole run, made from its template "Managers/" + class name when first asked for. A copy that
/// stands in a scene serves while that scene lives.
/// </summary>
public abstract class SingletonMonoDontDestroy<T> : SceneComponent where T : SingletonMonoDontDestroy<T>
{
    private static T? _instance;

    /// <summary>Equals null only while the program ends: who may be called then asks first.</summary>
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
        var copy = World.Assets.Template("Managers/" + typeof(T).Name)?.Create();
        if (copy == null) return null;
        copy.Name = "(singleton) " + typeof(T).Name;
        copy.PersistAcrossScenes();
        return copy.Get<T>();
    }
}
