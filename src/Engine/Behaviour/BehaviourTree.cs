namespace Eightfold.Engine;

/// <summary>
/// Behaviour tree that decides in each frame what its object does. It starts with the first frame, restarts in the
/// frame after it has finished, and is reset when it's deactivated. In an XML template, the root task is a child
/// element of the tree. Code has to add it before the first frame.
/// </summary>
public sealed class BehaviourTree : SceneComponent
{
    private bool _isRunning;
    private bool _isInterruptPending;

    /// <summary>Contains the root task, and nothing else. It's a list because templates add child elements to lists.</summary>
    [TakesChildren] public List<BehaviourTask> Tasks { get; } = [];

    /// <summary>Whether other code calls <see cref="Run"/>, instead of the tree itself in each frame.</summary>
    public bool RunsManually { get; set; }

    /// <summary>Result of the last run, or <see cref="BehaviourStatus.Running"/>.</summary>
    public BehaviourStatus Status => Tasks.Count == 0 ? BehaviourStatus.Inactive : Tasks[0].Status;

    protected internal override void OnFirstFrame()
    {
        if (Tasks.Count != 1) Log.Warning($"the behaviour tree of {Object.Path} has {Tasks.Count} root tasks instead of one");
        foreach (var task in Tasks) task.Awake(this);
    }

    protected internal override void OnEveryFrame()
    {
        if (!RunsManually) Run();
    }

    public void Run()
    {
        if (Tasks.Count == 0 || Tasks[0].Tree == null) return;
        _isRunning = true;
        _isInterruptPending = false;
        try
        {
            Tasks[0].Run();
        }
        catch
        {
            _isInterruptPending = true;
            throw;
        }
        finally
        {
            _isRunning = false;
            if (_isInterruptPending) Tasks[0].Interrupt();
        }
    }

    protected internal override void OnDeactivated()
    {
        // If a task deactivates its own object, Run interrupts the tree after the task's update.
        _isInterruptPending = true;
        if (!_isRunning && Tasks.Count > 0) Tasks[0].Interrupt();
    }
}
