namespace Eightfold.Engine;

/// <summary>
/// Decides in each frame what its object does. It begins with the first frame, starts over in the frame after it was
/// through, and forgets where it was when it is switched off. A template writes the tasks inside its element; code
/// adds them before the first frame.
/// </summary>
public sealed class BehaviourTree : SceneComponent
{
    private bool _isRunning;
    private bool _isStopped;

    /// <summary>The task at the top; further ones are a mistake.</summary>
    [TakesChildren] public List<BehaviourTask> Tasks { get; } = [];

    /// <summary>Whoever it decides for runs it, when he is free to act.</summary>
    public bool IsDriven { get; set; }

    /// <summary>How the last run ended, or that it goes on.</summary>
    public BehaviourStatus Status => Tasks.Count == 0 ? BehaviourStatus.Inactive : Tasks[0].Status;

    protected internal override void OnFirstFrame()
    {
        if (Tasks.Count != 1) Log.Warning($"The behaviour of {Object.Path} has {Tasks.Count} tasks at its top, not one");
        foreach (var task in Tasks) task.Awake(this);
    }

    protected internal override void OnEveryFrame()
    {
        if (!IsDriven) Run();
    }

    public void Run()
    {
        if (Tasks.Count == 0 || Tasks[0].Tree == null) return;
        _isRunning = true;
        _isStopped = false;
        try
        {
            Tasks[0].Run();
        }
        catch
        {
            _isStopped = true;
            throw;
        }
        finally
        {
            _isRunning = false;
            if (_isStopped) Tasks[0].Interrupt();
        }
    }

    protected internal override void OnDeactivated()
    {
        // A task that switches its own object off comes to its end first.
        _isStopped = true;
        if (!_isRunning && Tasks.Count > 0) Tasks[0].Interrupt();
    }
}
