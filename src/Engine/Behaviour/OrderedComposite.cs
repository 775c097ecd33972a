namespace Eightfold.Engine;

/// <summary>One task after the other, in the same frame as long as none takes its time.</summary>
public abstract class OrderedComposite : CompositeTask
{
    private int _questionCount;
    private int _current;
    private BehaviourStatus _answer;

    private protected OrderedComposite(BehaviourStatus goesOn) : base(goesOn) { }

    internal override void Awake(BehaviourTree tree)
    {
        base.Awake(tree);
        _questionCount = Tasks.TakeWhile(task => task.IsQuestion).Count();
    }

    protected internal override void OnStart() => _current = 0;

    protected internal override BehaviourStatus OnUpdate()
    {
        if (_current > 0)
        {
            if ((Aborts & BehaviourAbort.Self) != 0 && Ask() is var answer && answer != GoesOn) return answer;
            GoBack();
        }
        for (; _current < Tasks.Count; _current++)
            if (Tasks[_current].Run() is var status && status != GoesOn)
                return status;
        return GoesOn;
    }

    protected internal override void OnEnd()
    {
        base.OnEnd();
        _answer = GoesOn;
        for (var i = _questionCount - 1; i >= 0; i--)
            if (Tasks[i].Status != GoesOn)
                _answer = Tasks[i].Status;
    }

    /// <summary>Returns to an earlier task whose questions have changed their answer, and leaves the current one.</summary>
    private void GoBack()
    {
        for (var i = 0; i < _current; i++)
        {
            if (Tasks[i] is not OrderedComposite earlier || !earlier.HasChanged(GoesOn)) continue;
            Tasks[_current].Interrupt();
            _current = i;
        }
    }

    /// <summary>Whether its questions now say other than when it ran, and other than lets its parent go on.</summary>
    private bool HasChanged(BehaviourStatus goesOn)
    {
        if ((Aborts & BehaviourAbort.LowerPriority) == 0 || _questionCount == 0) return false;
        var before = _answer;
        _answer = Ask();
        return _answer != before && _answer != goesOn;
    }

    private BehaviourStatus Ask()
    {
        for (var i = 0; i < _questionCount; i++)
            if (Tasks[i].Run() is var status && status != GoesOn)
                return status;
        return GoesOn;
    }
}

/// <summary>Tries its tasks in order until one succeeds.</summary>
public sealed class SelectorTask() : OrderedComposite(goesOn: BehaviourStatus.Failure);

/// <summary>Does its tasks in order; fails with the first that fails.</summary>
public sealed class SequenceTask() : OrderedComposite(goesOn: BehaviourStatus.Success);
