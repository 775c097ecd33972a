namespace Eightfold.Engine;

/// <summary>Runs its task until somebody, code or a <see cref="PerformInterruptTask"/> elsewhere in the tree, ends it early.</summary>
public sealed class InterruptTask : DecoratorTask
{
    private BehaviourStatus _ending;

    /// <summary>By which <see cref="PerformInterruptTask"/> finds it.</summary>
    public string Name { get; set; } = "";

    internal override bool IsQuestion => false;

    /// <summary>Ends its task when its turn comes, with this as the answer.</summary>
    public void End(bool succeeds = false)
    {
        if (Status == BehaviourStatus.Running) _ending = succeeds ? BehaviourStatus.Success : BehaviourStatus.Failure;
    }

    protected internal override void OnStart() => _ending = BehaviourStatus.Inactive;

    protected internal override BehaviourStatus OnUpdate()
    {
        if (_ending != BehaviourStatus.Inactive) return _ending;
        var status = Task.Run();
        return _ending == BehaviourStatus.Inactive ? status : _ending;
    }
}

/// <summary>Ends what runs under each <see cref="InterruptTask"/> of a name.</summary>
public sealed class PerformInterruptTask : BehaviourAction
{
    private readonly List<InterruptTask> _found = [];

    public string Name { get; set; } = "";

    /// <summary>What the interrupted ones answer.</summary>
    public bool Succeeds { get; set; }

    protected internal override void OnAwake()
    {
        foreach (var task in Tree.Tasks) Find(task);
        if (_found.Count == 0) Log.Warning($"The behaviour of {Object.Path} has no interrupt \"{Name}\"");
    }

    protected internal override BehaviourStatus OnUpdate()
    {
        foreach (var interrupt in _found) interrupt.End(Succeeds);
        return BehaviourStatus.Success;
    }

    private void Find(BehaviourTask task)
    {
        if (task is InterruptTask interrupt && interrupt.Name == Name) _found.Add(interrupt);
        if (task is not ParentTask parent) return;
        foreach (var below in parent.Tasks) Find(below);
    }
}
