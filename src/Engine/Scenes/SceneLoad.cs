namespace Eightfold.Engine;

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad
{
    private readonly Action _build;
    private readonly Func<float>? _readiness;

    internal SceneLoad(string name, Action build, Func<float>? readiness) =>
        (Name, _build, _readiness) = (name, build, readiness);

    public string Name { get; }

    /// <summary>0 to 1 of what the scene needs; the old one runs on until it is 1.</summary>
    public float Progress { get; private set; }

    /// <summary>The scene is there.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Reads already now what the scene needs: another thread can do that while the window opens.</summary>
    public void Prepare()
    {
        World.Painter.SetSharpness();
        IsReady();
    }

    internal bool IsReady()
    {
        try
        {
            Progress = _readiness is null ? 1 : Math.Clamp(_readiness(), Progress, 1);
        }
        catch (Exception error)
        {
            // Better a scene that lacks something than none.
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
