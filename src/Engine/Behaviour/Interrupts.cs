namespace Eightfold.Engine;

/// <summary>Runs its task until code, or a <see cref="PerformInterruptTask"/> elsewhere in the tree, interrupts it.</summary>
public sealed class InterruptibleTask : DecoratorTask
{
    private BehaviourStatus _interruptStatus;

    /// <summary>Name by which a <see cref="PerformInterruptTask"/> refers to this task.</summary>
    public string Name { get; set; } = "";

    internal override bool IsCondition => false;

    /// <summary>Interrupts the task at its next update, with this result.</summary>
    public void RequestInterrupt(bool succeeds = false)
    {
        if (Status == BehaviourStatus.Running) _interruptStatus = succeeds ? BehaviourStatus.Success : BehaviourStatus.Failure;
    }

    protected internal override void OnStart() => _interruptStatus = BehaviourStatus.Inactive;

    protected internal override BehaviourStatus OnUpdate()
    {
        if (_interruptStatus != BehaviourStatus.Inactive) return _interruptStatus;
        var status = Task.Run();
        return _interruptStatus == BehaviourStatus.Inactive ? status : _interruptStatus;
    }
}

/// <summary>Interrupts every <see cref="InterruptibleTask"/> of the tree that has the same name as this task.</summary>
public sealed class PerformInterruptTask : BehaviourAction
{
    private readonly List<InterruptibleTask> _interruptibleTasks = [];

    public string Name { get; set; } = "";

    /// <summary>Whether the interrupted tasks return success. Otherwise they return failure.</summary>
    public bool InterruptedTasksSucceed { get; set; }

    protected internal override void OnAwake()
    {
        foreach (var task in Tree.Tasks) CollectInterrupts(task);
        if (_interruptibleTasks.Count == 0) Log.Warning($"the behaviour tree of {Object.Path} has no interrupt \"{Name}\"");
    }

    protected internal override BehaviourStatus OnUpdate()
    {
        foreach (var interrupt in _interruptibleTasks) interrupt.RequestInterrupt(InterruptedTasksSucceed);
        return BehaviourStatus.Success;
    }

    private void CollectInterrupts(BehaviourTask task)
    {
        if (task is InterruptibleTask interrupt && interrupt.Name == Name) _interruptibleTasks.Add(interrupt);
        if (task is not ParentTask parent) return;
        foreach (var child in parent.Tasks) CollectInterrupts(child);
    }
}
