namespace Eightfold.Engine;

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad
{
    private readonly Action _build;
    private readonly Func<float>? _readiness;

    internal SceneLoad(string name, Action build, Func<float>? readiness) =>
        (Name, _build, _readiness) = (name, build, readiness);

    public string Name { get; }

    /// <summary>Progress of loading the required assets, 0 to 1. The old scene continues until this is 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Whether the scene is loaded.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Starts loading the assets early. May be called on another thread while the window opens.</summary>
    public void Prepare()
    {
        World.Painter.UpdateSpriteResolution();
        UpdateProgress();
    }

    internal bool UpdateProgress()
    {
        try
        {
            Progress = _readiness is null ? 1 : Math.Clamp(_readiness(), Progress, 1);
        }
        catch (Exception error)
        {
            // Starts the scene anyway, even if some assets are missing.
            Log.Error($"scene {Name}: {error}");
            Progress = 1;
        }
        return Progress >= 1;
    }

    internal void Build()
    {
        Log.Guard(_build, $"scene {Name}");
        IsDone = true;
    }
}
