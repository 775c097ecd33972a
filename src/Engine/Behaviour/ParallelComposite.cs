namespace Eightfold.Engine;

/// <summary>Runs its tasks in parallel. A condition is only checked once, or in each frame with <see cref="BehaviourAbort.Self"/>.</summary>
public abstract class ParallelComposite : CompositeTask
{
    private bool[] _isFinished = [];

    private protected ParallelComposite(BehaviourStatus continueStatus) : base(continueStatus) { }

    internal override void Awake(BehaviourTree tree)
    {
        base.Awake(tree);
        _isFinished = new bool[Tasks.Count];
    }

    protected internal override void OnStart() => Array.Clear(_isFinished);

    protected internal override BehaviourStatus OnUpdate()
    {
        var result = ContinueStatus;
        for (var i = 0; i < Tasks.Count; i++)
        {
            if (_isFinished[i]) continue;
            var status = Tasks[i].Run();
            if (status == BehaviourStatus.Running) result = BehaviourStatus.Running;
            else if (status != ContinueStatus) return status;
            else _isFinished[i] = (AbortScope & BehaviourAbort.Self) == 0 || !Tasks[i].IsCondition;
        }
        return result;
    }
}

/// <summary>Runs its tasks in parallel; succeeds with the first that succeeds, fails when all have failed.</summary>
public sealed class ParallelSelectorTask() : ParallelComposite(continueStatus: BehaviourStatus.Failure);

/// <summary>Runs its tasks in parallel; fails with the first that fails, succeeds when all have succeeded.</summary>
public sealed class ParallelTask() : ParallelComposite(continueStatus: BehaviourStatus.Success);
