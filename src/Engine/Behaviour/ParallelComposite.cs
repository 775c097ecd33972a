namespace Eightfold.Engine;

/// <summary>Runs its tasks at the same time. Questions are asked once, or in each frame if they may abort it.</summary>
public abstract class ParallelComposite : CompositeTask
{
    private bool[] _isThrough = [];

    private protected ParallelComposite(BehaviourStatus goesOn) : base(goesOn) { }

    internal override void Awake(BehaviourTree tree)
    {
        base.Awake(tree);
        _isThrough = new bool[Tasks.Count];
    }

    protected internal override void OnStart() => Array.Clear(_isThrough);

    protected internal override BehaviourStatus OnUpdate()
    {
        var answer = GoesOn;
        for (var i = 0; i < Tasks.Count; i++)
        {
            if (_isThrough[i]) continue;
            var status = Tasks[i].Run();
            if (status == BehaviourStatus.Running) answer = BehaviourStatus.Running;
            else if (status != GoesOn) return status;
            else _isThrough[i] = (Aborts & BehaviourAbort.Self) == 0 || !Tasks[i].IsQuestion;
        }
        return answer;
    }
}

/// <summary>Does its tasks at the same time; succeeds with the first that succeeds, fails when all have.</summary>
public sealed class ParallelSelectorTask() : ParallelComposite(goesOn: BehaviourStatus.Failure);

/// <summary>Does its tasks at the same time; fails with the first that fails, succeeds when all have.</summary>
public sealed class ParallelTask() : ParallelComposite(goesOn: BehaviourStatus.Success);
