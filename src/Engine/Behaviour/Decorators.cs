namespace Eightfold.Engine;

/// <summary>Turns success into failure and failure into success.</summary>
public sealed class InverterTask : DecoratorTask
{
    protected internal override BehaviourStatus OnUpdate() => Task.Run() switch
    {
        BehaviourStatus.Success => BehaviourStatus.Failure,
        BehaviourStatus.Failure => BehaviourStatus.Success,
        var status => status,
    };
}

/// <summary>Repeats its task, at most once per frame, until the task fails. Then the decorator fails as well.</summary>
public sealed class UntilFailureTask : DecoratorTask
{
    internal override bool IsCondition => false;

    protected internal override BehaviourStatus OnUpdate() => Task.Run() == BehaviourStatus.Failure ? BehaviourStatus.Failure : BehaviourStatus.Running;
}

/// <summary>Repeats its task, at most once per frame, until the task succeeds.</summary>
public sealed class UntilSuccessTask : DecoratorTask
{
    internal override bool IsCondition => false;

    protected internal override BehaviourStatus OnUpdate() => Task.Run() == BehaviourStatus.Success ? BehaviourStatus.Success : BehaviourStatus.Running;
}

/// <summary>Repeats its task, at most once per frame.</summary>
public sealed class RepeaterTask : DecoratorTask
{
    private int _runCount;

    /// <summary>Number of repetitions; 0 for no limit.</summary>
    public int Count { get; set; }

    public bool EndsOnFailure { get; set; }

    internal override bool IsCondition => false;

    protected internal override void OnStart() => _runCount = 0;

    protected internal override BehaviourStatus OnUpdate()
    {
        var status = Task.Run();
        if (status == BehaviourStatus.Running) return status;
        return ++_runCount == Count || (EndsOnFailure && status == BehaviourStatus.Failure) ? status : BehaviourStatus.Running;
    }
}
