namespace Eightfold.Engine;

/// <summary>Finds out whether the services of the device can be used, and mends them where it can.</summary>
public interface IServiceCheck
{
    /// <summary><paramref name="done"/> learns on the main thread what is wrong; null for nothing.</summary>
    void CheckAndFixDependencies(Action<string?> done);
}

/// <summary>Lets whoever needs the services of the device wait until they are there. After a failure the next one asks anew.</summary>
public sealed class ServiceStart(DeviceServices services)
{
    private readonly List<Action> _waiting = [];
    private bool _isAsking;
    private bool _isReady;

    /// <summary>Does it at once, or as soon as all is there.</summary>
    public void WhenReady(Action action)
    {
        if (_isReady)
        {
            action();
            return;
        }
        _waiting.Add(action);
        if (_isAsking) return;
        _isAsking = true;
        services.Check.CheckAndFixDependencies(Answer);
    }

    private void Answer(string? trouble)
    {
        _isAsking = false;
        if (trouble is not null)
        {
            Log.Error($"Could not resolve all Firebase dependencies: {trouble}");
            return;
        }
        _isReady = true;
        var waiting = _waiting.ToArray();
        _waiting.Clear();
        foreach (var action in waiting) Log.Guard(action, "start of a service");
    }
}
