namespace Eightfold.Engine;

/// <summary>Runs its tasks in order. Several can run in the same frame, until one needs more time.</summary>
public abstract class OrderedComposite : CompositeTask
{
    private int _leadingConditionCount;
    private int _currentIndex;
    private BehaviourStatus _lastConditionResult;

    private protected OrderedComposite(BehaviourStatus continueStatus) : base(continueStatus) { }

    internal override void Awake(BehaviourTree tree)
    {
        base.Awake(tree);
        _leadingConditionCount = Tasks.TakeWhile(task => task.IsCondition).Count();
    }

    protected internal override void OnStart() => _currentIndex = 0;

    protected internal override BehaviourStatus OnUpdate()
    {
        if (_currentIndex > 0)
        {
            if ((AbortScope & BehaviourAbort.Self) != 0 && CheckConditions() is var result && result != ContinueStatus) return result;
            ReturnToChangedTask();
        }
        for (; _currentIndex < Tasks.Count; _currentIndex++)
            if (Tasks[_currentIndex].Run() is var status && status != ContinueStatus)
                return status;
        return ContinueStatus;
    }

    protected internal override void OnEnd()
    {
        base.OnEnd();
        _lastConditionResult = ContinueStatus;
        for (var i = _leadingConditionCount - 1; i >= 0; i--)
            if (Tasks[i].Status != ContinueStatus)
                _lastConditionResult = Tasks[i].Status;
    }

    /// <summary>Returns to an earlier task if the result of its conditions has changed, and interrupts the current one.</summary>
    private void ReturnToChangedTask()
    {
        for (var i = 0; i < _currentIndex; i++)
        {
            if (Tasks[i] is not OrderedComposite earlier || !earlier.RecheckConditions(ContinueStatus)) continue;
            Tasks[_currentIndex].Interrupt();
            _currentIndex = i;
        }
    }

    /// <summary>
    /// Checks the conditions again if they can interrupt later tasks of the parent. Returns whether the parent has to
    /// return to this task: the result has changed, and isn't the one with which the parent goes on to its next task.
    /// </summary>
    private bool RecheckConditions(BehaviourStatus parentContinueStatus)
    {
        if ((AbortScope & BehaviourAbort.LowerPriority) == 0 || _leadingConditionCount == 0) return false;
        var previous = _lastConditionResult;
        _lastConditionResult = CheckConditions();
        return _lastConditionResult != previous && _lastConditionResult != parentContinueStatus;
    }

    private BehaviourStatus CheckConditions()
    {
        for (var i = 0; i < _leadingConditionCount; i++)
            if (Tasks[i].Run() is var status && status != ContinueStatus)
                return status;
        return ContinueStatus;
    }
}

/// <summary>Tries its tasks in order until one succeeds.</summary>
public sealed class SelectorTask() : OrderedComposite(continueStatus: BehaviourStatus.Failure);

/// <summary>Runs its tasks in order; fails with the first that fails.</summary>
public sealed class SequenceTask() : OrderedComposite(continueStatus: BehaviourStatus.Success);
