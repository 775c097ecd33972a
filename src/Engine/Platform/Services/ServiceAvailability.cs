namespace Eightfold.Engine;

/// <summary>Checks whether the platform services are available, and repairs them if it can.</summary>
public interface IServiceCheck
{
    /// <summary>Calls <paramref name="done"/> on the main thread with the error, or null if all is well.</summary>
    void CheckAndFixDependencies(Action<string?> done);
}

/// <summary>Delays actions until the platform services are available. After a failure, the next action checks them again.</summary>
public sealed class ServiceAvailability(DeviceServices services)
{
    private readonly List<Action> _waiting = [];
    private bool _isChecking;
    private bool _isReady;

    /// <summary>Runs the action immediately, or as soon as the services are available.</summary>
    public void RunWhenReady(Action action)
    {
        if (_isReady)
        {
            action();
            return;
        }
        _waiting.Add(action);
        if (_isChecking) return;
        _isChecking = true;
        services.AvailabilityCheck.CheckAndFixDependencies(OnChecked);
    }

    private void OnChecked(string? error)
    {
        _isChecking = false;
        if (error is not null)
        {
            Log.Error($"Could not resolve all Firebase dependencies: {error}");
            return;
        }
        _isReady = true;
        var waiting = _waiting.ToArray();
        _waiting.Clear();
        foreach (var action in waiting) Log.Guard(action, "start of a service");
    }
}
