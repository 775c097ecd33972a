namespace Eightfold.Engine;

/// <summary>Runs its tasks in order. Several can run in the same frame, until one needs more time.</summary>
public abstract class OrderedComposite : CompositeTask
{
    private int _conditionCount;
    private int _current;
    private BehaviourStatus _lastResult;

    private protected OrderedComposite(BehaviourStatus continueStatus) : base(continueStatus) { }

    internal override void Awake(BehaviourTree tree)
    {
        base.Awake(tree);
        _conditionCount = Tasks.TakeWhile(task => task.IsCondition).Count();
    }

    protected internal override void OnStart() => _current = 0;

    protected internal override BehaviourStatus OnUpdate()
    {
        if (_current > 0)
        {
            if ((Aborts & BehaviourAbort.Self) != 0 && CheckConditions() is var result && result != ContinueStatus) return result;
            ReturnToEarlier();
        }
        for (; _current < Tasks.Count; _current++)
            if (Tasks[_current].Run() is var status && status != ContinueStatus)
                return status;
        return ContinueStatus;
    }

    protected internal override void OnEnd()
    {
        base.OnEnd();
        _lastResult = ContinueStatus;
        for (var i = _conditionCount - 1; i >= 0; i--)
            if (Tasks[i].Status != ContinueStatus)
                _lastResult = Tasks[i].Status;
    }

    /// <summary>Returns to an earlier task if the result of its conditions has changed, and interrupts the current one.</summary>
    private void ReturnToEarlier()
    {
        for (var i = 0; i < _current; i++)
        {
            if (Tasks[i] is not OrderedComposite earlier || !earlier.HasChanged(ContinueStatus)) continue;
            Tasks[_current].Interrupt();
            _current = i;
        }
    }

    /// <summary>
    /// Checks the conditions again if they can interrupt later tasks of the parent. Returns whether their result has
    /// changed, so that the parent has to return to this task.
    /// </summary>
    private bool HasChanged(BehaviourStatus continueStatus)
    {
        if ((Aborts & BehaviourAbort.LowerPriority) == 0 || _conditionCount == 0) return false;
        var previous = _lastResult;
        _lastResult = CheckConditions();
        return _lastResult != previous && _lastResult != continueStatus;
    }

    private BehaviourStatus CheckConditions()
    {
        for (var i = 0; i < _conditionCount; i++)
            if (Tasks[i].Run() is var status && status != ContinueStatus)
                return status;
        return ContinueStatus;
    }
}

/// <summary>Tries its tasks in order until one succeeds.</summary>
public sealed class SelectorTask() : OrderedComposite(continueStatus: BehaviourStatus.Failure);

/// <summary>Runs its tasks in order; fails with the first that fails.</summary>
public sealed class SequenceTask() : OrderedComposite(continueStatus: BehaviourStatus.Success);
