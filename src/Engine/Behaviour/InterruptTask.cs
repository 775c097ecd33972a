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
